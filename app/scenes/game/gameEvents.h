// Events that a running level sends to the rest of the game.
#pragma once

struct RemainStepWarning {
    int remainStep = 0; // sent at 10 and at 5
};
