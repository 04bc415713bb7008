// Entities are shared between the board, which changes them, and the commands that show what happened to
// them: an entity that has left the board lives on until its last command has played.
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
