#include "game/meta/achievement/Notice1Controller.h"

#include "engine/draw/Image.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/BonusTables.h"
#include "game/config/Text.h"
#include "game/core/Ratio.h"
#include "game/guide/tutorial/GuideStepEnum.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/meta/achievement/AchievementModel.h"
#include "game/save/StorageSocial.h"
#include "game/services/ZIRA.h"
#include "game/social/ShareModel.h"
#include "game/ui/windows/UIManager.h"

WINDOW(Notice1Controller, Notice1Controller::Path)

Notice1Controller* Notice1Controller::Open() {
    std::vector<const AchievementConfig*> reached = AchievementModel::Instance().GetAllNeedNotifyList();
    if (reached.empty()) return nullptr;
    return UIManager::Instance().OpenWindow<Notice1Controller>(Path, UIWindowType::PopupTip,
                                                               [&](Notice1Controller& window) { window.Init(*reached.front()); });
}

void Notice1Controller::PrivateAwake() { isPlayDefaultOpenAudio = isPlayDefaultCloseAudio = false; }

void Notice1Controller::Init(const AchievementConfig& reached) {
    AchievementModel& goals = AchievementModel::Instance();
    goals.Entry(reached.Id)->AnimationPlayed = true;
    AchievementModel::Progress now = goals.GetProgress(reached);
    view.IconImage->SetSprite("UICommon:" + reached.AchievementIcon);
    view.DescText->SetText(Text(reached.Desc, Utils::FormatNumber(now.displayNum)));
    view.FillImage->SetFill(Filled(Ratio(now.progress, now.needNum)));
    view.ProgressText->SetText(fmt::format("{}/{}", Utils::FormatNumber(now.progress), Utils::FormatNumber(now.needNum)));
    // The star that was just reached is shown as won, though it is not claimed yet.
    for (int star = 0; Image* image : view.StarImages()) {
        image->Owner().SetActive(now.stars == 3);
        image->SetSprite(star++ <= now.currentStar ? "UICommon:icon_star" : "UICommon:icon_star_empty");
    }
    view.OkButtonButton->OnClick([this] { Close(); });
    // No share button at the first achievement: the player should first learn what these are.
    bool knows = WorldGuideManager::Instance().IsFinished(GuideStepEnum::E_OpenAchievement) || std::exchange(goals.ShouldShowShare, true);
    view.ShareButtonTransform->SetActive(knows);
    view.ShareButtonButton->OnClick([id = reached.Id, progress = now.progress, name = Text(reached.Title)] {
        ShareModel::Instance().ShareAchievement(name);
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventAchievementCompleteShare, std::to_string(id), std::to_string(progress));
    });
    Sound::Instance().PlayEffect("sfx_newmap_unlock");
}
