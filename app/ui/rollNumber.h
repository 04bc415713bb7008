// Lets a label count from one whole number to another. It counts only while it is on the stage. A label that
// is still counting goes on from the number it shows.
#pragma once

#include <functional>

class Label;

void rollNumber(Label& label, int from, int to, double duration,
                std::function<void(int current)> updateCallback = {});
