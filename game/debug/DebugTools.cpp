#include "game/debug/DebugTools.h"

#include "engine/core/Clock.h"
#include "engine/core/Device.h"
#include "engine/core/Scene.h"
#include "engine/data/Preferences.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"
#include "game/ads/AdLogicManager.h"
#include "game/level/offers/AdvertisingBuffManager.h"
#include "game/level/windows/GameUIController.h"
#include "game/net/APIManager.h"
#include "game/net/AccountManager.h"
#include "game/net/ChangeableConfig.h"
#include "game/net/ProfileSync.h"
#include "game/save/DeviceHelper.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "game/scenes/SceneFsm.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/windows/UIManager.h"
#include "platform/Adverts.h"

#include <fstream>
#include <unistd.h>

// Lies over ordinary windows. Not in the players' content.
static constexpr const char* overlay = R"(
<canvas name="DebugTools" layer="Overlays" order="9000">
  <button name="Menu" color="#f2665ec0" anchor="bottom left" pivot="bottom left" at="330 0" size="90 26">
    <label name="Text" anchor="fill" align="center" fontSize="18" color="#ffffff" text="Debug"/>
  </button>
  <button name="Figures" color="#00000060" anchor="bottom left" pivot="bottom left" at="0 0" size="330 26">
    <label name="Text" anchor="fill" inset="8 0 4 0" fontSize="18" color="#ffffff"/>
  </button>
  <label name="Player" anchor="bottom left" pivot="bottom left" at="8 30" size="700 240" valign="bottom" fontSize="16" color="#ffffff" shadow="1" shadowColor="#000000" active="0"/>
</canvas>)";

static const std::string detailsKey = "DebugDetails";   // a preference

void DebugTools::Start() {
    const char* asked = std::getenv("ORLENTA_DEBUG");
    if (!asked || !*asked || std::string_view(asked) == "0") return;
    Templates::Instance().Add("UI/Debug/Tools", overlay);
    Node* tools = Templates::Instance().Make("UI/Debug/Tools");
    tools->KeepAcrossScenes();
    tools->Add<DebugTools>();
}

void DebugTools::Hide() {
    if (Node* tools = Scene::Instance().Find("DebugTools")) tools->Destroy();
}

void DebugTools::Created() {
    figures = Owner().Find("Figures/Text")->Get<Label>();
    player = Owner().Find("Player")->Get<Label>();
    player->Owner().SetActive(Preferences::Instance().GetInt(detailsKey) == 1);
    Owner().Find("Menu")->Get<Button>()->OnClick(OpenMenu);
    Owner().Find("Figures")->Get<Button>()->OnClick([this, last = -1.0]() mutable {
        double now = Clock::Instance().RealTime();
        if (now < std::exchange(last, now) + 0.3) return OpenMenu();
        player->Owner().SetActive(!player->Owner().Active());
        Preferences::Instance().SetInt(detailsKey, player->Owner().Active());
    });
    Tween::Every(0.5f, [this] {
        if (player->Owner().Active()) player->SetPlainText(PlayerDetails());
    }).On(*this);
    Run(Measure());
}

// ---- A frame's time, from the first steps to the picture

void DebugTools::Step() { began = Clock::Steady(); }

Routine DebugTools::Measure() {
    for (;;) {
        co_await EndOfFrame();
        worked += Clock::Steady() - began;
        since += Clock::Instance().RealDelta();
        ++frames;
        if (since < 1) continue;
        figures->SetPlainText(Figures());
        worked = 0;
        since = 0;
        frames = 0;
    }
}

std::string DebugTools::Figures() const {
    long pages = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> pages >> resident;
    double megabytes = static_cast<double>(resident) * static_cast<double>(sysconf(_SC_PAGESIZE)) / 1e6;
    return fmt::format("{:.1f} fps  {:.1f} ms a frame  {:.0f} MB", static_cast<float>(frames) / since, worked * 1000 / frames, megabytes);
}

std::string DebugTools::PlayerDetails() {
    static constexpr const char* logins[] = {"logged out", "logging in", "logged in", "its token has expired"};
    const StoreUIModel& store = StoreUIModel::Instance();
    const ChangeableConfig& remote = ChangeableConfig::Instance();
    auto ready = [](AdvertKind kind) { return Adverts::Instance().Ready(kind) ? "ready" : "none"; };
    std::string text = fmt::format(
        "player {}, device {}\nnetwork {}, {}\nsave {}, the server has {}, sent {}\nvideo {}, advert between screens {}, the "
        "next one in {} s\nversion {} ({})\n"
        "group {}, from the server {}\nkind of buyer {} ({}), by payments {}\nadvert buffs {}",
        CurrentPlayerId(), DeviceHelper::GetInstallationId(), APIManager::Instance().HasNetwork(),
        logins[static_cast<size_t>(AccountManager::Instance().loginStatus) % std::size(logins)],
        StorageManager::Instance().LocalVersion, ProfileSync::Instance().RemoteVersionACK(),
        ProfileSync::Instance().RemoteVersionSYN(), ready(AdvertKind::Video), ready(AdvertKind::BetweenScreens),
        AdLogicManager::Instance().GetInterstitialCDCountDown(), Device::Instance().version, Device::Instance().versionCode,
        remote.GetGroups(), remote.IsTargetPlayer(), store.GetClientType(), store.GetPlayerPurchaseTypeName(),
        static_cast<int>(store.GetClientTypeByRFM()), AdvertisingBuffManager::Instance().GetBuffDesc());
    if (auto* level = UIManager::Instance().GetUIWindow<GameUIController>("Common/GameUI")) text += "\n" + level->GetCollectionCustomersForDebug();
    return text;
}
