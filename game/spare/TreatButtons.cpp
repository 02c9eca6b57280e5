#include "game/spare/TreatButtons.h"

#include "engine/core/Node.h"
#include "engine/motion/Animator.h"
#include "game/config/ItemTables.h"
#include "game/config/Text.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/guide/GuideGameEvent.h"
#include "game/level/kitchen/GameHelper.h"
#include "game/level/kitchen/GameItemPool.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/level/windows/GameUIController.h"
#include "game/spare/BigMagicPuddingStoreController.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/NoticeController.h"

void TreatButtons::OnClickSmallFood(GameUIController& hud) {
    if (ActivityUtils::IsFree(*hud.LevelCollection, BoostTypeEnum::E_SmallFood)) {
        NoticeUIData notice;
        notice.DescString = Text("&key.UI_winstreak_boost_enabled");
        notice.OKButtonText = Text("&key.UI_button_continue");
        notice.HasCloseButton = false;
        NoticeController::Open(hud, std::move(notice));
        return;
    }
    EventDispatcher::Raise(GuideGameEvent{.GuideEventType = GGEventTypeEnum::TouchSmallFoodButton});
    if (hud.LevelCollection->SceneFsmGame->IsGameEnd() || GameHelper::GetBoostCount(BoostTypeEnum::E_SmallFood) < 1) return;
    GameEventDispatcher::Dispatch(UseBoostEvent{BoostTypeEnum::E_SmallFood});
}

void TreatButtons::OnClickBigFood(GameUIController& hud) {
    EventDispatcher::Raise(GuideGameEvent{.GuideEventType = GGEventTypeEnum::TouchBigFoodButton});
    if (hud.LevelCollection->SceneFsmGame->IsGameEnd()) return;
    if (GameHelper::GetBoostCount(BoostTypeEnum::E_Candy) > 0) return GameEventDispatcher::Dispatch(UseBoostEvent{BoostTypeEnum::E_Candy});
    BigMagicPuddingStoreController::Open(*hud.LevelCollection);
}

void TreatButtons::FlyBigFoodEffect(std::function<void()> done) {
    Node* treat = GameItemPool::Instance().GetClone(GamePrefabEnum::BigFood);
    if (treat) treat->SetActive(true);
    Animator::PlayThen(treat ? treat->FindBelow("Bigfood") : nullptr, "Bigfood", [treat = Ref(treat), done = std::move(done)] {
        if (treat) treat->SetActive(false);
        if (done) done();
    });
}
