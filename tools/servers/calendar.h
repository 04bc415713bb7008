// The days of the servers. They alone decide when a new one begins: at midnight of their time zone, or after
// any number of seconds, so that somebody who tries the game out needn't wait for it.
#pragma once

struct Day {
    int number = 0;
    int restTime = 0; // seconds until the next one
};

class Calendar {
public:
    explicit Calendar(double usedLength = 86400) : length(usedLength) {}

    Day today() const;
    void skip(int days) { skipped += days; }

private:
    double length; // of a day, in seconds
    int skipped = 0;
};
