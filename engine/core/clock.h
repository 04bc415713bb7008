// The clocks of the game. A test replaces them, and sets the time itself.
#pragma once

#include <cstdint>

struct LocalTime {
    int year = 0;
    int month = 0;  // 1 to 12
    int day = 0;    // 1 to 31
    int hour = 0;   // 0 to 23
    int minute = 0; // 0 to 59
    int second = 0; // 0 to 60

    bool operator==(const LocalTime&) const = default;
};

class Clock {
public:
    virtual ~Clock() = default;

    // Seconds since the epoch, with fractions. The player may set this clock, also backwards.
    virtual double now() const = 0;
    // Seconds that never go backwards, counted from an unknown start.
    virtual double steady() const = 0;
    // Seconds of processor time that this process has used.
    virtual double processor() const = 0;

    int64_t seconds() const { return static_cast<int64_t>(now()); }
    // The calendar of the player's time zone.
    LocalTime local(int64_t secondsSinceEpoch) const;
    LocalTime local() const { return local(seconds()); }
};

class SystemClock final : public Clock {
public:
    double now() const override;
    double steady() const override;
    double processor() const override;
};

// A clock that only changes when a test sets it.
class ManualClock : public Clock {
public:
    double now() const override { return wall; }
    double steady() const override { return run; }
    double processor() const override { return used; }

    void advance(double secondsPassed) {
        wall += secondsPassed;
        run += secondsPassed;
        used += secondsPassed;
    }

    double wall = 1'700'000'000;
    double run = 0;
    double used = 0;
};
