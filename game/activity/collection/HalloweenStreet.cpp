// What Halloween's street has besides its photos: a pumpkin that drinks with each of them, and bursts with the last gift.
#include "engine/core/Clock.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "game/activity/collection/CollectionMainUIController.h"
#include "game/activity/collection/HalloweenCandyModel.h"
#include "game/services/OpsEvent.h"
#include "game/ui/windows/TipRewardController.h"
#include "views/CollectionCardUIView.h"

static HalloweenCandyModel& Candy() { return HalloweenCandyModel::Instance(); }

namespace {

class PumpkinPatch : public Component {
public:
    static PumpkinPatch* On(Node& street) {          // null when it has none
        if (PumpkinPatch* patch = street.Get<PumpkinPatch>()) return patch;
        ActivityHalloweenCollectionMainUIView view;
        if (!view.FindChildren(street, false)) return nullptr;
        PumpkinPatch& patch = street.Add<PumpkinPatch>();
        patch.view = view;
        return &patch;
    }

    void Refresh() {
        bool burst = Candy().AllStagesClaimed() && !Candy().HasGifts();   // else he is still to see it
        std::string now = burst ? opened : fmt::format("LV{}", Candy().MyCardsCount() + 1);
        if (now == state || state == opened) return;
        bool drinks = !std::exchange(state, now).empty();   // he has seen it smaller
        if (drinks) Drink();
        else view.PumpkinAnimator->Play(state);
    }

    void Drink() {
        constexpr float falls = 1.2f, grows = 0.9f;
        view.PourAnimator->Play("Ghost_appear");
        Sound::Instance().PlayEffect("sfx_halloween_water");
        restsAt = Clock::Instance().Time() + falls + grows;
        Tween::After(falls, [this] {
            Sound::Instance().PlayEffect("sfx_halloween_pumpkin_grow");
            view.PumpkinAnimator->PlayFrom(state, 0);
        }).On(*this);
    }

    bool Burst() {                                   // false: it has
        if (std::exchange(state, opened) == opened) return false;
        restsAt = Clock::Instance().Time() + view.PumpkinAnimator->LengthOf("Collect") + 0.3f;
        Animator::PlayThen(view.PumpkinTransform, "Collect", [pumpkin = Ref<Animator>(*view.PumpkinAnimator)] {
            if (pumpkin) pumpkin->Play(opened);
        });
        Tween::After(1.1f, [] { Sound::Instance().PlayEffect("sfx_halloween_boxopen"); }).On(*this);
        return true;
    }

    float Rest() const { return std::max(static_cast<float>(restsAt - Clock::Instance().Time()), 0.0f); }   // until all of it is over

    bool isFirstVisit = !Candy().HasVisited();

private:
    static constexpr const char* opened = "Opened_Loop";
    ActivityHalloweenCollectionMainUIView view;
    std::string state;                               // of the pumpkin
    double restsAt = 0;
};

}  // namespace

void HalloweenCandyModel::ShowMore(Node& street) {
    if (PumpkinPatch* patch = PumpkinPatch::On(street)) patch->Refresh();
}

float HalloweenCandyModel::BeforeGift(Node& street) {
    PumpkinPatch* patch = PumpkinPatch::On(street);
    if (!patch) return 0;
    bool last = patch->Rest() <= 0 && NextGift() && NextGift()->last;
    if (last && patch->Burst()) Report(OpsEventAction::PopFinalReward, false, std::to_string(Tokens()));
    return patch->Rest();
}

// At his first visit he sees what all the sweets are for, and reads the rest.
bool HalloweenCandyModel::ShowLesson(Node& street) {
    PumpkinPatch* patch = PumpkinPatch::On(street);
    auto* window = street.Get<CollectionMainUIController>();
    if (!patch || !window || !std::exchange(patch->isFirstVisit, false)) return false;
    patch->Drink();
    Tween::After(patch->Rest() + 0.4f, [window] {
        if (UIManager::Instance().Front() == window) window->OpenHelp();   // else he has found his way
    }).On(*patch);
    return true;
}

void HalloweenCandyModel::ShowMoreOf(const ActivityCardConfig& card, Node& window) {
    ActivityHalloweenCollectionCardUIView view;
    if (!view.FindChildren(window, false)) return;
    view.GiftButtonTransform->SetActive(!IsMine(card.CardID) && !GiftOf(card).Empty());
    view.GiftButtonButton->Clicked = {};
    view.GiftButtonButton->OnClick([this, card, at = Ref<Node>(*view.GiftButtonTransform)] {
        Report(OpsEventAction::ViewReward, false, std::to_string(card.ShowOrder), std::to_string(Tokens()));
        if (auto* tip = TipRewardController::ShowTipMsg(GiftOf(card), *at)) tip->AddReward(resPath() + "/Season:pail", std::to_string(WaterOf(card)));
    });
}
