// What a sign-in has brought: the award of the day, and then how far the week has come. Stands above
// everything in the current scene, and calls back when it has gone.
#pragma once

#include <functional>

void showSigninAward(int day, std::function<void()> onEnd);
