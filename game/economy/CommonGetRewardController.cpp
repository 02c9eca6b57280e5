#include "game/economy/CommonGetRewardController.h"

#include "engine/core/Clock.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Pointer.h"
#include "game/config/GameConfigManager.h"
#include "game/core/EventManager.h"
#include "game/core/OwnedBy.h"
#include "game/economy/CommonGetRewardTopController.h"
#include "game/economy/EffectManager.h"
#include "game/economy/ItemController.h"
#include "game/economy/RewardKinds.h"
#include "game/net/SDKEvents.h"
#include "game/scenes/SceneFsm.h"
#include "game/schedule/ActivityEntityBaseModel.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/UIManager.h"

WINDOW(CommonGetRewardController, CommonGetRewardController::Path, "Common/shopPurchase")

// ---- Requests, one after the other

namespace {

struct Request {
    Arriving rewards;
    std::function<void()> done;
    std::string description;
    RewardStyle style;
};

class Requests : public Manager<Requests> {
public:
    void Add(Request request) {
        waiting.push_back(std::move(request));
        ShowNext();
    }
    bool IsNextDue() const { return isShown && !waiting.empty() && !SceneFsm::Instance().IsLeaving(); }

private:
    void Created() override {                               // another save may lack what waits: it is only answered
        Keep(EventManager::Instance().Listen([this](const ProfileReplacedEvent&) {
            for (Request& each : waiting) each = {.done = std::move(each.done)};
        }));
    }
    void Step() override { ShowNext(); }
    void ShowNext();

    std::deque<Request> waiting;
    bool isShown = false;
    double counted = 0;                                     // when the player has seen the last one's rewards arrive
};

}  // namespace

bool CommonGetRewardController::IsHidden(int reward) {
    if (reward == PassCoinReward) return !CommonUtils::PassSeason().IsShown();
    return reward >= 0 && !GameConfigManager::Instance().GetReward(reward);
}

Arriving::List CommonGetRewardController::CellsOf(const Arriving& rewards, const RewardStyle& style) {
    Arriving::List cells;
    if (!style.first.picture.empty()) cells.emplace_back(ItemController::other, 1);
    std::ranges::copy_if(rewards, std::back_inserter(cells), [](const auto& reward) { return !IsHidden(reward.first); });
    if (!style.last.picture.empty()) cells.emplace_back(ItemController::other, 1);
    return cells;
}

// A request ends when its window closes, for whatever reason. If no window opens, it ends in the next frame.
void Requests::ShowNext() {
    UIManager& windows = UIManager::Instance();
    if (isShown || waiting.empty() || SceneFsm::Instance().IsLeaving() || Clock::Instance().Time() < counted) return;
    if (counted > 0 && SceneFsm::Instance().IsCooking()) return;   // the player has gone on with the level meanwhile
    counted = 0;
    isShown = true;
    Request request = std::move(waiting.front());
    waiting.pop_front();
    const char* path = request.style.window ? request.style.window : CommonGetRewardController::Path;
    if (!CommonGetRewardController::CellsOf(request.rewards, request.style).empty())
        windows.OpenWindow<CommonGetRewardController>(path, UIWindowType::Fixed, [&](CommonGetRewardController& window) {
            window.Show(request.rewards, request.description, request.style);
        });
    windows.WhenClosed(path, *this, [this, done = std::move(request.done), flight = request.style.flight] {
        isShown = false;
        if (flight > 0 && !waiting.empty())                 // the next window would cover their way, and the counter
            counted = Clock::Instance().Time() + EffectManager::Instance().SecondsInFlight() + Counting::Seconds;
        if (done) done();
        ShowNext();
    });
}

void CommonGetRewardController::Open(Arriving rewards, std::function<void()> done, const std::string& description, const RewardStyle& style) {
    Requests::Instance().Add({std::move(rewards), std::move(done), description, style});
}

// ---- The window

// What lies below would flash up before the next one opens.
void CommonGetRewardController::Close() {
    if (style.flight == 0 && Requests::Instance().IsNextDue()) CloseWindowWithinUIMgr();
    else UIWindow::Close();
}

void CommonGetRewardController::PrivateAwake() {
    view.ButtonButton->OnClick([this] { ContinueClick(); });
    // On press: a click would count as half of a double click, and a player who taps quickly would have to tap again.
    CommonUtils::AddEventTrigger(*view.ShadeTransform, PointerKind::Down, [this](PointerEvent&) {
        if (playing) return FinishPage();
        bool second = Clock::Instance().Time() < complete + Pointers::doubleClickTime;   // it would take what the first tap has shown
        if (style.anywhere && view.ButtonTransform->Active() && !second) ContinueClick();
    });
}

void CommonGetRewardController::Show(Arriving given, const std::string& description, const RewardStyle& how) {
    rewards = std::move(given);
    style = how;
    cells = CellsOf(rewards, style);
    if (style.flight > 0) {
        style.atOnce = true;
        view.ButtonButton->IgnoreClicks();           // it appears while the player may still be tapping in the window below
    }
    view.DescribeText->SetText(description);
    if (!style.container.empty()) {
        view.ContainerImage->SetSprite(style.container);
        view.ContainerTransform->SetActive(true);
        view.ContentTransform->SetAnchored({0, -45});
    }
    view.ButtonTransform->SetActive(false);
    Tween::After(0.1f, [this] { playing = Run(PlayNext()); }).On(*this);
}

Routine CommonGetRewardController::PlayNext() {
    Sound::Instance().PlayEffect(style.sound);
    CommonUtils::DestroyAllChildren(*view.ContentTransform);
    itemControllers.clear();
    pageEnd = std::min(shown + 5, cells.size());
    while (shown < pageEnd) {
        ShowCell();
        if (!style.atOnce) co_await Seconds(0.5f);
    }
    FinishPage();
}

void CommonGetRewardController::ShowCell() {
    auto [id, count] = cells[shown++];
    ItemController* cell = ItemController::Make(*view.ContentTransform, id, count, style.times);
    if (!cell) return;
    if (id == ItemController::other) {
        const RewardStyle::Thing& thing = shown == 1 && !style.first.picture.empty() ? style.first : style.last;
        cell->ShowOther(thing.picture, thing.amount);
    }
    itemControllers.push_back(cell);
    CommonUtils::TweenOpen(cell->Owner());
    if (!style.countsLast) cell->Mix();
}

void CommonGetRewardController::FinishPage() {
    Stop(std::exchange(playing, {}));
    complete = Clock::Instance().Time();
    while (shown < pageEnd) ShowCell();
    bool counts = false;
    if (style.countsLast)
        for (Ref<ItemController> cell : itemControllers) counts |= cell->Mix();
    if (!counts) return view.ButtonTransform->SetActive(true);
    Tween::After(0.6f, [this] { view.ButtonTransform->SetActive(true); }).On(*this);
}

void CommonGetRewardController::ContinueClick() {
    view.ButtonTransform->SetActive(false);
    if (shown < cells.size()) playing = Run(PlayNext());
    else FlyAway();
}

// The window stays until the currency bar has counted the rewards and gone.
void CommonGetRewardController::FlyAway() {
    std::vector<RewardFlight> flights;
    for (Ref<ItemController> cell : itemControllers) {
        auto [id, count] = cell->WholeId ? std::pair(cell->WholeId, 1) : std::pair(cell->Id, cell->Count);
        if (id > 0) flights.push_back({id, count, cell->Owner().World(), rewards});   // not a closed box, nor a photo
    }
    rewards = {};                                    // earlier pages land with the last one
    if (!flights.empty() && style.flight == 0)
        return CommonGetRewardTopController::Join(flights, OwnedBy(*this, [this] { Close(); }), true);
    Close();
    for (const RewardFlight& each : flights) EffectManager::Instance().FlyReward(each.ID, each.AddCount, each.SrcPos, style.flight);
}
