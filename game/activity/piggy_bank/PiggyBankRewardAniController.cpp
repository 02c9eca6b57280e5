#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Label.h"
#include "game/activity/piggy_bank/PiggyBankActivityModel.h"
#include "game/ui/windows/UIManager.h"
#include "views/PiggyBankRewardAniView.h"

namespace {

// What a won level has put into the bank.
class PiggyBankRewardAniController : public WindowOf<PiggyBankRewardAniView> {
public:
    void Show(int diamonds) {
        view.AmountText->SetText(fmt::format("+{}", diamonds));
        Tween::After(0.8f, [] { Sound::Instance().PlayEffect("sfx_piggybank_getreward"); }).On(*this);
        Run(Leave());
    }

private:
    // What comes next would close a present that has opened in front of it.
    Routine Leave() {
        co_await Seconds(3.3f);
        co_await Until([this] { return UIManager::Instance().Front({"Common/CommonTextUI"}) == this; });
        Close();
    }
};
WINDOW(PiggyBankRewardAniController, "PiggyBank/PiggyBankRewardAni")

}  // namespace

bool PiggyBankActivityModel::ShowBeforeVictory(LevelCollection&, const std::function<void()>& next) {
    const std::string path = "PiggyBank/PiggyBankRewardAni";
    int diamonds = std::exchange(added, 0);
    auto show = [diamonds](PiggyBankRewardAniController& window) { window.Show(diamonds); };
    if (diamonds < 1 || !UIManager::Instance().OpenWindow<PiggyBankRewardAniController>(path, UIWindowType::PopupTip, show)) return false;
    UIManager::Instance().WhenClosed(path, *this, next);
    return true;
}
