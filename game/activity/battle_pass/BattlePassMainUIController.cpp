#include "game/activity/battle_pass/BattlePassMainUIController.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "game/activity/battle_pass/BattlePassTables.h"
#include "game/activity/battle_pass/BattlePassWindows.h"
#include "game/character/doll/DollManager.h"
#include "game/character/role/RoleManager.h"
#include "game/config/GameConfigManager.h"
#include "game/config/LocalizationManager.h"
#include "game/config/Text.h"
#include "game/core/FindRow.h"
#include "game/core/MusicUtils.h"
#include "game/core/OwnedBy.h"
#include "game/economy/CommonGetRewardController.h"
#include "game/economy/EffectManager.h"
#include "game/economy/RovaSprintOpenBoxUIController.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/save/StoragePasses.h"
#include "game/services/ZIRA.h"
#include "game/ui/EColor.h"
#include "game/ui/UiUtils.h"
#include "game/ui/widgets/LongList.h"
#include "game/ui/windows/TipBoxController.h"
#include "game/ui/windows/TipBubble.h"
#include "game/ui/windows/UIManager.h"
#include "views/BattlePassStepView.h"

static constexpr int noLocks = 1000;
static bool IsRound(int level) { return level % 5 == 0; }   // such a level looks finer than the others

WINDOW(BattlePassMainUIController, BattlePassMainUIController::Path)

// The last level's golden reward, but not an outfit that the player had before the season brought it.
static const RewardsConfig* LastReward() {
    int level = Pass().maxLevel();
    const BattlePassRewardsConfig* last = Pass().config().RewardsOf(level);
    if (!last) return nullptr;
    bool claimed = Pass().GetRewardState(level, true) == BattlePassActivityModel::RewardState::Claimed;
    return GameConfigManager::Instance().GetReward(claimed ? Pass().GetRewardId(*last, true) : Pass().GetReward(*last, true).first);
}

BattlePassMainUIController* BattlePassMainUIController::Open(UIWindowType type) {
    activity().UpdateState();
    return activity().IsShown() ? UIManager::Instance().OpenWindow<BattlePassMainUIController>(Path, type) : nullptr;
}

void BattlePassMainUIController::OnCloseWindow(bool) { CommonUtils::PlayPlaceMusic(); }

void BattlePassMainUIController::PrivateAwake() {
    CommonUtils::PlayWindowMusic("bgm_pass");
    view.BuyButtonButton->OnClick([] { BattlePassWindows::OfferTicket(); });
    if (!activity().goldenTicketState()) view.GoldPassButton->OnClick([] { BattlePassWindows::OfferTicket(); });
    TipBubble::ShowOnTap(*view.FreePassButton, [this] { ShowTip(PassConst::TipLevel, *view.FreePassTransform); });
    view.LevelChargeButtonButton->OnClick([] { BattlePassWindows::OfferCoins(); });
    view.HelpButtonButton->OnClick([] { BattlePassWindows::Explain(); });
    view.CoinIconButton->OnClick([] { BattlePassWindows::Explain(); });
    TipBubble::ShowOnTap(*view.BoxButtonButton, [this] {
        if (!OpenChest()) TipBoxController::ShowTipMsg(Text("UI_pass_box_empty"), *view.BoxButtonTransform);
    });
    TipBubble::ShowOnTap(*view.LastRewardButton, [this] {
        if (OpenChest()) return;
        if (activity().currentLevel() > activity().maxLevel()) BattlePassWindows::ShowGoldenChests(*view.LastRewardTransform);
        else Run(GlideTo(static_cast<float>(activity().maxLevel())));   // to the reward that it names
    });
    CommonUtils::CountDown(*view.TimeText, [] { return activity().GetStateLastTime(); });
    Tween::Every(1, [this] { Refresh(); }).On(*this);
    Keep(EventDispatcher::Listen<BattlePassChangedEvent>([this](const BattlePassChangedEvent&) { Refresh(); }));

    std::optional<Standing> before = activity().GetLevelupCache();
    ShowStanding(before.value_or(CurrentStanding()));
    if (shown.level > activity().maxLevel() && shown.progress == 1) RaiseBadge(shown.level);
    hasUnseenLevels = before.has_value();
    lockLevel = reached = shown.level;
    ticketIsNew = activity().NeedPlayUnlockAnimation();
    firstGoldenLock = ticketIsNew || !activity().goldenTicketState() ? 1 : noLocks;
    steps = LongList::Show<BattlePassStepView>(*view.StepsScrollRect, activity().maxLevel() + 1,
                                               [this](BattlePassStepView& step, int level) { ShowStep(step, level); });
    view.LastNameText->SetText(LastReward() ? Text(LastReward()->ItemName) : "");
    BattlePassWindows::ShowWinner(*view.WinnerFigure);
    Refresh();
    Run(ShowNews());

    WorldGuideManager::Instance().SaveStep(GuideStepEnum::E_BattlePassEntrance);   // the player has found the way
    Saved<bool>& opened = activity().storage()->IsOpenedMainUI;
    ZIRA::Instance().SendGameEvent(opened ? GameEventType::GameEventHalloweenMain : GameEventType::GameEventHalloweenFirstMain);
    opened = true;
}

// ---- Buttons and texts

void BattlePassMainUIController::Refresh() {
    bool runs = activity().state() == ActivityEntity::State::Running, ticket = activity().goldenTicketState();
    bool beyond = runs && activity().currentLevel() > activity().maxLevel(), chest = activity().goldenChestState();
    bool unlocked = ticket && !ticketIsNew;
    view.BuyButtonTransform->SetActive(runs && !unlocked);
    view.PurchasedTransform->SetActive(runs && unlocked);
    view.BoxButtonTransform->SetActive(!runs);
    view.BoxButtonImage->SetSprite(chest ? "UICommon:button_green" : "UICommon:button_grey");   // a tap then says what the chest needs
    view.LevelChargeButtonTransform->SetActive(runs && unlocked);
    view.TimeText->SetTint(runs ? Color::FromHex("5b3a29") : EColor::NOT_HAS_COINS);

    int64_t lucky = activity().luckyDaysLastTime();
    if (lucky > 0 && !view.LuckyTransform->Active()) {
        for (const char* sound : {"sfx_bpstart_double", "sfx_bp_doublebar"}) Sound::Instance().PlayEffect(sound);   // the second is delayed
        CommonUtils::TweenOpen(*view.LuckyTransform);
    }
    view.LuckyTransform->SetActive(lucky > 0);
    view.LuckyTimeText->SetText(fmt::format("X{}  {}", activity().luckyDaysRewardRate(), CommonUtils::FormatLongToTimeStr(lucky)));

    PassConst way = PassConst::ChestAfterLast;
    if (chest) way = PassConst::ChestOpen;
    else if (!ticket) way = PassConst::ChestNeedsTicket;
    else if (beyond) way = PassConst::ChestNext;
    int number = way == PassConst::ChestNext ? activity().GetLevelUpCoins(activity().currentLevel()) : activity().maxLevel();
    bool waits = way == PassConst::ChestNext && activity().currentCoins() >= number;
    view.LastLevelText->SetText(waits ? Text("UI_pass_moon_full") : Text(activity().GetConst(way), number));
}

void BattlePassWindows::ShowWinner(Figure& figure) {
    const RewardsConfig* reward = LastReward();
    bool isSuit = reward && reward->Type == RewardType::DressSuit;
    figure.Owner().SetActive(isSuit);
    if (isSuit) DollManager::GenerateDoll(figure, RoleManager::Instance().GenRoleDataBySuit(reward->DressId), false);
}

BattlePassMainUIController::Standing BattlePassMainUIController::CurrentStanding() {
    return {activity().currentLevel(), activity().levelProgress()};
}

void BattlePassMainUIController::ShowStanding(Standing now) {
    shown = now;
    ShowLevel(now.level);
    ShowBar(now);
    view.JourneySlider->SetQuietly((static_cast<float>(now.level) - 1 + now.progress) / static_cast<float>(activity().maxLevel()));
}

void BattlePassMainUIController::ShowLevel(int level) {
    bool chest = level > activity().maxLevel();
    view.LevelText->SetText(chest ? "" : std::to_string(level));
    view.LevelFiveTransform->SetActive(!chest && IsRound(level));
    view.LevelMaxTransform->SetActive(chest);
}

void BattlePassMainUIController::ShowBar(Standing at) {
    int need = activity().GetLevelUpCoins(at.level);
    int coins = at == CurrentStanding() ? activity().currentCoins() : static_cast<int>(std::lround(at.progress * static_cast<float>(need)));
    view.CoinsText->SetText(fmt::format("{}/{}", coins, need));
    view.LevelFillImage->SetFill(at.progress);
    view.BarSparksTransform->SetAnchored({at.progress * view.LevelFillTransform->Size().x, 0});
    bool isGray = at.progress < 1 && at.level <= activity().maxLevel();     // until the level is complete
    view.BadgeImage->SetSprite(isGray ? "BattlePassAtlas:ui_battlePass_image_Level_05_gray" : "BattlePassAtlas:badge");
}

// ---- The track

BattlePassMainUIController::RewardState BattlePassMainUIController::StateOf(int level, bool gold) const {
    if (gold && level >= firstGoldenLock) return RewardState::Locked;
    RewardState state = activity().GetRewardState(level, gold);
    return state == RewardState::Claimable && level >= reached ? RewardState::Pending : state;
}

void BattlePassMainUIController::ShowStep(BattlePassStepView& step, int level) {
    bool isReached = level < reached;
    const char* badge = level == 0 ? "BattlePassAtlas:ui_battlePass_image_Level_start"
                        : !IsRound(level) ? (isReached ? "UICommon:medal_1" : "UICommon/Frame:disc")
                        : isReached ? "BattlePassAtlas:ui_battlePass_image_Level_05" : "BattlePassAtlas:ui_battlePass_image_Level_05_gray";
    step.LevelImage->SetSprite(badge);
    step.LevelTransform->SetSize(IsRound(level) ? Vec2{76, 78} : Vec2{56, 56});
    step.NumberText->SetText(std::to_string(level));
    step.NumberText->SetTint(Color::FromHex(level == 0 ? "ffffff00" : IsRound(level) ? "ffffff" : "5b3a29"));   // the first one is a star
    step.TrackImage->SetTint(isReached ? Color::FromHex("f7b731") : Color::FromHex("a86a2a55"));
    ShowReward(step.GoldView, *step.GoldGlowTransform, level, true);
    ShowReward(step.FreeView, *step.FreeGlowTransform, level, false);
    TipBubble::ShowOnTap(*step.LevelTransform->Get<Button>(), [this, level, at = Ref<Node>(*step.LevelTransform)] {
        if (at && level >= activity().currentLevel()) ShowTip(PassConst::TipLevel, *at);
    });
    step.LockLineTransform->SetActive(level == lockLevel);
    if (level == lockLevel) step.LockLineAnimator->Play("Closed");
    TipBubble::ShowOnTap(*step.LockIconButton, [this, at = Ref<Node>(*step.LockIconTransform)] {
        if (at) ShowTip(PassConst::TipLock, *at);
    });
}

void BattlePassMainUIController::ShowReward(RewardCellView& cell, Node& glow, int level, bool gold) {
    const BattlePassRewardsConfig* row = activity().config().RewardsOf(level);
    if (!row) return;
    RewardState state = StateOf(level, gold);
    auto [reward, count] = activity().GetReward(*row, gold);
    if (state == RewardState::Claimed) reward = activity().GetRewardId(*row, gold);      // the clothes themselves, not banknotes
    const RewardsConfig* thing = reward > 0 ? GameConfigManager::Instance().GetReward(reward) : nullptr;   // newer tables may lack it
    bool isDress = thing && CommonUtils::IsDressReward(*thing);
    glow.SetActive(isDress || (gold && reward < 0));
    cell.AmountText->SetText("");
    if (reward < 0) {
        const BattlePassChestsConfig* chest = FindRow(activity().config().chests, -reward, &BattlePassChestsConfig::Id);
        cell.IconImage->SetSprite((chest->Atlas.empty() ? activity().atlasPath() : chest->Atlas) + ":" + chest->Icon);
    } else {
        CommonUtils::SetRewardIconAndCount(*cell.IconImage, &*cell.AmountText, reward, count);
        cell.IconTransform->SetScale(1);             // clothes, too, fit the cell as they are
    }
    const char* plate = IsRound(level) ? (gold ? "BattlePassAtlas:ui_battlePass_image_goldenProps_03"
                                               : "BattlePassAtlas:ui_battlePass_image_goldenProps_04")
                                       : (gold ? "UICommon:cell_gold" : "UICommon:cell");
    cell.Image->SetSprite(state == RewardState::Claimable ? "UICommon:cell_green" : plate);
    cell.DoneTransform->SetActive(state == RewardState::Claimed);
    cell.LockTransform->SetActive(state == RewardState::Locked);
    if (state == RewardState::Claimed) return;
    TipBubble::ShowOnTap(*cell.Button, [this, level, gold, at = Ref<Node>(*cell.transform)] {
        if (at) OnClickReward(level, gold, *at);
    });
}

void BattlePassMainUIController::OnClickReward(int level, bool gold, const Node& cell) {
    RewardState state = activity().GetRewardState(level, gold);
    const BattlePassRewardsConfig* row = activity().config().RewardsOf(level);
    if (state == RewardState::Claimed || !row) return;
    int reward = activity().GetRewardId(*row, gold);
    if (RewardList rewards = activity().ClaimRewards(level, gold); !rewards.Empty()) {
        // The tick appears once the window with the rewards has closed, so that the player sees it.
        auto seen = [this, level, gold] {
            steps->SetCount(steps->Count());
            Sound::Instance().PlayEffect("sfx_bp_tick");
            if (Node* step = steps->CellOf(level)) {
                Node& tick = *step->Find(gold ? "Gold/Done/Tick" : "Free/Done/Tick");
                tick.SetScale(0.3f);
                Tween::Scale(tick, 1, 0.3f).Ease(Ease::OutBack);
            }
            if (level == 0 && !gold) ExplainBar(false);
        };
        return CommonGetRewardController::Open(rewards, OwnedBy(*this, seen));
    }
    if (activity().state() != ActivityEntity::State::Running || (gold && level == 0)) return;
    if (state == RewardState::Locked) return BattlePassWindows::ShowTicketTip(cell);
    if (reward < 0) BattlePassWindows::ShowChest(reward, cell);
    else ShowTip(PassConst::TipReward, cell);
}

void BattlePassMainUIController::ShowTip(PassConst text, const Node& at) { TipBoxController::ShowTipMsg(Text(activity().GetConst(text)), at); }

bool BattlePassMainUIController::OpenChest() {
    RewardList rewards = activity().ClaimExcessCoins();
    if (rewards.Empty()) return false;
    RovaSprintOpenBoxUIController::Open(rewards, {}, {.shakes = "sfx_bp_chestreward", .sound = "sfx_bp_rewardshow"});
    return true;
}

// ---- What has happened since the player last looked

bool BattlePassMainUIController::InFront() const {
    return UIManager::Instance().Front(CheckChainModel::LobbyWindows()) == this && !WorldGuideManager::Instance().IsRunning();
}

Routine BattlePassMainUIController::ShowNews() {
    co_await EndOfFrame();
    steps->ScrollTo(static_cast<float>(reached) - 2);        // to where the player stands
    co_await Seconds(0.2f);                                  // a window with new goods may open first
    co_await Until([this] { return InFront(); });
    ExplainTrack();
    while (true) {
        co_await Until([this] { return InFront(); });
        if (activity().goldenTicketState() && firstGoldenLock < noLocks) co_await UnlockGold();
        else if (!hasUnseenLevels && !counting && shown != CurrentStanding()) ShowCoins();
        else if (reached < activity().currentLevel() && reached <= activity().maxLevel()) co_await LevelUp();
        else if (!counting && std::exchange(opensChest, false)) OpenChest();
        else co_await NextFrame();
    }
}

Routine BattlePassMainUIController::GlideTo(float index) {
    if (std::abs(steps->IndexAt(0) - index) < 0.1f) co_return;
    Tween glide = Tween::Value(steps->IndexAt(0), index, 0.65f, [this](float at) { steps->ScrollTo(at); }).On(*this);
    co_await Ended(glide);
}

// Opens the locks in view one after the other. What the ticket adds below appears after half that time again.
Routine BattlePassMainUIController::UnlockGold() {
    constexpr float rowSeconds = 0.261f;
    activity().UnlockAnimationPlayed();
    if (!ticketIsNew) co_await Seconds(0.2f);                // otherwise the window has just opened
    int first = std::max(static_cast<int>(steps->IndexAt(0)), 1);
    for (firstGoldenLock = first; firstGoldenLock < steps->IndexAt(1);) {
        ++firstGoldenLock;
        steps->SetCount(steps->Count());
        Sound::Instance().PlayEffect("sfx_bp_lockopenrow");
        if (Node* cell = steps->CellOf(firstGoldenLock - 1)) CommonUtils::DoScale(*cell->FindBelow("Gold"));
        co_await Seconds(rowSeconds);
    }
    int rows = firstGoldenLock - first;
    firstGoldenLock = noLocks;
    steps->SetCount(steps->Count());
    co_await Seconds(rowSeconds * static_cast<float>(rows / 2));
    ticketIsNew = false;
    Refresh();
    Sound::Instance().PlayEffect("sfx_bpbutton_levelrecharge");
    CommonUtils::DoScale(*view.PurchasedTransform);
    view.TicketSparksParticles->Emit(14);
    co_await Seconds(rowSeconds * static_cast<float>(rows - rows / 2));
    co_await Until([this] { return InFront(); });    // a reward's window may be open
    ExplainBundles();
}

// For levels that were gained before this window opened, bar and badge move together with the track. For others ShowCoins has moved them.
Routine BattlePassMainUIController::LevelUp() {
    activity().ForgetLevelupCache();
    if (!hasUnseenLevels) co_await Seconds(0.1f);
    const BattlePassConfigManager& season = activity().config();
    int from = lockLevel;
    steps->ScrollTo(static_cast<float>(from) - 2);
    if (hasUnseenLevels && shown.progress < 1) co_await FillBar(1);
    if (Node* lock = steps->CellOf(from)) {
        Sound::Instance().PlayEffect("sfx_bp_topoints");
        float seconds = season.GetNumber(PassConst::StarSeconds);
        EffectManager::Instance().FlySpriteWithParticle("UICommon:icon_star", view.BadgeTransform->World(),
                                                        lock->FindBelow("LockLine")->World(), seconds, {}, 1, 0.7f, 0, &Owner());
        co_await Seconds(seconds);
    }
    co_await MoveLock(from, "Open");
    while (!InFront()) {                                     // the player has taken a present: its tick comes first
        co_await Until([this] { return InFront(); });
        co_await Seconds(0.5f);
    }
    int level = activity().currentLevel();
    BattlePassWindows::ShowLevelUp(from, level);
    co_await Until([this] { return InFront(); });
    lockLevel = 0;
    steps->SetCount(steps->Count());
    co_await GlideTo(static_cast<float>(level) - 2);
    lockLevel = level;
    steps->SetCount(steps->Count());
    if (hasUnseenLevels) Tween::After(season.GetNumber(PassConst::LockDelay), [this, level] { RaiseBadge(level); }).On(*this);
    co_await MoveLock(level, "Close");
    reached = level;
    steps->SetCount(steps->Count());
    if (std::exchange(hasUnseenLevels, false)) co_await RefillBar();
    opensChest = true;
}

void BattlePassMainUIController::ShowCoins() {
    hasUnseenLevels = false;
    if (!counting) counting = Run(CountCoins());
}

Routine BattlePassMainUIController::CountCoins() {
    while (shown != CurrentStanding()) {
        Standing now = CurrentStanding();
        if (shown.level > activity().maxLevel() && (now.level > shown.level || now.progress < shown.progress)) {
            ShowStanding(now);                           // a chest was opened
            continue;
        }
        bool climbed = shown.level < now.level;
        co_await FillBar(climbed ? 1 : now.progress);
        if (climbed || (now.level > activity().maxLevel() && now.progress == 1)) RaiseBadge(now.level);
        if (!climbed) continue;
        co_await Seconds(activity().config().GetNumber(PassConst::RefillDelay));
        co_await RefillBar();
    }
    ShowStanding(shown);                                 // a full bar may hold more than before
}

// For a new level, or a chest that is full.
void BattlePassMainUIController::RaiseBadge(int level) {
    bool chest = level > activity().maxLevel();
    CommonUtils::DoScale(*view.BadgeTransform);
    view.BadgeSparksParticles->Emit(14);
    Sound::Instance().PlayEffect(chest ? "sfx_bp_chestkey" : "sfx_bp_iconup");
    Tween::After(chest ? 0 : activity().config().GetNumber(PassConst::LevelDelay), [this, level] { ShowLevel(level); }).On(*this);
}

Routine BattlePassMainUIController::FillBar(float to) {
    Sound::Instance().PlayEffect("sfx_bp_levelbar");
    return MoveBar(to, activity().config().GetNumber(PassConst::BarSeconds));
}

// Empties the bar for a new level, and fills it with the coins that are left.
Routine BattlePassMainUIController::RefillBar() {
    Sound::Instance().PlayEffect("sfx_bp_levelbar");
    Standing now = CurrentStanding();
    float seconds = activity().config().GetNumber(PassConst::BarSeconds);
    Tween down = Tween::Value(1.0f, 0.0f, seconds, [this, now](float part) { ShowBar({now.level, part}); }).On(*this);
    co_await Ended(down);
    ShowStanding({now.level, 0});
    co_await MoveBar(now.progress, seconds / 2);
}

Routine BattlePassMainUIController::MoveBar(float to, float seconds) {
    Tween bar = Tween::Value(shown.progress, to, seconds, [this](float part) { ShowStanding({shown.level, part}); }).On(*this);
    view.BarSparksTransform->SetActive(true);
    co_await Ended(bar);
    view.BarSparksTransform->SetActive(false);
    ShowStanding({shown.level, to});
}

Routine BattlePassMainUIController::MoveLock(int level, const char* how) {
    Node* cell = steps->CellOf(level);
    Animator* lock = cell ? cell->FindBelow("LockLine")->Get<Animator>() : nullptr;
    if (!lock || !lock->Play(how)) co_return;
    bool opens = how == std::string_view("Open");
    auto sound = [this](const char* name, float delay) {
        Tween::After(delay, [name] { Sound::Instance().PlayEffect(name); }).On(*this);
    };
    sound(opens ? "sfx_bp_lvlockopen" : "sfx_bp_lvlockclose", 0.4f);
    if (!opens) sound("sfx_bp_rewardcross", 1.15f);
    co_await Seconds(lock->LengthOf(how));
}

// ---- The first visit. Each explanation leads to the next one, and is given only once

static constexpr int noWords = -1;

static bool Explain(GuideStepEnum step, int text, Node& target, std::function<void()> then, const std::function<void(WorldGuideData&)>& how = {}) {
    if (BattlePassActivityModel::Instance().state() != ActivityEntity::State::Running) return false;
    WorldGuideData guide;
    guide.step = step;
    guide.target = target;
    guide.tutorialId = text;
    guide.callback = std::move(then);
    if (how) how(guide);
    return WorldGuideManager::Instance().TryShowGuide(guide);
}

void BattlePassMainUIController::ExplainTrack() {
    auto anyTap = [this](WorldGuideData& guide) {
        guide.callbackOutside = [this] { ExplainFree(); };
        guide.isSave = guide.forceGuide = guide.showArrow = false;
        guide.isOval = true;
    };
    if (!Explain(GuideStepEnum::E_BattlePassMainUI1, 61002, *view.StepsTransform, [this] { ExplainFree(); }, anyTap)) ExplainBar(true);
}

void BattlePassMainUIController::ExplainFree() {
    steps->ScrollTo(0);
    Node* first = steps->CellOf(0);
    Node* present = first && activity().GetRewardState(0, false) == RewardState::Claimable ? first->FindBelow("Free") : nullptr;
    auto take = [this, present = Ref<Node>(present)] {
        if (present) OnClickReward(0, false, *present);
    };
    if (present && Explain(GuideStepEnum::E_BattlePassMainUI1, 61003, *present, take)) return;
    WorldGuideManager::Instance().SaveStep(GuideStepEnum::E_BattlePassMainUI1);
    ExplainBar(true);
}

// Opens the help; `then` is called when it has closed.
void BattlePassMainUIController::ShowHelp(std::function<void()> then) {
    BattlePassWindows::Explain();
    UIManager::Instance().WhenClosed("BattlePass/BattlePassMainHelp", *this, std::move(then));
}

void BattlePassMainUIController::ExplainBar(bool alsoBundles) {
    auto wide = [](WorldGuideData& guide) { guide.isOval = true; };
    auto tapped = [this, alsoBundles] { ShowHelp([this, alsoBundles] { ExplainHelp(alsoBundles); }); };
    if (!Explain(GuideStepEnum::E_BattlePassMainUI2, 61004, *view.LevelGroupTransform, tapped, wide)) ExplainHelp(alsoBundles);
}

void BattlePassMainUIController::ExplainHelp(bool alsoBundles) {
    auto larger = [](WorldGuideData& guide) { guide.radiusScale = 1.5f; };
    std::function<void()> bundles = [this, alsoBundles] {
        if (alsoBundles) ExplainBundles();
    };
    if (!Explain(GuideStepEnum::E_BattlePassMainUI3, noWords, *view.HelpButtonTransform, [this, bundles] { ShowHelp(bundles); }, larger)) bundles();
}

// For players who have the ticket, and have seen what it opens.
void BattlePassMainUIController::ExplainBundles() {
    auto larger = [](WorldGuideData& guide) { guide.radiusScale = 2; };
    auto tapped = [] { BattlePassWindows::OfferCoins(); };
    if (activity().goldenTicketActivated() && firstGoldenLock == noLocks)
        Explain(GuideStepEnum::E_BattlePassMainUI4, 61005, *view.LevelChargeButtonTransform, tapped, larger);
}
