#include "engine/motion/Skeleton.h"
#include "tests/Fixture.h"

namespace {

struct DollTest : Fixture {};

// The skeleton has several eyes and mouths for different moods. Every action must show exactly one of each.
TEST_F(DollTest, EveryActionShowsOneFace) {
    std::shared_ptr<const Skeleton> doll = Skeleton::Load("Character/doll");
    ASSERT_TRUE(doll);
    for (const Skeleton::Animation& action : doll->animations) {
        static constexpr std::string_view parts[] = {"calm",   "cross", "sad",   "glad",      "stride",
                                                     "walk_B", "hold1", "hold2", "cookdish-f"};   // only part of the figure, or its back
        if (std::ranges::find(parts, action.name) != std::end(parts)) continue;
        for (const Skeleton::Skin& skin : doll->skins)
            for (std::string_view feature : {"eyes", "mouth"}) {
                if (skin.name == "gown") continue;   // clothes only
                int seen = 0;
                for (size_t i = 0; i < doll->slots.size(); ++i) {
                    bool own = skin.name == "player" && doll->slots[i].name == feature;   // the player's own choice
                    seen += doll->slots[i].name.starts_with(feature) && (own || !skin.places[i].picture.empty()) && (action.slots >> i & 1);
                }
                EXPECT_EQ(seen, 1) << skin.name << " has " << seen << " " << feature << " in " << action.name;
            }
    }
}

}  // namespace
