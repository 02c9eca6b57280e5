// How this run of the game was started.
#pragma once

#include "engine/core/PerRun.h"

#include <string>

struct EngineOptions {
    std::string title = "Orlenta";
    std::string version = "1.0.0";     // as players see it
    int versionCode = 1;               // rises with each release
    int width = 1334, height = 750;    // pixels of the window
    bool window = true;                // false: no display is needed; only Screen::Picture draws
    bool smooth = true;                // without a window: true draws with OpenGL in software, false with SDL's own renderer
    bool sound = true;
    std::string data;                  // folder of the player's files; empty = that in ORLENTA_DATA, or the usual one
    std::string content;               // folder of the packed content; empty = beside the program

    static EngineOptions& Current() {
        static PerRun<EngineOptions> current;
        return *current;
    }
};
