// Replaces a phone's services on a desktop. This is enough to play the game, and each call can be seen in the
// log.
#pragma once

#include <functional>

class MainQueue;
class Phone;
class Store;

// `quit` must end the program between two frames.
void defineDesktopMethods(Phone& phone, Store& deviceStore, MainQueue& mainQueue,
                          const std::function<void()>& quit);
