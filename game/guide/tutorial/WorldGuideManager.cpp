/*
 * Runs one guide at a time on a target node. TryShowGuide copies the data into `guide`, sets
 * `running` and places text, hole and finger; Step then follows the target and counts the time. A
 * tap, the text's button or a time limit leads to End, which saves if asked, hides the guide and
 * runs the callback. If the target is gone or covered, HideGuide alone ends it.
 */
#include "game/guide/tutorial/WorldGuideManager.h"

#include "engine/core/Clock.h"
#include "engine/core/Layout.h"
#include "engine/core/Log.h"
#include "engine/sound/Sound.h"
#include "game/config/GameConfigManager.h"
#include "game/config/GuideTables.h"
#include "game/core/FindRow.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/guide/tutorial/GuideArrow.h"
#include "game/guide/tutorial/GuideEvents.h"
#include "game/guide/tutorial/GuideMask.h"
#include "game/guide/tutorial/GuideNpcSay.h"
#include "game/guide/tutorial/KnownLessons.h"
#include "game/save/StorageCook.h"
#include "game/services/ZIRA.h"
#include "game/ui/windows/BGComment.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIRoot.h"

// ---- Finished guides

static bool IsSaved(GuideStepEnum step) {
    KnownLessons::MarkFinished();
    return PlayerSave().GuiderStepArray.Contains(static_cast<int>(step));
}

// While guides are banned every step looks finished, so SaveStep asks IsSaved instead and can
// still record one.
bool WorldGuideManager::IsFinished(GuideStepEnum step) const { return banned || IsSaved(step); }

void WorldGuideManager::SaveStep(GuideStepEnum step) {
    // Keeps each number in the save once and sends its event once. The call also lets MarkFinished
    // run before the first Add, after which it would do nothing.
    if (IsSaved(step)) return;
    PlayerSave().GuiderStepArray.Add(static_cast<int>(step));
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventFteWorld, std::to_string(static_cast<int>(step)));
}

void WorldGuideManager::Announce(GuideStepEnum step) {
    constexpr double patience = 3;
    announced = step;
    announcedUntil = Clock::Instance().Time() + patience;
}

GuideStepEnum WorldGuideManager::CurrentStep() const {
    if (running) return guide.step;
    // An announcement lapses by itself after three seconds, so a guide that never comes can't hold
    // up the pop-ups.
    return Clock::Instance().Time() < announcedUntil ? announced : GuideStepEnum::None;
}

void WorldGuideManager::StopAllGuide() {
    // Set before ForceEnd, because the callback that it runs may try to show the next guide.
    banned = true;
    if (running) ForceEnd();
}

// ---- Whether the player can see the target

static bool CanBeSeen(const Ref<Node>& target) {
    if (!target || !target->ActiveInTree()) return false;
    for (const Node* node = target.Get(); node; node = node->Parent())
        if (!node->Shown()) return false;
    return true;
}

static bool IsCovered(const Node& target) {
    const UIWindow* front = UIManager::Instance().Front();
    // A window that is already closing covers nothing. A target outside all windows is covered by
    // any other window in front.
    return front && !front->IsClosing() && front != target.GetAbove<UIWindow>();
}

// ---- Showing a guide

bool WorldGuideManager::TryShowGuide(const WorldGuideData& data) {
    // Withdrawn even if the guide is refused below, so that nobody waits for it any longer.
    if (announced == data.step) announced = GuideStepEnum::None;
    if (banned || running || !data.callback || IsFinished(data.step) || !CanBeSeen(data.target)) return false;
    Layout::Now();                              // so that a target that has only just been created has its size
    if (IsCovered(*data.target) || !widgets.Make([this](GGTouchMaskEnum touch) { OnTouchMask(touch); })) return false;
    Log::Info("Start guide step : {}", static_cast<int>(data.step));
    guide = data;
    running = true;
    tickTime = 0;
    // With a button in the text, only that button or a time limit completes the guide; taps on the
    // mask don't count. This changes the copy, not the caller's data.
    if (Say()) guide.enableClick = false;
    PointAtTarget(true);
    widgets.Mask->SetCircleVisible(guide.hasCircle && guide.showMask);
    GuideEvents::ReportShown(guide.step, guide.subStep);
    return true;
}

bool WorldGuideManager::Say() {
    const TutorialConfig* text = FindRow(GameConfigManager::Instance().TutorialConfigs, guide.tutorialId, &TutorialConfig::Id);
    if (!text) return false;
    Vec2 place = text->Pos.size() < 2 ? Vec2{} : Vec2{static_cast<float>(text->Pos[0]), static_cast<float>(text->Pos[1])};
    return widgets.Say->NpcSay({text->Tips, place, text->DialogType, text->HasTapInfo, text->HasButton, guide.showAwardTag}, [this] { ForceEnd(); });
}

void WorldGuideManager::PointAtTarget(bool first) {
    constexpr float leastHit = 40, everything = 30'000, worldUnit = 100;
    const Node& screen = widgets.Mask->Owner();
    Rect target = guide.target->MapTo(screen).MapBounds(guide.target->Rect());
    Vec2 center = target.Center() + guide.addpos * worldUnit, half = target.Size() * 0.5f;
    if (!guide.isOval) half.x = half.y = std::max(half.x, half.y);
    // Taken before scale and offset, since the finger is placed by the target's own size. A target
    // of 100 by 60 gives 50 here; with scale 1.2 and offset 5 the round hole gets a radius of 65.
    float size = std::max(half.x, half.y);
    half = half * guide.radiusScale + Vec2{guide.radiusOffset, guide.radiusOffset};
    // A tiny target still gets a hole 80 units across to tap. With `fullClick` a tap anywhere
    // counts, so the hole may be smaller.
    if (!guide.fullClick) half = {std::max(half.x, leastHit), std::max(half.y, leastHit)};
    // For a target off the screen, the hole is at the screen's edge.
    Rect room = screen.Rect();
    auto pulled = [](float place, float reach, float low, float high) {
        // On a screen from -500 to 500 with reach 50, a place at 700 moves to 450, while 480
        // stays. The limits stop at 0 because a hole wider than the screen would otherwise put the
        // lower one above the upper one, which std::clamp doesn't allow.
        return place >= low && place <= high ? place : std::clamp(place, std::min(low + reach, 0.0f), std::max(high - reach, 0.0f));
    };
    center = {pulled(center.x, half.x, room.low.x, room.high.x), pulled(center.y, half.y, room.low.y, room.high.y)};

    Vec2 hole = guide.showMask ? half : Vec2{everything, everything};
    if (first) widgets.Mask->ChangeTarget(center, hole, !guide.showMask, 0);
    else widgets.Mask->Follow(center, hole);
    widgets.Say->KeepClearOf(center, half);
    // `addpos` shifts only the hole; the finger takes the shift back and has its own offset.
    if (guide.showArrow) widgets.Arrow->PointTo(center - guide.addpos * worldUnit + guide.arrowOffset, size, guide.ArrowType);
}

bool WorldGuideManager::IsTeaching() const { return running || Clock::Instance().RealTime() < teachingUntil; }

// ---- Ending it

void WorldGuideManager::Step() {
    if (!running) return;
    // Checked before anything else uses the target, which may have been destroyed since the last
    // step.
    if (!CanBeSeen(guide.target) || IsCovered(*guide.target)) {
        HideGuide();
        return CheckChainModel::Instance().GoOn();   // the pop-ups have waited for this guide, and perhaps no other window closes
    }
    PointAtTarget(false);
    tickTime += Clock::Instance().Delta();
    // A negative `autoClickTime` turns this off. It counts as done, whereas `maxWaitTime` runs
    // `callbackOutside` but still saves the step if `isSave` is set.
    if (guide.autoClickTime >= 0 && tickTime >= guide.autoClickTime) ForceEnd();
    else if (tickTime >= guide.maxWaitTime) End(guide.isSave, &WorldGuideData::callbackOutside);
}

void WorldGuideManager::OnTouchMask(GGTouchMaskEnum touch) {
    constexpr float noticed = 0.4f;                  // seconds: a tap that comes sooner was meant for what could be tapped before
    if (!running || !guide.enableClick || tickTime < noticed) return;
    if (touch == GGTouchMaskEnum::Within || guide.fullClick) {
        Sound::Instance().PlayEffect("sfx_button_s");   // the mask takes the tap, so the button below makes none
        ForceEnd();
    } else if (!guide.forceGuide) End(false, &WorldGuideData::callbackOutside);
}

void WorldGuideManager::ForceEnd() {
    if (running) End(guide.isSave, &WorldGuideData::callback);
}

// Hides the guide first, because the callback may show the next one.
void WorldGuideManager::End(bool save, std::function<void()> WorldGuideData::*next) {
    // The target may have gone since the last step, and the callbacks rely on things that live
    // only as long as it does.
    if (!CanBeSeen(guide.target)) return HideGuide();
    // Copied, because HideGuide empties `guide` and the callback may fill it with the next one.
    std::function<void()> action = guide.*next;
    if (save) SaveStep(guide.step);
    if (next == &WorldGuideData::callback) GuideEvents::ReportDone(guide.step, guide.subStep);
    if (guide.showMask) BGComment::StayDark();   // else the lobby would flash up before the window that the target opens
    HideGuide();
    if (action) action();
    CheckChainModel::Instance().GoOn();
}

void WorldGuideManager::HideGuide() {
    constexpr double pause = 2;                 // seconds, at most, until a lesson's next guide
    // Only a guide that really ran starts the pause; hiding nothing must not prolong it.
    if (running) teachingUntil = Clock::Instance().RealTime() + pause;
    running = false;
    guide = {};
    announced = GuideStepEnum::None;
    widgets.Hide();
}
