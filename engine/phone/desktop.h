// What a desktop offers in place of a phone's services: enough to play the game and to see each call.
#pragma once

class MainQueue;
class Phone;
class Store;

void defineDesktopMethods(Phone& phone, Store& deviceStore, MainQueue& mainQueue);
