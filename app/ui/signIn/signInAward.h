// Shows what a sign-in has brought: the award of the day, and then how many days of the week are done. It
// lies above everything in the current scene, and calls back when it has gone.
#pragma once

#include <functional>

void showSigninAward(int day, std::function<void()> onEnd);
