// Pointers to entities. The board, which changes an entity, and the commands, which show what happened to it,
// share them. So an entity that has left the board exists until its last command has been played.
#pragma once

#include <memory>
#include <vector>

class BaseEntity;
class BaseElement;

using EntityPtr = std::shared_ptr<BaseEntity>;
using ElementPtr = std::shared_ptr<BaseElement>;
using ElementList = std::vector<ElementPtr>;

int getEntityId(const BaseEntity& entity);
int getEntityId(const BaseElement& element);
