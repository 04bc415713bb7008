// packStore FILE: writes the store that the game is packaged with. Phones use it until a server sends another
// one.
#include "tools/servers/storeTable.h"

#include <exception>
#include <fstream>
#include <iostream>

int main(int count, char** arguments) {
    try {
        std::ofstream file(count == 2 ? arguments[1] : "", std::ios::binary);
        return storeTable().SerializeToOstream(&file) ? 0 : 1;
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
