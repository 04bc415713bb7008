// The days of the servers, which decide when a new one begins: at midnight in their time zone, or after a
// number of seconds, so that nobody has to wait for a day to try something out.
#pragma once

struct Day {
    int number = 0;
    int restTime = 0; // seconds until the next one
    int week = 0;     // begins on a Monday
    int weekRestTime = 0;
};

class Calendar {
public:
    explicit Calendar(double usedLength = 86400) : length(usedLength) {}

    Day today() const;
    void skip(int days) { skipped += days; }

private:
    double length; // seconds in a day
    int skipped = 0;
};
