#include "game/boot/SceneFsmUpgradeShop.h"

#include "game/core/MusicUtils.h"
#include "game/world/ClientMgr.h"
#include "game/config/WorldConfigManager.h"
#include "game/ui/windows/UIManager.h"

void SceneFsmUpgradeShop::Enter(SceneParm target) {
    const auto parm = std::get<EnterUpgradeShopParm>(target);
    // A restaurant without such a shop has its upgrades in the lobby.
    if (!UIManager::Instance().OpenWindow(fmt::format("Map{}/UpgradeCooker", parm.MapId), UIWindowType::Fixed))
        return ClientMgr::Instance().BeforeEnterWorld({});
    if (const WorldMapConfig* map = WorldConfigManager::Instance().GetWorldMapConfig(parm.MapId)) CommonUtils::PlayMusic(map->BGMUpgrade);
}

void SceneFsmUpgradeShop::Exit() {
    UIManager::Instance().ShowLoading();
    UIManager::Instance().ClearAllWindows();
}
