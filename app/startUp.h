#pragma once

// The game's first steps: asks what the phone can do, sets up the reports of errors, and opens the login
// screen, which looks for an update.
void startUp();
