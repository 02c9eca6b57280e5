// The pass coins that a level pays, before it, in it and after it; and what the golden ticket does there.
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/battle_pass/BattlePassActivityModel.h"
#include "game/activity/battle_pass/BattlePassTables.h"
#include "game/config/MapTables.h"
#include "game/config/Text.h"
#include "game/level/events/ActivityModelInterface.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/ui/UiUtils.h"
#include "game/world/ClientMgr.h"
#include "views/BattlePassGameUIView.h"
#include "views/BattlePassHangTagView.h"

namespace {

class BattlePassLevelPart : public Manager<BattlePassLevelPart>, public LevelPartInterface {
public:
    int MoreGuests() const override { return Pass().moreGuestReward(); }
    int MoreSeconds() const override { return Pass().moreTimeReward(); }

    LevelPrize PrizeFor(const CopyConfig& level) const override { return PrizeFor(level.LevelId, level); }
    bool MakeSign(const CopyConfig& level, Node& place) override {
        BattlePassHangTagView tag;
        int coins = PrizeFor(level).Count;
        if (coins < 1 || !tag.Make(&place)) return false;
        tag.CoinsText->SetText("+" + std::to_string(coins));
        tag.Button->OnClick([bubble = Ref<Node>(*tag.BubbleTransform)] { CommonUtils::ShowUntilTap(*bubble); });
        return true;
    }

    bool TakesPart(const LevelCollection&) const override { return Pass().IsActivityOpened() || promised.Count > 0; }
    void OnLevelBegin(LevelCollection& level) override {
        promised = PrizeFor(level.LevelId, *level.CopyConfig);
        passedLevel = ClientMgr::Instance().MaxLevel();
    }
    // The season or a lucky day may have begun or ended during the level: the higher prize counts.
    void SaveResult(LevelCollection& level) override {
        LevelPrize prize = PrizeFor(level.LevelId, *level.CopyConfig), before = std::exchange(promised, {});
        if (before.Count > prize.Count) prize = std::move(before);
        if (prize.Count < 1 || !Pass().IsOngoing()) return;
        int held = Pass().totalCoins();
        Pass().AddCoin(prize.Count, std::exchange(passedLevel, 0));
        Pass().AddGameLevel(level.LevelId);
        prize.Count = Pass().totalCoins() - held;
        if (prize.Count > 0) level.LevelResult->Prizes.push_back(std::move(prize));
    }
    void OnLevelLost(LevelCollection&, bool) override { promised = {}; }

    ActivityGameUIInterface* MakeCounter(LevelCollection&, Node& parent) override {
        BattlePassGameUIView badge;
        if (promised.Count < 1 || !badge.Make(&parent)) return nullptr;
        badge.CountText->SetText(std::to_string(promised.Count));
        badge.TalkText->SetText(Text(Pass().GetConst(PassConst::LevelCoins), promised.Count));
        // The tip appears by itself when the level has opened, and disappears after some seconds, or with the next tap.
        Node& tip = *badge.TipTransform;
        float seconds = Pass().config().GetNumber(PassConst::BadgeSeconds);
        Tween::After(0.85f, [&tip, seconds] {
            CommonUtils::ShowUntilTap(tip);
            Tween::After(seconds, [&tip] { tip.SetActive(false); }).On(tip);
        }).On(tip);
        badge.Button->OnClick([&tip] {
            Tweens::Of(tip).Kill();                  // a tip that was asked for stays until the next tap
            CommonUtils::ShowUntilTap(tip);
        });
        return nullptr;                              // a badge, not a counter: nothing flies there
    }

private:
    // A later level has the rules of a designed one.
    LevelPrize PrizeFor(int level, const CopyConfig& rules) const {
        if (!Pass().IsActivityOpened()) return {};
        return {.Sprite = Pass().atlasPath() + ":ui_battlePass_icon_currency_01",
                .Name = Text("&key." + Pass().GetConst(PassConst::CoinName)),
                .Count = Pass().GetRealLevelRewards(level, rules.Hard > 0)};
    }

    LevelPrize promised;                             // when the level began
    int passedLevel = 0;                             // the player's highest one then; 0 if the pass wasn't open
};
LEVEL_PART(BattlePassLevelPart, 9)

}  // namespace
