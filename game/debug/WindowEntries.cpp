// Each window that there is. Some need more than their path, and say in the log what they miss.
#include "game/debug/DebugMenu.h"
#include "game/ui/windows/AllWindows.h"
#include "game/ui/windows/UIManager.h"

static const DebugArea windows("Windows", [] {
    std::vector<DebugEntry> entries;
    for (const std::string& path : AllWindows())
        entries.emplace_back(path, [path] {
            DebugMenu::Close();
            UIManager::Instance().OpenWindow(path, UIWindowType::PopupTip);
        });
    return entries;
});
