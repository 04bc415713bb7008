// What a level tells the rest of the game while it runs.
#pragma once

struct RemainStepWarning {
    int remainStep = 0; // 10 or 5
};
