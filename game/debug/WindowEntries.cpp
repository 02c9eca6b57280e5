// Opens any window. Some need more than their path; the log says what is missing.
#include "game/debug/DebugMenu.h"
#include "game/schedule/ActivityEntityBaseModel.h"
#include "game/ui/windows/AllWindows.h"
#include "game/ui/windows/UIManager.h"

// Whether the window belongs to a season that isn't running.
static bool IsSeasonClosed(const std::string& path) {
    for (int type = 1; *ToString(static_cast<EActivityType>(type)); ++type)
        if (ActivityRegistry::Get season = ActivityRegistry::Find(static_cast<EActivityType>(type)))
            if (path.starts_with(season().resPath() + "/") && !season().IsShown()) return true;
    return false;
}

static const DebugArea windows("Windows", [] {
    std::vector<DebugEntry> entries;
    for (const std::string& path : AllWindows())
        entries.emplace_back(path, [path] {
            if (IsSeasonClosed(path)) return DebugMenu::Tell("Its season is not running. Start it on the page Seasons.");
            DebugMenu::Close();
            UIManager::Instance().OpenWindow(path, UIWindowType::PopupTip);
        });
    return entries;
});
