// Describes how animators move the nodes below their own. States by name, each with its keys:
//
//     {"appear":{"Root.scale":[0,0.2, 0.2,1.05, 0.3,1], "Root.alpha":[0,0, 0.15,1], "events":[0.3,"Shown"]},
//      "shake":{"time":0.6, "loop":1, "Icon.turn":[0,0, 0.1,12, 0.3,-12, 0.4,0]}}
//
// A key is the path from the animator's node to another, and a property; its list is time, value, time, value ... For the animator's
// own node the path is empty: "alpha" or ".alpha". "at" and "size" have two values for each time. The properties:
//     x y (anchored)   dx dy (from where it stands)   at (x and y)   turn   scale sx sy   size (w and h)   w h
//     color "#rrggbb"   alpha (with all that is below)   active 0 or 1   sprite "Atlas:name"
// A state lasts until its last key or event, or for its "time". Keys without a state around them are a single clip.
#pragma once

#include "engine/motion/Curve.h"

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

class Node;

struct ClipSet {
    enum Property { X, Y, Dx, Dy, Turn, ScaleX, ScaleY, Width, Height, Red, Green, Blue, Alpha, Active, Sprite };
    struct Track {
        std::string path;
        Property property;
        Curve curve;                                        // for Sprite: indices into State::sprites
    };
    struct State {
        std::string name;
        float length = 0;
        bool loop = false;
        std::vector<Track> tracks;
        std::vector<std::string> sprites;
        std::vector<std::pair<float, std::string>> events;
    };

    const State* Find(std::string_view name) const;          // null when absent
    std::vector<State> states;

    static std::shared_ptr<const ClipSet> Read(std::string_view json, std::string* problem = nullptr);
    // Takes the JSON text, or the path of an asset with it. Null if it can't be read, which is logged with the user's path.
    static std::shared_ptr<const ClipSet> Load(const std::string& textOrPath, const Node& user);
};
