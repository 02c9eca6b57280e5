// What a season shows in levels: the counter below the clock, the badge in the victory window, and the warning before a level is left.
#include "engine/core/Random.h"
#include "engine/draw/Image.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/collection/CollectionWindow.h"
#include "game/config/Text.h"
#include "game/economy/FlyTransformEffect.h"
#include "game/level/customers/AvatarConfig.h"
#include "game/level/customers/Customer.h"
#include "game/level/customers/OrderFrameController.h"
#include "game/level/events/ActivityGameUIInterface.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/events/DiscontinueWarningController.h"
#include "game/level/session/LevelCollection.h"
#include "game/services/OpsEvent.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/SceneWipe.h"
#include "views/CollectionBadgeView.h"
#include "views/CollectionFlyView.h"
#include "views/CollectionGameUIView.h"
#include "views/CollectionWarningView.h"

namespace {

// Shows the tokens of the level as their pictures land. It only displays: the count itself is kept
// by the level.
class Counter : public Component, public ActivityGameUIInterface {
public:
    void FlyCandy(LevelCollection& level, Customer& guest) override {
        bool isIts = AvatarConfig::Instance().IsCollectionAvatarName(ToString(event->ActivityType()), guest.AvatarName);
        // Tokens fly only for a guest of this season whose order is complete, and need the
        // praise's place to start from.
        if (!isIts || !guest.OrderController || !guest.OrderController->IsProvideAll() || !guest.OrderController->PraiseTS) return;
        // The total of the level so far, not what this guest left.
        int count = level.GetCurrentActivityCount(event->ActivityType());
        Vec2 from = guest.OrderController->PraiseTS->World(), to = view.TokenTransform->World(), way = to - from;
        Sound::Instance().PlayEffect(event->Kind().TokenSound);
        // The number of pictures is just for show: a count of 1 sends 2, a count of 9 sends 6.
        for (int i = 0; i < std::clamp(count, 2, 6); ++i) {
            CollectionFlyView token;
            if (!token.Make(&Owner())) return;
            token.Image->SetSprite(event->TokenSprite());
            Random& chance = Random::Instance();
            // Random for every token, so that they spread out. For a way of (100, 200) the bend
            // lies -40 to 20 across and 80 to 180 along the other axis, measured from the start.
            Vec2 bend = from + way * Vec2{chance.Between(-0.4f, 0.2f), chance.Between(0.4f, 0.9f)};
            Node* node = token.transform;
            node->Add<FlyTransformEffect>().InitData(from, bend, to, 0.7f + 0.2f * static_cast<float>(i), 0, [this, node, count] {
                node->Destroy();
                // If a flight with 5 lands after one with 8, the text stays at 8.
                shown = std::max(shown, count);      // flights from two guests may overlap
                view.CountText->SetText(std::to_string(shown));
            });
        }
    }

    CollectionGameUIView view;
    // Not owned; MakeCounter sets it, and the season has to outlive the counter.
    const CollectionEvent* event = nullptr;

private:
    int shown = 0;
};

class CollectionWarningController : public CollectionWindow<CollectionWarningView> {
public:
    void Show(int amount, bool failed, const std::string& otherLosses, std::function<void(bool leaves)> answer) {
        view.AmountText->SetText(std::to_string(amount));
        std::string note = ActivityUtils::LevelsOf(event->ActivityType()).LeavingNote();
        // The note gets its line break here, but `otherLosses` is added as it is and has to bring
        // its own.
        view.WordsTextMesh->SetText(Text("UI_collection_quit") + (note.empty() ? "" : "\n" + note) + otherLosses);
        DiscontinueWarningController::Ask(*this, failed, *view.ExitButtonButton, *view.StayButtonButton, answer);
    }

private:
    bool StaysOpen() const override { return true; }   // the player still has to answer
};
WINDOW(CollectionWarningController, "Collection/CollectionWarning", "Activity*/CollectionWarning")

}  // namespace

ActivityGameUIInterface* CollectionEvent::MakeCounter(LevelCollection&, Node& parent) {
    CollectionGameUIView view;
    if (!view.Make(&parent)) return nullptr;
    Counter& counter = view.transform->Add<Counter>();
    // FlyCandy uses the view and the event without checking them, so both have to be set before
    // the counter is handed out.
    counter.view = view;
    counter.event = this;
    view.TokenImage->SetSprite(TokenSprite());
    view.CountText->SetText("0");
    return &counter;
}

// Counts up when the victory window can be seen.
static Routine CountUp(Ref<Label> label, int count) {
    co_await SceneWipe::Opened();
    co_await CommonUtils::DoNumberJump(label, 0, count, 0.25f);
}

Node* CollectionEvent::MakeBadge(LevelCollection& level, Node& parent) {
    CollectionBadgeView view;
    if (!view.Make(&parent)) return nullptr;
    view.TokenImage->SetSprite(TokenSprite());
    // Not ShownMultiplier, which falls to 1 when the season ends: SaveResult multiplies the tokens
    // of this level even then.
    ShowTimes(view, GetMultiplier());
    view.CountText->SetText("0");
    view.Button->OnClick([this] { OpenNotice(false); });
    // Counts up to the level's own number, without the multiplier. For 4 tokens that count double
    // it stops at 4, while SaveResult adds 8.
    view.Button->Run(CountUp(view.CountText, level.GetCurrentActivityCount(ActivityType())));
    return view.transform;
}

bool CollectionEvent::WarnBeforeLeaving(LevelCollection& level, const std::function<void()>& goBack,
                                        const std::function<void()>& leave, bool failed) {
    // With nothing at stake no window opens and neither callback runs, so the caller has to go on
    // by itself.
    if (AtStake(level, failed).empty()) return false;
    int amount = level.GetCurrentActivityCount(ActivityType());
    std::string id = std::to_string(level.Number());
    // For 7 lost tokens this is "7" if the kind reports them, otherwise "fail" or "quit".
    std::string how = kind.ReportsLostTokens ? std::to_string(amount) : failed ? "fail" : "quit";
    // Takes copies, since the player answers long after this function has returned. It keeps the
    // level's number rather than the level.
    auto answer = [this, id, how, goBack, leave](bool leaves) {
        Report(leaves ? OpsEventAction::QuitYes : OpsEventAction::QuitNo, false, id, how);
        (leaves ? leave : goBack)();
    };
    std::string also = ActivityUtils::OtherLosses(level, this, failed);
    // This lambda refers to local variables, so it has to run before OpenFor returns; the answer
    // that it passes on holds copies.
    bool asks = CollectionWarningController::OpenFor<CollectionWarningController>(
        *this, "CollectionWarning", [&](CollectionWarningController& window) { window.Show(amount, failed, also, answer); }, UIWindowType::Normal);
    // Reported only if the window did open, so that every question in the reports was really
    // asked.
    if (asks) Report(OpsEventAction::QuitPopup, !kind.ReportsLostTokens, id, how);
    return asks;
}

std::string CollectionEvent::AtStake(const LevelCollection& level, bool) const {
    int amount = level.GetCurrentActivityCount(ActivityType());
    // An empty text means that nothing is at stake, and WarnBeforeLeaving relies on that. The
    // amount is the level's count without the multiplier. Players who have finished the season get
    // no warning, because IsActivityOpened is false for them.
    return amount > 0 && IsActivityOpened() ? Text(kind.Stake, amount) : "";
}
