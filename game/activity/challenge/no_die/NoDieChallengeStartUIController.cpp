// The window before a level of Mount Sundae: the way to the next cup, what wins or loses, and three boosts.
#include "game/activity/challenge/no_die/NoDieChallengeActivityModel.h"
#include "game/activity/challenge/no_die/NoDieChallengeWindows.h"
#include "game/config/MapConfigManager.h"
#include "game/config/MapTables.h"
#include "game/config/Text.h"
#include "game/core/TimeUtils.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/windows/BoostChoice.h"
#include "game/schedule/UIActivityWindow.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/windows/TipBoxController.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelModel.h"
#include "game/world/LevelUtils.h"
#include "views/NoDieChallengeStartUIView.h"

namespace {

class NoDieChallengeStartUIController : public UIActivityWindow<NoDieChallengeActivityModel, NoDieChallengeStartUIView> {
public:
    void Show(int id, std::shared_ptr<const CopyConfig> rules) {
        if (boosts) return;                          // it opened by itself just as the player tapped the level
        number = id;
        view.TitleTextText->SetText(activity().LevelName(id));
        NoDieChallengeWindows::Course(*view.CourseTransform, id);
        auto level = std::make_shared<LevelModel>(std::vector<LevelModel::Level>{std::move(rules)});
        model = std::make_unique<LevelStartModel>(std::move(level), activity());
        model->Suggested.clear();                    // no boosts are recommended here
        model->ShowTargets(*view.TargetsTransform, ClientMgr::Instance().CurrWorldId());
        int seconds = model->TheLevelModel->StaticData()->TimeOut;
        view.TimeLimitTransform->SetActive(seconds > 0);
        view.TimeText->SetText(CommonUtils::FormatTime(seconds, "m:ss"));
        TipBoxController::ShowOnTap(*view.TimeLimitButton, Text("UI_target_goal_times"));
        boosts = std::make_unique<BoostChoice>(*this, *model, std::array{&view.Boost1View, &view.Boost2View, &view.Boost3View}, false);
        view.PlayButtonButton->OnClick([this] { Play(); });
        view.PlayButtonButton->IgnoreClicks();       // it appears where the player has just tapped the level
        Keep(EventDispatcher::Listen([this](const RefreshBoostStoreEvent&) { boosts->Refresh(); }));
    }

private:
    bool StaysOpen() const override { return activity().IsActivityOpened(); }
    void OnReloadWindow() override {
        if (boosts) boosts->Refresh();
    }
    // Without a cherry, the window stays open behind the offer of more.
    void Play() {
        if (!IsClosing() && ActivityUtils::PlayLevel(activity().ActivityType(), number, boosts->Chosen())) Close();
    }

    int number = 0;
    std::unique_ptr<LevelStartModel> model;
    std::unique_ptr<BoostChoice> boosts;
};
WINDOW(NoDieChallengeStartUIController, "NoDieChallenge/NoDieChallengeStartUI")

}  // namespace

void NoDieChallengeWindows::OpenStart(int activityLevelId) {
    const NoDieChallengeActivityModel& ladder = NoDieChallengeActivityModel::Instance();
    if (!ladder.IsActivityOpened()) return;
    auto kitchen = MapConfigManager::Instance().GetMapConfigSet(CommonUtils::GetMapIdByLevelId(ladder.GetLevelId(activityLevelId)));
    auto rules = kitchen ? ladder.GetLevelConfig(0, activityLevelId, *kitchen) : nullptr;
    if (!rules) return;
    UIManager::Instance().OpenWindow<NoDieChallengeStartUIController>(
        "NoDieChallenge/NoDieChallengeStartUI", UIWindowType::PopupTip,
        [&](NoDieChallengeStartUIController& window) { window.Show(activityLevelId, rules); });
}
