// Somebody taps everywhere, drags, leaves the game alone, loses his connection and turns back at every moment, for half an hour of
// the game. It always goes on, and what he owns is what he has got and not spent.
#include "engine/ui/Controls.h"
#include "game/economy/CoinModel.h"
#include "game/economy/CurrencyEvents.h"
#include "game/economy/KeyModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/world/LevelUtils.h"
#include "tests/game/boot/PlayerFixture.h"

class RoughPlayTest : public PlayerFixture, public testing::WithParamInterface<int> {
protected:
    int Chance(int count) { return static_cast<int>(chance() % static_cast<unsigned>(count)); }
    Vec2 Anywhere() {
        Vec2 size = Screen::Instance().Size();
        return {static_cast<float>(Chance(static_cast<int>(size.x))), static_cast<float>(Chance(static_cast<int>(size.y)))};
    }
    void TapSomewhere() {
        Vec2 at = Anywhere();
        // Most taps are meant for a button.
        std::vector<Button*> buttons;
        for (Node* root : Scene::Instance().Roots())
            for (Button* button : root->GetAllBelow<Button>(false)) buttons.push_back(button);
        if (!buttons.empty() && Chance(3) != 0) at = Screen::Instance().FromNode(buttons[static_cast<size_t>(Chance(static_cast<int>(buttons.size())))]->Owner(), {});
        Input::Instance().Add({Input::Action::Down, 0, at, {}});
        Pass(1);
        if (Chance(5) == 0) {
            Input::Instance().Add({Input::Action::Move, 0, Anywhere(), {}});
            Pass(1);
        }
        Input::Instance().Add({Input::Action::Up, 0, at, {}});
        Pass(1);
    }
    void Pass(int frames) {
        for (; frames > 0; --frames, seconds += frame) {
            Engine::Current().Frame(frame);
            if (LevelCollection* level = Level(); level && (tries.empty() || tries.back() != level->LevelResult)) tries.push_back(level->LevelResult);
        }
        std::this_thread::yield();
    }
    // Else he would win nothing that could be lost.
    void CookInPeace() {
        server.Mend();
        Pass(1);
        Cook();
        Pass(60);
    }
    void DoSomething() {
        int what = Chance(100);
        if (what < 70) TapSomewhere();
        else if (what < 80) Input::Instance().AddKey(Key::Escape);
        else if (what < 84) server.Fail("", {.lost = true, .times = 1 + Chance(4)});
        else if (what < 86) server.Mend();
        else if (what < 90) {
            Engine::Current().Pause(true);
            Engine::Current().Pause(false);
        } else if (what < 91) SceneFsm::Instance().BackToLogin();
        else if (Level()) Cook(true, static_cast<float>(Chance(40)));
        Pass(1 + Chance(20));
    }

    static constexpr float frame = 1 / 20.0f;
    std::minstd_rand chance{static_cast<unsigned>(GetParam())};
    std::vector<std::shared_ptr<LevelResult>> tries;
    float seconds = 0;
};

TEST_P(RoughPlayTest, ItAlwaysGoesOnAndNothingIsLost) {
    AllowLog(testing::HasSubstr("request failed"));  // when the connection is lost
    AllowLog(testing::HasSubstr("did not come"));
    GameMain::Start();
    GoOnUntil([] { return Level(); });
    int coins = CoinModel::Instance().CoinNumber();
    Subscription counting = EventDispatcher::Listen<CoinChangedEvent>([&coins](const CoinChangedEvent& change) {
        if (change.DataRealChanged) coins += change.ChangedNumber;
    });
    for (float next = 60; seconds < 1800 && !HasFailure(); next += 60) {
        while (seconds < next) DoSomething();
        if (EnergyModel::Instance().EnergyNumber() < 2) EnergyModel::Instance().SetEnergy(5);   // he has slept
        GoOnUntil([] { return Level(); });
        if (static_cast<int>(next) % 300 == 0) CookInPeace();
    }
    int keys = 0, won = 0;
    for (int level = 1001; level <= ClientMgr::Instance().MaxLevel(); ++level) keys += CommonUtils::GetLevelCfgByLevelId(level)->UnlockFragment;
    for (auto& result : tries) won += result->IsSaved;
    EXPECT_GT(won, 0);
    EXPECT_EQ(KeyModel::Instance().KeyCount(), keys);
    EXPECT_EQ(CoinModel::Instance().CoinNumber(), coins);
}

INSTANTIATE_TEST_SUITE_P(Seeds, RoughPlayTest, testing::Range(1, 11));
