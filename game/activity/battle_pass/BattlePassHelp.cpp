// The pass's help, the window for a new level of it, and the contents of its chests.
#include "engine/draw/Canvas.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "game/activity/battle_pass/BattlePassActivityModel.h"
#include "game/activity/battle_pass/BattlePassTables.h"
#include "game/activity/battle_pass/BattlePassWindows.h"
#include "game/config/Text.h"
#include "game/core/OwnedBy.h"
#include "game/economy/TipRewardController.h"
#include "game/schedule/UIActivityWindow.h"
#include "game/ui/windows/UIManager.h"
#include "views/BattlePassLevelUpView.h"
#include "views/BattlePassMainHelpView.h"

namespace {

constexpr const char *helpPath = "BattlePass/BattlePassMainHelp", *levelPath = "BattlePass/BattlePassLevelUp";

class BattlePassMainHelpController : public UIActivityWindow<BattlePassActivityModel, BattlePassMainHelpView> {
private:
    void PrivateAwake() override {
        view.Button->OnClick([this] { Close(); });
        view.Button->IgnoreClicks();                 // no taps while it opens
        Sound::Instance().PlayEffect("sfx_bp_help");
    }
};
WINDOW(BattlePassMainHelpController, helpPath)

class BattlePassLevelUpController : public UIActivityWindow<BattlePassActivityModel, BattlePassLevelUpView> {
public:
    void Show(int from, int to) {
        view.LevelText->SetText(std::to_string(std::min(to, activity().maxLevel())));
        if (to > from + 1) view.MessageTextMesh->SetText(Text("UI_pass_levelups", to - from));
    }

private:
    void PrivateAwake() override {
        view.Button->OnClick([this] { Close(); });
        Sound::Instance().PlayEffect("sfx_bp_lvup");
        Animator::PlayThen(view.RootTransform, "BattlePassLevelUp_open", OwnedBy(*this, [this] { Close(); }));
    }
};
WINDOW(BattlePassLevelUpController, levelPath)

}  // namespace

void BattlePassWindows::Explain() { UIManager::Instance().OpenWindow(helpPath, UIWindowType::PopupTip); }

void BattlePassWindows::ShowLevelUp(int from, int to) {
    UIManager::Instance().OpenWindow<BattlePassLevelUpController>(levelPath, UIWindowType::PopupTip,
                                                                  [=](BattlePassLevelUpController& window) { window.Show(from, to); });
}

// ---- Chests

static std::vector<TipRewardController::Entry> ThingsIn(int chest) {
    std::vector<TipRewardController::Entry> things;
    for (auto& [id, range] : Pass().GetRewardsPair(chest)) {
        std::string sign = RewardsConfig::IsType(id, RewardType::EnergyUnlimited) ? "" : "x";
        std::string least = sign + CommonUtils::GetRewardNumText(id, range.least), most = sign + CommonUtils::GetRewardNumText(id, range.most);
        std::string picture = id < 0 ? Pass().atlasPath() + ":BattlePass_common_currency_random_1" : CommonUtils::GetRewardImage(id);
        things.push_back({picture, least == most ? least : least + "-" + most});
    }
    return things;
}

void BattlePassWindows::ShowChest(int chest, const Node& at) { TipRewardController::ShowEntries(ThingsIn(chest), at); }

void BattlePassWindows::ShowGoldenChests(const Node& at) {
    const std::vector<int>& chests = Pass().config().activity().GoldenChestID;
    TipRewardController* tip = chests.empty() ? nullptr : TipRewardController::ShowEntries(ThingsIn(chests.front()), at);
    if (!tip || chests.size() < 2) return;
    auto seconds = [](PassConst id, float usual) {
        float configured = Pass().config().GetNumber(id);
        return configured > 0 ? configured : usual;
    };
    CanvasGroup& things = tip->Owner().FindBelow("Rewards")->Add<CanvasGroup>();
    things.Alpha = 0;
    auto next = std::make_shared<size_t>(0);         // shared, as each round calls a copy
    Sequence()
        .Call([tip, chests, next] { tip->Fill(ThingsIn(chests[(*next)++ % chests.size()])); })
        .Append(Tween::Fade(things, 1, seconds(PassConst::ChestAppears, 0.2f)).Ease(Ease::InQuad))
        .Wait(seconds(PassConst::ChestStays, 1.4f))
        .Append(Tween::Fade(things, 0, seconds(PassConst::ChestGoes, 0.4f)))
        .Loop()
        .On(*tip);
}
