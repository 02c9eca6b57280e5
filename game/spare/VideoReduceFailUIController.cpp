#include "game/spare/VideoReduceFailUIController.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/ads/AdLogicManager.h"
#include "game/core/OwnedBy.h"
#include "game/services/ZIRA.h"
#include "game/ui/windows/UIManager.h"

WINDOW(VideoReduceFailUIController, VideoReduceFailUIController::Path)

void VideoReduceFailUIController::Open(int seconds, int guests, std::function<void(int, int)> done) {
    auto got = std::make_shared<bool>(false);
    auto open = [=](VideoReduceFailUIController& window) {
        window.view.TimeText->SetText(fmt::format("+{}", seconds));
        window.view.CustomerText->SetText(fmt::format("+{}", guests));
        window.view.TimeTransform->Parent()->SetActive(seconds > 0);
        window.view.CustomerTransform->Parent()->SetActive(guests > 0);
        window.view.WatchButtonButton->OnClick([&window, got] {
            ZIRA::Instance().SendGameEvent(GameEventType::GameEventRewardVideoTap, levelStartOrRetry);
            auto ended = OwnedBy(window, std::function([&window, got](bool watched) {
                *got = watched;
                if (watched) window.Close();                 // else the player can try again, or continue without
            }));
            constexpr auto position = RewardedVideoPositionEnum::E_LevelStartOrRetry;
            AdLogicManager::Instance().ShouldShowRV(position, true);   // tells analytics why, if there is none
            AdLogicManager::Instance().TryShowRewardedVideo(position, ended);
        });
    };
    UIManager& windows = UIManager::Instance();
    bool opened = (seconds > 0 || guests > 0) && windows.OpenWindow<VideoReduceFailUIController>(Path, UIWindowType::Fixed, open);
    if (!opened) return done(0, 0);
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventRewardVideoShow, levelStartOrRetry);
    windows.WhenClosed(Path, windows, [=] { done(*got ? seconds : 0, *got ? guests : 0); });
}
