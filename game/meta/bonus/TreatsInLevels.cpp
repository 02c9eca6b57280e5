// A button in ordinary levels for the treats that the cake has baked. It is missing if there are none, or an event
// provides them for free.
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/ItemTables.h"
#include "game/level/events/ActivityModelInterface.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/meta/bonus/HourlyBonusModel.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "views/WinStreakGameUI_cakeView.h"

namespace {

class Treats : public Component {
public:
    void Show(const WinStreakGameUI_cakeView& made) {
        view = made;
        view.Button->OnClick([this] { Serve(); });
        Keep(EventDispatcher::Listen([this](const RefreshBoostStoreEvent&) { Refresh(); }));
        Refresh();
    }

private:
    void Refresh() { view.CountText->SetText(std::to_string(HourlyBonusModel::Instance().TreatCount())); }
    void Serve() {
        int before = HourlyBonusModel::Instance().TreatCount();
        if (before < 1) return;
        GameEventDispatcher::Dispatch(UseBoostEvent{BoostTypeEnum::E_SmallFood});
        if (HourlyBonusModel::Instance().TreatCount() == before) CommonUtils::ShowCommonTip("UI_treat_nobody");
        Refresh();
    }
    WinStreakGameUI_cakeView view;
};

class TreatsInLevels : public Manager<TreatsInLevels>, public LevelPartInterface {
    bool TakesPart(const LevelCollection&) const override {
        return HourlyBonusModel::Instance().TreatCount() > 0 && !ActivityUtils::IsFree(BoostTypeEnum::E_SmallFood);
    }
    ActivityGameUIInterface* MakeCounter(LevelCollection&, Node& parent) override {
        if (WinStreakGameUI_cakeView view; view.Make(&parent)) view.transform->Add<Treats>().Show(view);
        return nullptr;
    }
};
LEVEL_PART(TreatsInLevels, 30)

}  // namespace
