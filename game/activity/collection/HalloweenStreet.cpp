// Halloween's additions to the season's window: boxes at both sides, and between them the pumpkin that grows with their water.
#include "engine/draw/Image.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/collection/CollectionMainUIController.h"
#include "game/activity/collection/HalloweenCandyModel.h"
#include "game/config/activity/HalloweenCandyActivityConfigManager.h"
#include "game/core/OwnedBy.h"
#include "game/core/Ratio.h"
#include "game/economy/Arriving.h"
#include "game/economy/CommonGetRewardController.h"
#include "game/economy/TipRewardController.h"
#include "game/services/OpsEvent.h"
#include "game/ui/windows/TipBubble.h"
#include "game/ui/windows/WaitingManager.h"

static HalloweenCandyModel& Candy() { return HalloweenCandyModel::Instance(); }

namespace {

class PumpkinPatch : public CollectionExtras {
    bool Bind() override {
        if (!view.FindChildren(Owner(), false)) return false;
        for (int box = 1; CandyBoxView* cell : view.BoxViews()) {
            TipBubble::ShowOnTap(*cell->BoxButton, [this, box] { ShowContents(box); });
            cell->OpenButtonButton->OnClick([this, box] { Open(box); });
            ++box;
        }
        view.GetButtonButton->OnClick([this] { OpenPumpkin(); });
        view.PumpkinAnimator->Play(Candy().IsOpen(HalloweenCandyModel::pumpkin) ? opened : Size());
        view.PumpkinTransform->SetActive(!isFirstVisit);   // then it comes up with the first water
        if (isFirstVisit) WaitingManager::Instance().OpenWindow(1, 2);   // no box can be opened before the lesson begins
        ShowWater(static_cast<float>(Candy().GetHasWater()));
        return true;
    }

    void Refresh() override {                        // what the player can open
        for (int box = 1; CandyBoxView* cell : view.BoxViews()) Fill(*cell, box++);
        bool ripe = Candy().CanOpen(HalloweenCandyModel::pumpkin);
        view.GetButtonTransform->SetActive(ripe);
        view.PlayButtonTransform->SetActive(!ripe);
        view.AllMineTransform->SetActive(false);
    }

    // The first visit shows what the sweets are for, and then opens the help.
    void ShowLesson() override {
        if (!std::exchange(isFirstVisit, false)) return;
        Drink(0, 1);
        WaitingManager::Instance().OpenWindow(5, 6);
        Tween::After(4, [this] { Owner().Get<CollectionMainUIController>()->OpenHelp(); }).On(*this);
    }

    // The ghost pours, and the pumpkin grows; `had`: the water before, `pours`: the seconds until it grows. Until then nothing can be tapped.
    void Drink(int had, float pours = 1.3f) {
        Refresh();
        WaitingManager::Instance().OpenWindow(2.5f, 3.5f);
        view.PourAnimator->PlayFrom("Ghost_appear", 0);
        Tween::After(0.6f, [] { Sound::Instance().PlayEffect("sfx_halloween_water"); }).On(*this);   // his pail has tipped over
        Tween::After(pours, [this] {
            Sound::Instance().PlayEffect("sfx_halloween_pumpkin_grow");
            view.PumpkinTransform->SetActive(true);
            view.PumpkinAnimator->PlayFrom(Size(), 0);
        }).On(*this);
        Tween::Value(static_cast<float>(had), static_cast<float>(Candy().GetHasWater()), 1.8f, [this](float water) { ShowWater(water); })
            .Ease(Ease::Linear)
            .Delay(1.5f)
            .On(*this);
    }

    CandyBoxView& Cell(int box) { return *view.BoxViews()[static_cast<size_t>(box - 1)]; }
    static std::string Size() { return fmt::format("LV{}", Candy().MyCardsCount() + 1); }

    static void Fill(CandyBoxView& cell, int box) {
        const HalloweenCandyStageConfig* row = HalloweenCandyActivityConfigManager::Instance().GetStageConfig(box);
        cell.transform->SetActive(row);
        if (!row) return;
        bool open = Candy().IsOpen(box), ready = Candy().CanOpen(box);
        int sweets = std::min(Candy().Tokens(), row->NeedCandy);
        std::string count = fmt::format("{}/{}", sweets, row->NeedCandy);
        cell.Image->SetSprite(open ? Candy().resPath() + "/Frame:card_done" : ready ? "UICommon:card_green" : "UICommon:card");
        cell.BoxAnimator->Play(open ? "Box_opened" : "Box_loop");
        cell.OpenButtonTransform->SetActive(ready);
        cell.EnoughText->SetText(count);
        cell.WaitingTransform->SetActive(!open && !ready);
        cell.PartImage->SetFill(Ratio(sweets, row->NeedCandy));
        cell.CountText->SetText(count);
        cell.OpenedTransform->SetActive(open);
    }

    void ShowWater(float water) {
        int limit = HalloweenCandyActivityConfigManager::Instance().GetWaterLimit();
        view.PouredText->SetText(fmt::format("{}/{}", static_cast<int>(water), limit));
        view.WaterImage->SetFill(Filled(Ratio(water, limit)));
    }

    void ShowContents(int box) {                     // above or below the cell, whose button stays free
        RewardList gift = Candy().GiftOf(box);
        if (gift.Empty()) return;
        TipRewardController::ShowTipMsg(gift, *Cell(box).transform,
                                        {{Candy().resPath() + "/Season:pail", std::to_string(Candy().WaterOf(box))}});
        Candy().Report(OpsEventAction::ViewReward, false, std::to_string(box), std::to_string(Candy().Tokens()));
    }

    // Shows what was in the box, and then what its water does.
    void Open(int box) {
        int had = Candy().GetHasWater();
        if (!Candy().Open(box)) return;
        WaitingManager::Instance().OpenWindow(0.5f, 1.5f);
        Sound::Instance().PlayEffect("sfx_halloween_boxopen");
        Cell(box).BoxAnimator->Play("Box_open");
        Tween::After(0.5f, [this, box, had, gift = Arriving(Candy().GiftOf(box))] {
            RewardStyle water{.last = {Candy().resPath() + "/Season:pail", std::to_string(Candy().WaterOf(box))}, .times = ""};
            std::function<void()> drink = OwnedBy(*this, [this, had] { Drink(had); });
            CommonGetRewardController::Open(gift, drink, {}, water);
        }).On(*this);
    }

    void OpenPumpkin() {
        if (!Candy().Open(HalloweenCandyModel::pumpkin)) return;
        CommonGetRewardController::Open(Candy().GiftOf(HalloweenCandyModel::pumpkin), OwnedBy(*this, [this] { Burst(); }), {}, {.times = ""});
    }

    void Burst() {
        Refresh();
        WaitingManager::Instance().OpenWindow(1.5f, 2.5f);
        Animator::PlayThen(view.PumpkinTransform, "Collect", [pumpkin = Ref<Animator>(*view.PumpkinAnimator)] {
            if (pumpkin) pumpkin->Play(opened);
        });
    }

    static constexpr const char* opened = "Opened_Loop";
    ActivityHalloweenCollectionMainUIView view;
    bool isFirstVisit = !Candy().HasVisited();
};

}  // namespace

CollectionExtras* HalloweenCandyModel::AddExtras(Node& window) { return &window.Add<PumpkinPatch>(); }
