#include "game/level/windows/LevelVictoryUIController.h"

#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/motion/Figure.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/ads/AdLogicManager.h"
#include "game/config/GameConfigManager.h"
#include "game/config/LevelTables.h"
#include "game/config/Text.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/MusicUtils.h"
#include "game/core/OwnedBy.h"
#include "game/economy/CoinModel.h"
#include "game/economy/RewardUtils.h"
#include "game/level/customers/Customer.h"
#include "game/level/events/ActivityModelInterface.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/events/CollectionGameUI.h"
#include "game/level/guide/GameGuideManager.h"
#include "game/level/roles/HelperComponent.h"
#include "game/level/roles/HelperManager.h"
#include "game/level/roles/MasterComponent.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/session/MapRootController.h"
#include "game/level/windows/GameUIController.h"
#include "game/level/windows/LevelVictoryModel.h"
#include "game/level/windows/PlotProgressUINewController.h"
#include "game/services/ZIRA.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/ui/windows/SceneWipe.h"
#include "game/ui/windows/TipBoxController.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIRoot.h"
#include "game/world/LevelUtils.h"
#include "views/RewardCellView.h"

static constexpr int keyRewardId = 701;

WINDOW(LevelVictoryUIController, LevelVictoryUIController::Path)

// ---- Back to the lobby

LevelVictoryUIController* LevelVictoryUIController::Open(LevelCollection& level) {
    auto* window = UIManager::Instance().OpenWindow<LevelVictoryUIController>(
        Path, UIWindowType::Normal, [&level](LevelVictoryUIController& opened) { opened.Init(level); });
    if (!window) return nullptr;
    UIManager::Instance().WhenClosed(Path, *level.MapRoot, [&level, result = level.LevelResult] {
        if (!UIManager::Instance().IsChangingScene()) level.MapRoot->Leave(result->RewardCoins);
    });
    return window;
}

// ---- What the level has brought

void LevelVictoryUIController::PrivateAwake() {
    isPlayDefaultOpenAudio = false;                  // PlaySounds plays it, a moment later
    view.ContinueButtonButton->OnClick([this] {
        Owner().GetOrAdd<CanvasGroup>().Interactable = false;   // it stays below what comes next
        GameGuideManager::Instance().Reset();
        ActivityUtils::ShowAfterVictory(*level, OwnedBy(*this, [this] { Run(Leave()); }));
        if (UIManager::Instance().Front() != this) MakeRoom();   // or it would come back between the windows that follow
    });
    view.DoubleCoinButtonButton->OnClick([this] { ClickOnDoubleCoin(); });
    view.HelpButtonButton->OnClick([this] { ClickOnRewardCoinHelp(); });
    TipBoxController::ShowOnTap(*view.CustomerGroupButton, Text("UI_victory_guests"));
}

// The window closes behind the wipe. If the way to the next box comes next, its room stays until that window closes, too: in between, the
// kitchen would flash up.
Routine LevelVictoryUIController::Leave() {
    if (level->IsOrdinary() && PlotProgressUINewController::Check(*level, *this)) co_return MakeRoom();
    if (SceneWipe* wipe = UIRoot::Instance().Wipe()) wipe->Close();
    co_await SceneWipe::Closed();
    CloseWindowWithinUIMgr();
}

// Only its room stays.
void LevelVictoryUIController::MakeRoom() {
    for (Node* part : {Panel(), &view.ChefFigure->Owner(), &view.HelperFigure->Owner()})
        Tween::Fade(part->GetOrAdd<CanvasGroup>(), 0, 0.16f);
}

void LevelVictoryUIController::OnCloseWindow(bool) { Sound::Instance().StopEffect(coinSound); }

void LevelVictoryUIController::Init(LevelCollection& won) {
    level = &won;
    result = level->LevelResult;
    ShowCooks();
    ShowDishes();
    ShowGuests();
    ShowEarnings();
    ShowRewards();
    CollectionGameUI::CreateBadges(*level, {&*view.Badge1Transform, &*view.Badge2Transform});
    if (level->GameUICtr) level->GameUICtr->ResetComboUI();
    CommonUtils::StopMusic();
    Run(PlaySounds());
    CountCoins(0, [this] { ShowBottomBtn(); });
}

// The scene wipe covers the window at first. If pictures are slow, it may open after the coins have been counted.
Routine LevelVictoryUIController::PlaySounds() {
    co_await SceneWipe::Opening();
    if (const char* music = ActivityUtils::VictoryMusic(*level)) CommonUtils::PlayMusicOnce(music);
    else Sound::Instance().PlayEffect("sfx_ui_GameVictory_Begin");
    if (!view.ContinueButtonTransform->Active()) PlayCoinSound();
    Sound::Instance().PlayEffect("sfx_ui_Common_ShowUI");
}

void LevelVictoryUIController::ShowCooks() {
    auto dress = [](Figure& figure, const Figure* as) {
        figure.Owner().SetActive(as);
        if (as) figure.DressLike(*as);
    };
    auto figureOf = [](const RoleComponent* role) { return role ? role->SkeletonFigure.Get() : nullptr; };
    dress(*view.ChefFigure, figureOf(MasterComponent::Instance()));
    dress(*view.HelperFigure, figureOf(HelperManager::Instance().Main()));
}

// A short menu is repeated to fill the table.
void LevelVictoryUIController::ShowDishes() {
    const WorldMapConfig* restaurant = level->GameInWorldMapConfig;
    if (!restaurant || restaurant->VictoryDishes.empty()) return;
    size_t next = 0;
    for (Image* dish : {&*view.Dish1Image, &*view.Dish2Image, &*view.Dish3Image, &*view.Dish4Image, &*view.Dish5Image, &*view.Dish6Image})
        dish->SetSprite(restaurant->VictoryDishes[next++ % restaurant->VictoryDishes.size()]);
}

void LevelVictoryUIController::ShowGuests() {
    auto show = [this](CustomerLeaveStage stage, CanvasGroup& group, Label& label) {
        int count = result->ServeCustomerCntMap[stage];
        label.SetText(std::to_string(count));
        group.Alpha = count > 0 ? 1 : 0.45f;
    };
    show(CustomerLeaveStage::Happy, *view.HappyCanvasGroup, *view.HappyCountText);
    show(CustomerLeaveStage::Satisfaction, *view.ContentCanvasGroup, *view.ContentCountText);
    show(CustomerLeaveStage::Angry, *view.AngryCanvasGroup, *view.AngryCountText);
    show(CustomerLeaveStage::NotFinish, *view.GoneCanvasGroup, *view.GoneCountText);
}

void LevelVictoryUIController::ShowEarnings() {
    if (const WorldConfig* world = level->WorldConfig)
        view.EarningImage->SetSprite("UICommon:" + (result->UseDoubleCoinBoost ? world->VictoryDoubleCoinIconImage : world->VictoryCoinIconImage));
    std::string coin = CoinModel::Instance().GetCoinSprite(level->WorldId);
    for (Image* icon : {&*view.OrdersIconImage, &*view.TipsIconImage, &*view.CombosIconImage}) icon->SetSprite(coin);
    view.OrdersText->SetText(Utils::FormatNumber(result->RewardCoins - result->ComboCoin - result->TipCoin));
    view.TipsText->SetText(Utils::FormatNumber(result->TipCoin));
    view.CombosText->SetText(Utils::FormatNumber(result->ComboCoin));
}

void LevelVictoryUIController::ShowRewards() {
    auto add = [this](int id, int count) {
        const RewardsConfig* reward = GameConfigManager::Instance().GetReward(id);
        if (reward) AddReward({}, id, count, CommonUtils::ParseItemDesc(reward));
    };
    if (result->RewardFragment > 0) add(keyRewardId, result->RewardFragment);
    for (auto& [id, count] : result->ExtraRewardMap) add(id, count);
    for (const LevelPrize& prize : result->Prizes) AddReward(prize.Sprite, 0, prize.Count, prize.Name);
    ShowNews();
    // Without rewards, the other groups move to the middle.
    if (view.RewardsTransform->ChildCount() == 0)
        for (Node* part : {&*view.EarningGroupTransform, &*view.CustomerGroupTransform, &*view.EarningsTransform})
            part->SetAnchored(part->Anchored() - Vec2{0, 60});
}

// After the restaurant's last designed level, tells how its story ends and where the game goes on; after its very last level, that
// the guests keep coming.
void LevelVictoryUIController::ShowNews() {
    const GameConfigManager& tables = GameConfigManager::Instance();
    const MapConfig* map = level->IsOrdinary() ? tables.GetMapconfig(CommonUtils::GetMapIdByLevelId(level->LevelId)) : nullptr;
    int number = CommonUtils::GetLevelIndex(level->LevelId);
    bool last = tables.GetRoundRange(CommonUtils::GetRoundIdByLevelId(level->LevelId)).end == level->LevelId;
    bool designed = map && number == map->FixedLevel && result->RewardFragment > 0;   // its keys come with the first win only
    if (!map || (!designed && !last)) return;
    const MapConfig* next = tables.GetMapconfig(map->Id + 1);
    view.RibbonImage->SetSprite("UICommon/Frame:ribbon_gold");
    view.TitleTextMesh->SetText(Text("UI_victory_finale"));
    std::string where = Text(next && next->OpenOrClosed ? "UI_victory_next" : "UI_victory_built");
    view.NewsText->SetText(last ? Text("UI_victory_all", number) : Text(map->NextMapInfo) + " " + where);
    view.RewardsTransform->AddChild(*view.NewsTransform);
    view.NewsTransform->SetActive(true);
}

void LevelVictoryUIController::AddReward(const std::string& sprite, int rewardId, int count, const std::string& description) {
    RewardCellView cell;
    if (!cell.Make(view.RewardsTransform)) return;
    if (sprite.empty()) {
        CommonUtils::SetRewardIconAndCount(*cell.IconImage, &*cell.AmountText, rewardId, count, -1, "");
    } else {
        cell.IconImage->SetSprite(sprite);
        cell.AmountText->SetText(std::to_string(count));
    }
    TipBoxController::ShowOnTap(*cell.Button, description);
}

void LevelVictoryUIController::ClickOnRewardCoinHelp() { CommonUtils::ShowUntilTap(*view.EarningsTransform); }

void LevelVictoryUIController::PlayCoinSound() {
    Sound::Instance().StopEffect(coinSound);
    coinSound = Sound::Instance().PlayEffect("sfx_ui_Utility_CoinChange", true);
}

void LevelVictoryUIController::CountCoins(int from, std::function<void()> done) {
    shownCoins = result->RewardCoins;
    Run(CommonUtils::DoNumberJump(&*view.CoinsText, from, shownCoins, 1));
    Tween::After(1, [this, done = std::move(done)] {
        Sound::Instance().StopEffect(coinSound);
        CommonUtils::DoScale(view.EarningImage->Owner());
        if (done) done();
    }).On(*this);
}

// ---- Twice the coins for a video

void LevelVictoryUIController::ShowBottomBtn() {
    view.ContinueButtonTransform->SetActive(true);
    if (TryShowRewardVideoBtn()) ZIRA::Instance().SendGameEvent(GameEventType::GameEventRewardVideoShow, "E_GameWin");
}

bool LevelVictoryUIController::TryShowRewardVideoBtn() {
    bool ready = AdLogicManager::Instance().ShouldShowRV(RewardedVideoPositionEnum::E_GameWin, true);
    bool video = result->MayDoubleCoins && ready && ActivityUtils::LevelsOf(*level).PaysCoins();
    view.DoubleCoinButtonTransform->SetActive(video);
    return video;
}

void LevelVictoryUIController::ClickOnDoubleCoin() {
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventRewardVideoTap, "E_GameWin");
    auto ended = OwnedBy(*this, [this](bool watched) { OnVideoEnded(watched); });
    view.DoubleCoinButtonTransform->SetActive(!LevelVictoryModel::Instance().DoubleCoins(*level, ended));
}

void LevelVictoryUIController::OnVideoEnded(bool watched) {
    if (watched) {
        ShowEarnings();
        PlayCoinSound();
        return CountCoins(shownCoins);
    }
    TryShowRewardVideoBtn();
    CommonUtils::ShowCommonWarning("&key.UI_GameVictory_AdsNotComplete");
}
