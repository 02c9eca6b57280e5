// In a level: the pass coins that it pays.
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/battle_pass/BattlePassActivityModel.h"
#include "game/activity/battle_pass/BattlePassTables.h"
#include "game/activity/framework/ActivityModelInterface.h"
#include "game/config/LocalizationManager.h"
#include "game/level/session/LevelCollection.h"
#include "views/BattlePassGameUIView.h"

namespace {

class BattlePassLevelPart : public Manager<BattlePassLevelPart>, public LevelPartInterface {
public:
    bool TakesPart(const LevelCollection& level) const override { return level.battlePassCoins > 0; }
    ActivityGameUIInterface* MakeCounter(LevelCollection& level, Node& parent) override {
        BattlePassGameUIView badge;
        if (!badge.Make(&parent)) return nullptr;
        const BattlePassActivityModel& pass = BattlePassActivityModel::Instance();
        badge.CountText->SetText("+" + std::to_string(level.battlePassCoins));
        badge.TalkText->SetText(LocalizationManager::Instance().GetLocalizedStringWithFormats(pass.GetConst(PassConst::LevelCoins), level.battlePassCoins));
        float seconds = pass.config().GetNumber(PassConst::BadgeSeconds);
        auto show = [tip = Ref<Node>(*badge.TipTransform), seconds] {
            if (!tip) return;
            tip->SetActive(true);
            Tween::After(seconds, [tip] { tip->SetActive(false); }).On(*tip);
        };
        badge.Button->OnClick(show);
        show();
        return nullptr;                              // nothing flies there
    }
};
LEVEL_PART(BattlePassLevelPart, 9)

}  // namespace
