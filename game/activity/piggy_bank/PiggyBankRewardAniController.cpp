#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Label.h"
#include "game/activity/piggy_bank/PiggyBankActivityModel.h"
#include "game/level/session/LevelCollection.h"
#include "game/ui/windows/UIManager.h"
#include "views/PiggyBankRewardAniView.h"

namespace {

// What a won level has put into the bank.
class PiggyBankRewardAniController : public WindowOf<PiggyBankRewardAniView> {
public:
    void Show(int diamonds) {
        view.AmountText->SetText(fmt::format("+{}", diamonds));
        Tween::After(0.9f, [] { Sound::Instance().PlayEffect("sfx_piggybank_getreward"); }).On(*this);
        Tween::After(1.9f, [this] { Close(); }).On(*this);
    }
};
WINDOW(PiggyBankRewardAniController, "PiggyBank/PiggyBankRewardAni")

}  // namespace

void PiggyBankActivityModel::ShowFilling(LevelCollection& level, std::function<void()> done) {
    const std::string path = "PiggyBank/PiggyBankRewardAni";
    int diamonds = AddRandomDiamondData(level.LevelId);
    if (diamonds > 0)
        UIManager::Instance().OpenWindow<PiggyBankRewardAniController>(path, UIWindowType::PopupTip,
                                                                       [diamonds](PiggyBankRewardAniController& window) { window.Show(diamonds); });
    UIManager::Instance().WhenClosed(path, *this, std::move(done));
}
