// The bones, places for pictures and movements that figures of one kind share.
//
//     {"bones":[["root"],["hip","root",0,104],["arm","hip",46,90,14]],      name, parent, x, y, turn
//      "slots":[["arm","arm"]],                                             name, bone; from back to front
//      "skins":{"default":{"arm":[0,6,"arm_picture"]},                      where the picture's pivot lies on the bone
//               "red":{"plus":["default"],"arm":[0,6,"red_arm"]}},          as earlier ones, except for this
//      "atlas":"Character/doll",                                            for pictures that are named without an atlas
//      "animations":{
//        "idle":{"time":2.4,"arm.r":[0,0,1.2,3,2.4,0]},                     time, value, ... for x y r (added) and sx sy
//        "hold":{"arm.r":[0,-76]},
//        "serve":{"plus":["idle","hold"],"hide":["arm"]}}}                  both; the later one wins; "only" hides all other slots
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
        int parent;              // index of an earlier bone, or -1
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
        uint64_t fills = 0;          // the slots that it sets, one bit each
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
        uint64_t slots = ~0ull;  // the visible ones, one bit each
    };

    static std::shared_ptr<const Skeleton> Read(std::string_view json, std::string* problem = nullptr);
    // From the packed content; reads it only once. Null if there is none, which is logged.
    static std::shared_ptr<const Skeleton> Load(const std::string& path);

    int FindSlot(std::string_view name) const;                     // -1 when absent
    const Skin* FindSkin(std::string_view name) const;
    const Animation* FindAnimation(std::string_view name) const;

    std::vector<Bone> bones;
    std::vector<Slot> slots;
    std::vector<Skin> skins;
    std::vector<Animation> animations;
};
