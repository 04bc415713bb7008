// What a desktop offers in place of a phone's services: enough to play the game and to see each call.
#pragma once

#include <functional>

class MainQueue;
class Phone;
class Store;

// `quit` ends the program between two frames.
void defineDesktopMethods(Phone& phone, Store& deviceStore, MainQueue& mainQueue,
                          const std::function<void()>& quit);
