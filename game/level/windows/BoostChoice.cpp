#include "game/level/windows/BoostChoice.h"

#include "engine/core/LayoutGroup.h"
#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/LevelTables.h"
#include "game/config/MapTables.h"
#include "game/config/Text.h"
#include "game/level/session/GameStaticMemberManager.h"
#include "game/shop/prompts/PropPurchaseUIModel.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/TipBoxController.h"
#include "game/world/LevelModel.h"
#include "game/world/Notice3Controller.h"

BoostChoice::BoostChoice(Component& window, LevelStartModel& model, std::span<BoostSlotView* const> slots, bool sells)
    : window(window), model(model), slots(slots.begin(), slots.end()), sells(sells) {
    while (model.Boosts.size() > slots.size()) model.Boosts.pop_back();   // the fourth, for combo time, is only offered where it has a slot
    for (size_t place = 0; place < this->slots.size(); ++place)
        this->slots[place]->Button->OnClick([this, place] {
            OnBtnBoost(place);
            if (ShowsTips && std::ranges::count(selectBoost, place) > 0)
                TipBoxController::ShowTipMsg(Text(this->model.Boosts[place].StaticData->Desc), *this->slots[place]->transform);
        });
    Refresh();
}

void BoostChoice::Refresh() {
    model.Refresh();
    // Four slots are smaller where there is room for three.
    Node& row = *slots[0]->transform->Parent();
    float count = static_cast<float>(model.Boosts.size()), gap = LayoutGroup::Of(*slots[0]->transform)->Spacing().x;
    row.SetScale(std::min(row.Size().x / (count * (slots[0]->transform->Size().x + gap) - gap), 1.0f));
    for (size_t place = 0; place < slots.size(); ++place) {
        slots[place]->transform->SetActive(place < model.Boosts.size());
        if (place < model.Boosts.size()) Draw(place);
    }
}

void BoostChoice::Draw(size_t place) {
    const BoostModel& offer = model.Boosts[place];
    const BoostConfig& boost = *offer.StaticData;
    BoostSlotView& slot = *slots[place];
    bool chosen = std::ranges::count(selectBoost, place) > 0, locked = offer.TheBoostState == BoostState::Locked;
    bool free = offer.TheBoostState == BoostState::Unlimited;
    slot.IconImage->SetSprite(boost.AtlasName + ":" + boost.Image);
    slot.IconImage->SetPale(offer.TheBoostState == BoostState::NeedBuy && !sells);
    slot.Image->SetSprite(chosen ? "UICommon:cell_gold" : "UICommon:cell");
    slot.LockStateTransform->SetActive(locked);
    slot.UnLockStateTransform->SetActive(!locked);
    slot.CountGroupTransform->SetActive(offer.TheBoostState == BoostState::Enough && !chosen);
    slot.AddGroupTransform->SetActive(offer.TheBoostState == BoostState::NeedBuy && sells);
    slot.UsedGroupTransform->SetActive(free || chosen);
    slot.FreeGroupTransform->SetActive(free);
    slot.RecommendGroupTransform->SetActive(!free && std::ranges::count(model.Suggested, static_cast<int>(boost.BoostId)) > 0);
    slot.CountText->SetText(offer.Count > 999 ? "999+" : std::to_string(offer.Count));
}

void BoostChoice::OnBtnBoost(size_t place) {
    if (place >= model.Boosts.size()) return;
    const BoostModel& offer = model.Boosts[place];
    switch (offer.TheBoostState) {
        case BoostState::Unlimited:
            NoticeController::Open(window, {.DescString = Text("&key.UI_winstreak_tip_boost_noneed"), .HasCloseButton = false});
            return;
        case BoostState::Locked: Notice3Controller::Open(offer.StaticData->UnlockLevel, offer.StaticData->Name); return;
        case BoostState::NeedBuy: {
            if (!sells) return CommonUtils::ShowCommonWarning("UI_store_none_left");
            const BIIAPExtra from{.placement = MonetizationIAPEventPlacement::PlacementLevelEntry,
                                  .data1 = std::to_string(model.LevelIdx),
                                  .data2 = GameStaticMemberManager::Instance().IsRetryUINow ? "1" : "0"};
            const BoostConfig* row = StoreUIModel::Instance().GetBoostConfigByBoostId(offer.StaticData->BoostId);
            bool inShop = row && row->CanBuy == 1;   // not if it is only sold one by one
            if (ShowsTips && inShop) return StoreUIModel::Instance().OpenStore(UIWindowType::PopupTip, StoreType::Boost, from);
            return PropPurchaseUIModel::Instance().OpenPropPurchase(static_cast<int>(offer.StaticData->BoostId) + 1000, from);
        }
        case BoostState::Enough: break;
    }
    if (std::erase(selectBoost, place) == 0) selectBoost.push_back(place);
    Draw(place);
}

void BoostChoice::Choose(BoostTypeEnum boost) {
    Refresh();
    for (size_t place = 0; place < model.Boosts.size(); ++place)
        if (model.Boosts[place].StaticData->BoostId == boost && model.Boosts[place].TheBoostState == BoostState::Enough &&
            std::ranges::count(selectBoost, place) == 0)
            return OnBtnBoost(place);
}

std::vector<BoostTypeEnum> BoostChoice::Chosen() const {
    std::vector<BoostTypeEnum> boosts;
    for (size_t place : selectBoost) boosts.push_back(model.Boosts[place].StaticData->BoostId);
    return boosts;
}
