// Lets a label count from one whole number to another, whenever it comes on the stage. A label that is still
// counting goes on from where it is.
#pragma once

#include <functional>

class Label;

void rollNumber(Label& label, int from, int to, double duration,
                std::function<void(int current)> updateCallback = {});
