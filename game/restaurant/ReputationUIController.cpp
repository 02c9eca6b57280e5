/*
 * Shows a restaurant's stars, guests and next rewards, or the state before a level whose rewards
 * are owed. Init() fills the window through SetUI(); with a reward owed, it goes on to
 * StartGuider(), which shows a guide first or runs CheckAnimation() directly. That one takes the
 * reward from the model, then plays the bar, the star and the flight of the rewards. Until it runs
 * the reward stays owed, so closing early loses nothing.
 */
#include "game/restaurant/ReputationUIController.h"

#include "engine/draw/Image.h"
#include "engine/motion/Figure.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/character/doll/DollManager.h"
#include "game/character/role/Role.h"
#include "game/character/role/RoleManager.h"
#include "game/config/Text.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/OwnedBy.h"
#include "game/core/Ratio.h"
#include "game/economy/Arriving.h"
#include "game/economy/CommonGetRewardTopController.h"
#include "game/guide/tutorial/WorldGuideData.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/restaurant/ReputationManager.h"
#include "game/restaurant/ReputationModel.h"
#include "game/scenes/SceneFsm.h"
#include "game/services/ZIRA.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/TipBoxController.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "game/world/RestaurantModel.h"
#include "game/world/WorldModel.h"
#include "views/RewardCellView.h"

WINDOW(ReputationUIController, ReputationUIController::Path)

ReputationUIController* ReputationUIController::Open(int mapId, std::function<void()> done) {
    ReputationUIController* window = nullptr;
    if (ReputationManager::Instance().GetModel(mapId))
        window = UIManager::Instance().OpenWindow<ReputationUIController>(
            Path, UIWindowType::Fixed, [mapId](ReputationUIController& opened) { opened.Init(mapId); });
    // The callback runs in either case, after closing or at once if no window came: the queue of
    // announcements waits for it.
    if (window && done) UIManager::Instance().WhenClosed(Path, ReputationManager::Instance(), std::move(done));
    else if (done) done();
    return window;
}

void ReputationUIController::Init(int mapId) {
    reputationModel = ReputationManager::Instance().GetModel(mapId);
    ClientMgr& client = ClientMgr::Instance();
    const RestaurantModel* restaurant = client.GetWorldModel() ? client.GetWorldModel()->GetRestaurantModelById(mapId) : nullptr;
    // For world 2 and an image named Cafe this gives World2Atlas/World2Atlas:Cafe; without an
    // image the view keeps the sprite it has.
    if (restaurant && !restaurant->StaticData->MapUnlockImage.empty())
        view.HouseImage->SetSprite(fmt::format("World{0}Atlas/World{0}Atlas:{1}", client.CurrWorldId(), restaurant->StaticData->MapUnlockImage));
    if (const auto* player = RoleManager::Instance().mainRole()) DollManager::GenerateDoll(*view.CookFigure, player->Data());
    SetUI();
    view.HelpButtonButton->OnClick([this] {
        view.HelpGroupTransform->SetActive(true);
        view.HelpGroupButton->IgnoreClicks();        // it has to appear first
        CommonUtils::TweenOpen(*view.HelpGroupTransform);
    });
    view.HelpGroupButton->OnClick([this] {
        CommonUtils::TweenClose(*view.HelpGroupTransform, [this] { view.HelpGroupTransform->SetActive(false); });
    });
    view.WindowCloseButtonButton->OnClick([this] { Close(); });
    view.WindowCloseButtonButton->IgnoreClicks();    // a double tap doesn't close it again
    TipBoxController::ShowOnTap(*view.ProgressButton, Text("UI_reputation_help1"));
    if (!reputationModel->HasReward()) return;
    view.WindowCloseButtonTransform->SetActive(false);   // the window may open under a tap that was meant for the lobby
    view.CloseButtonTransform->SetActive(IsTaught());    // without the guide, the reward comes at once, and the window closes by itself
    Run(StartGuider());
}

void ReputationUIController::SetUI() {
    const ReputationModel& model = *reputationModel;
    // An owed reward for the highest level still counts as open: with a LevelMax of 5, ShowLevel()
    // is then 4, so the bar and the rewards are shown.
    bool open = model.ShowLevel() < model.LevelMax;
    Node* stars = view.StarsTransform;
    for (int i = 0; i < stars->ChildCount(); ++i)
        stars->Child(i)->Get<Image>()->SetSprite(i < model.ShowLevel() ? "UICommon:icon_star" : "UICommon:icon_star_empty");
    ShowGuests(model.ShowLevel());
    view.ProgressTransform->SetActive(open);
    view.NextTransform->SetActive(open);
    view.FinishTransform->SetActive(!open);
    view.HelpButtonTransform->SetActive(open);       // it says how to get more stars
    CommonUtils::DestroyAllChildren(*view.RewardsTransform);
    if (!open) return;
    view.ExpText->SetText(fmt::format("{}/{}", model.ShowCurExp(), model.ShowCurNeedExp()));
    view.FillImage->SetFill(Ratio(model.ShowCurExp(), model.ShowCurNeedExp()));
    for (auto& [id, count] : model.NextRewards()) {
        RewardCellView cell;
        if (cell.Make(view.RewardsTransform)) CommonUtils::SetRewardIconAndCount(*cell.IconImage, cell.AmountText, id, count);
    }
}

void ReputationUIController::ShowGuests(int star) {
    for (int i = 0; i < view.GuestsTransform->ChildCount(); ++i) view.GuestsTransform->Child(i)->SetActive(i < star);
    // The glow grows stronger with each star: 3 of them give an alpha of 0.6.
    view.GlowImage->SetTint({1, 0.89f, 0.48f, 0.2f * static_cast<float>(star)});
}

bool ReputationUIController::IsTaught() {
    // Outside the game scene the reward comes without the guide, even if its step is not finished.
    return SceneFsm::Instance().GetCurrSceneType() == SceneType::Game && !WorldGuideManager::Instance().IsFinished(GuideStepEnum::E_Reputation);
}

Routine ReputationUIController::StartGuider() {
    co_await Seconds(0.2f);
    if (IsClosing()) co_return;                      // the player would not see the rewards
    if (IsTaught()) {
        WorldGuideData guide;
        guide.step = GuideStepEnum::E_Reputation;
        guide.target = *view.RewardsTransform;
        guide.radiusScale = 0.45f;                   // what stands in the middle of the row
        guide.fullClick = true;
        guide.showArrow = false;
        guide.tutorialId = 3001;
        // On this path the reward is taken only through the callback, so it stays owed until the
        // guide is answered.
        guide.callback = [this] {
            Run(CheckAnimation());
            ZIRA::Instance().SendGameEvent(GameEventType::GameEventGuideUpgradeVoziverReward);
        };
        WorldGuideManager::Instance().TryShowGuide(guide);
        co_return;
    }
    Run(CheckAnimation());
}

Routine ReputationUIController::CheckAnimation() {
    // These must be read before TakeReward(), which moves the model on to the next owed level or
    // to the real one.
    int from = reputationModel->ShowCurExp(), to = reputationModel->ShowCurNeedExp(), star = reputationModel->ShowLevel();
    // The reward is in the save from here on. The rest is only show, and a window that goes away
    // midway costs the player nothing.
    RewardList rewards = reputationModel->TakeReward();
    Arriving kept(rewards);
    view.CloseButtonTransform->SetActive(false);
    Sound::Instance().PlayEffect("sfx_ui_Utility_ProcessBar");
    // The bar takes 0.7 s; the wait of 1.2 s below leaves it full for half a second before the
    // star comes.
    Tween::Value(from, to, 0.7f, [this, to](int shown) {
        view.ExpText->SetText(fmt::format("{}/{}", shown, to));
        view.FillImage->SetFill(Ratio(shown, to));
    }).On(*this);
    co_await Seconds(1.2f);
    Sound::Instance().PlayEffect("sfx_ui_Reputation_Upgrade");
    // The number of stars before is also the index of the new one: after 2 stars, Child(2) is the
    // third, and 3 guests are shown.
    if (Node* reached = view.StarsTransform->Child(star)) {
        reached->Get<Image>()->SetSprite("UICommon:icon_star");
        CommonUtils::DoScale(*reached);
        ShowGuests(star + 1);
    }
    view.BringsTextMesh->SetTerm("UI_reward_title");   // no longer the next star's
    co_await Seconds(0.8f);
    std::vector<RewardFlight> flights;
    for (auto& [id, count] : rewards) {
        // Each round adds one flight, so their number is the index of the next cell. Rewards
        // beyond the last cell get no flight, but were given already.
        Node* cell = view.RewardsTransform->Child(static_cast<int>(flights.size()));
        if (!cell) break;
        CommonUtils::DoScale(*cell);
        flights.push_back({id, count, cell->World(), kept});
        co_await Seconds(0.5f);
    }
    // Both close buttons are hidden by now, so closing the window is left to this call.
    std::function<void()> close = [this] { Close(); };
    CommonGetRewardTopController::Open(flights, Owner(), OwnedBy(*this, close));
}
