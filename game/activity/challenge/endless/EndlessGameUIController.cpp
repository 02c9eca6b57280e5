#include "game/activity/challenge/endless/EndlessGameUIController.h"

#include "engine/draw/Image.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Label.h"
#include "game/activity/challenge/endless/EndlessActivityModel.h"
#include "game/config/MapTables.h"
#include "game/config/Text.h"
#include "game/config/activity/EndlessActivityConfigManager.h"
#include "game/core/Ratio.h"
#include "game/level/customers/CustomerManager.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/windows/GameUIController.h"
#include "game/ui/UiUtils.h"

static constexpr size_t named = 7;                   // banners that have a text of their own; the first is that of wave 2

EndlessGameUIController* EndlessGameUIController::Create(LevelCollection& level, Node& parent) {
    EndlessGameUIView view;
    if (!view.Make(&parent)) return nullptr;
    auto& bar = view.transform->Add<EndlessGameUIController>();
    bar.view = view;
    bar.Init(level);
    return &bar;
}

void EndlessGameUIController::Init(LevelCollection& played) {
    level = &played;
    waveBanner = *view.ComingTransform;
    level->GameUICtr->Owner().AddChild(*waveBanner);
    waveBanner->SetAnchored({0, 60});
    for (int box = 1; Image* bowl : view.BowlImages()) {
        bool open = Tournament().IsDailyBoxOpen(box);
        bowl->SetSprite(fmt::format("EndlessAtlas:endless_prompt_{}{}", box++, open ? "_b" : ""));
        if (open) bowl->SetAlpha(0.55f);
    }
}

void EndlessGameUIController::Destroyed() {
    if (waveBanner) waveBanner->Destroy();
}

void EndlessGameUIController::SetProgressValue(int value) {
    const EndlessActivityConfig* rules = Tournament().GetActivityConfig();
    if (!rules) return;
    int before = std::exchange(score, value), passed = 0;
    // The bowls have fixed places on the bar, whatever score they need.
    constexpr float places[] = {0, 0.3f, 0.65f, 1};
    float part = 1;
    for (int box = EndlessActivityModel::boxes, to = 0; box >= 1; --box) {
        to = rules->GetDailyRewardScore(box);
        int from = rules->GetDailyRewardScore(box - 1);
        if (value < to) part = std::lerp(places[box - 1], places[box], std::max(Ratio(value - from, to - from), 0.0f));
        if (before < to && value >= to) passed = box;
    }
    if (passed && !Tournament().IsDailyBoxOpen(passed)) CommonUtils::DoScale(*view.BowlTransforms()[static_cast<size_t>(passed - 1)]);
    // The new score follows when the bar is there. A player who earns without a pause sees at least the last one.
    view.ScoreText->SetText(Utils::FormatNumber(before));
    progress.Kill();
    progress = Tween::Value([bar = &*view.FillImage] { return bar->Fill(); }, part, 0.5f,
                            [bar = &*view.FillImage](float now) { bar->SetFill(now); })
                   .On(*view.FillImage)
                   .OnComplete([this, value] { view.ScoreText->SetText(Utils::FormatNumber(value)); });
}

// ---- The waves

// `count` guests have come: does the next one begin a wave?
void EndlessGameUIController::ActionWhenCustomerWalkIn(int count) {
    const std::vector<int>& starts = level->CopyConfig->PromptLocation;
    if (auto start = std::ranges::find(starts, count); start != starts.end()) Run(Announce(static_cast<size_t>(start - starts.begin()) + 1));
}

// No new guests come in until the last ones have gone and the banner has been shown.
Routine EndlessGameUIController::Announce(size_t banner) {
    CustomerManager& guests = *level->CustomerMgr;
    guests.PauseQueueTick();
    std::function<bool()> empty = [&guests] { return guests.GetCustomerCountOnScreen() < 1; };
    co_await Until(empty);
    view.Coming1TextMesh->SetTerm(banner <= named ? fmt::format("UI_endless_wave_{}", banner) : "UI_endless_wave");
    Sound::Instance().PlayEffect("sfx_endless_wave_tip");
    waveBanner->SetActive(true);
    CommonUtils::TweenOpen(*waveBanner);
    co_await Seconds(4);
    waveBanner->SetActive(false);
    guests.ResumeQueueTick();
}
