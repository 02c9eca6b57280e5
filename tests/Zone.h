#pragma once

#include <cstdlib>
#include <ctime>

// Sets the system's time zone for as long as this object lives.
struct Zone {
    explicit Zone(const char* name) { Set(name); }
    ~Zone() { Set(""); }
    static void Set(const char* name) {
        if (*name) setenv("TZ", name, 1);
        else unsetenv("TZ");
        tzset();
    }
};
