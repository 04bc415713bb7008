#pragma once

// What the game does first: asks what the phone can do, sees to it that errors are reported, and shows the
// login screen, which looks for an update.
void startUp();
