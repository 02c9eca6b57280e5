// The bones, places for pictures and movements that figures of one kind share.
//
//     {"bones":[["root"],["hip","root",0,104],["arm","hip",46,90,14]],      name, parent, x, y, turn
//      "slots":[["arm","arm"]],                                             name, bone; from back to front
//      "skins":{"default":{"arm":[0,6,"arm_picture"]},                      where the picture's pivot lies on the bone
//               "red":{"plus":["default"],"arm":[0,6,"red_arm"]}},          as earlier ones, but for this
//      "atlas":"Character/doll",                                            of pictures that are named without one
//      "animations":{
//        "idle":{"time":2.4,"arm.r":[0,0,1.2,3,2.4,0]},                     time, value, ... for x y r (added) and sx sy
//        "hold":{"arm.r":[0,-76]},
//        "serve":{"plus":["idle","hold"],"hide":["arm"]}}}                  the later one wins; "only" hides all others
#pragma once

#include "engine/core/Geometry.h"
#include "engine/motion/Curve.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Json;

struct Skeleton {
    struct Bone {
        std::string name;
        int parent;              // an earlier one, or -1
        Vec2 at;
        float turn;
    };
    struct Slot {
        std::string name;
        int bone;
    };
    struct Place {
        Vec2 at;
        std::string picture;     // "atlas:sprite"; empty when figures are dressed by code
    };
    struct Skin {
        std::string name;
        std::vector<Place> places;   // one for each slot
        uint64_t fills = 0;          // the slots that it says something of, a bit each
    };
    enum Value { X, Y, Turn, ScaleX, ScaleY, valueCount };
    struct Track {
        int value;               // bone * valueCount + Value
        Curve curve;
    };
    struct Animation {
        std::string name;
        float length = 0;
        std::vector<Track> tracks;
        uint64_t slots = ~0ull;  // the shown ones, a bit each
    };

    static std::shared_ptr<const Skeleton> Read(std::string_view json, std::string* problem = nullptr);
    // From the packed content, read once; none and a log line when there is none.
    static std::shared_ptr<const Skeleton> Load(const std::string& path);

    int FindSlot(std::string_view name) const;                     // -1 when absent
    const Skin* FindSkin(std::string_view name) const;
    const Animation* FindAnimation(std::string_view name) const;

    std::vector<Bone> bones;
    std::vector<Slot> slots;
    std::vector<Skin> skins;
    std::vector<Animation> animations;
};
