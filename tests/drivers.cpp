// Graphics drivers leak a little memory, and are unloaded at the end of the program. The leak checker then
// can't find out whose memory that is. So nothing is unloaded in the tests, and leaks.txt can name the
// drivers.
extern "C" int dlclose(void*) {
    return 0;
}
