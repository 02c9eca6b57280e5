#include "game/activity/challenge/win_streak/WinStreakGameUIController.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/challenge/win_streak/WinStreakActivityModel.h"
#include "game/config/ItemTables.h"
#include "game/config/Text.h"
#include "game/level/kitchen/GameHelper.h"
#include "game/ui/windows/NoticeController.h"
#include "views/WinStreakGameUIView.h"
#include "views/WinStreakGameUI_cakeView.h"

static void ShowCake(Node& parent) {
    WinStreakGameUI_cakeView cake;
    if (!cake.Make(&parent)) return;
    cake.CountText->SetText(std::to_string(GameHelper::GetBoostCount(BoostTypeEnum::E_SmallFood)));
    cake.Button->OnClick([] {
        NoticeController::Open(WinStreakActivityModel::Instance(), {.DescString = Text("UI_winstreak_boost_enabled"),
                                                                    .OKButtonText = Text("UI_button_continue"),
                                                                    .HasCloseButton = false,
                                                                    .IsLockSystemBack = true});
    });
}

void WinStreakGameUIController::Create(Node& parent) {
    const WinStreakActivityModel& streak = WinStreakActivityModel::Instance();
    if (!streak.IsHaveBuff(BoostTypeEnum::E_SuperCook)) {
        if (streak.IsHaveBuff(BoostTypeEnum::E_SmallFood)) ShowCake(parent);
        return;
    }
    WinStreakGameUIView view;
    if (!view.Make(&parent)) return;
    view.Buff0Transform->SetActive(streak.IsHaveBuff(BoostTypeEnum::E_AddComboTime));
    view.Buff1Transform->SetActive(streak.IsHaveBuff(BoostTypeEnum::E_InstantCook));
    view.Buff2Transform->SetActive(streak.IsHaveBuff(BoostTypeEnum::E_DoubleProfit));
}
