// Vibrations of a game pad.
#include "game/debug/DebugMenu.h"
#include "platform/Haptics.h"

static void TryHaptics(const std::function<void()>& play) {
    if (!Haptics::Instance().Available()) return DebugMenu::Tell("There is no game pad that can shake");
    HapticsManager::Init();
    play();
}

static const DebugArea haptics("Player", [] {
    std::vector<DebugEntry> entries;
    entries.emplace_back("Shake the pad", "milliseconds", [](int time) { TryHaptics([time] { HapticsManager::Vibrate(time); }); });
    using enum HapticTypes;
    for (auto [name, type] : {std::pair("Selection", Selection), {"Success", Success}, {"Warning", Warning}, {"Failure", Failure},
                              {"Light", Light}, {"Medium", Medium}, {"Heavy", Heavy}})
        entries.emplace_back(fmt::format("Shake it: {}", name), [type] { TryHaptics([type] { HapticsManager::Play(type); }); });
    return entries;
});
