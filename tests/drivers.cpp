// Graphics drivers leak a little and are unloaded at the end, after which the leak checker can't tell whose
// the leak is. So nothing is unloaded in the tests, and leaks.txt can name the drivers.
extern "C" int dlclose(void*) {
    return 0;
}
