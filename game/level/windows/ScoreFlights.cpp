#include "game/level/windows/ScoreFlights.h"

#include "engine/core/Random.h"
#include "engine/motion/Animator.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Label.h"
#include "game/config/MapTables.h"
#include "game/economy/EffectManager.h"
#include "game/economy/FlyTransformEffect.h"
#include "game/level/customers/Customer.h"
#include "game/level/customers/OrderFrameController.h"
#include "game/level/events/ActivityGameUIInterface.h"
#include "game/level/kitchen/GameHelper.h"
#include "game/level/kitchen/GameItemPool.h"
#include "game/level/kitchen/TableComponent.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/windows/GameUIController.h"
#include "game/ui/UiUtils.h"

namespace {

float Chance(float from, float to) { return Random::Instance().Between(from, to); }

// Returns the clone to the pool when it arrives.
void Fly(Node& clone, Vec2 from, Vec2 bend, Vec2 to, float seconds, std::function<void()> arrived) {
    clone.SetActive(true);
    clone.GetOrAdd<FlyTransformEffect>().InitData(from, bend, to, seconds, 0, [clone = Ref(clone), arrived = std::move(arrived)] {
        clone->SetActive(false);
        arrived();
    });
}

// One of the coins that the player takes: it bursts out of the pile, gathers with the others and goes to the goal.
struct CoinFlight {
    Vec2 from, first, second, bend, to;
    float last = 0;                                  // seconds of the last part

    void Begin(Node& coin, std::function<void()> arrived) const {
        coin.SetActive(true);
        FlyTransformEffect& flight = coin.GetOrAdd<FlyTransformEffect>();
        // Bent at its end, the first part slows down there.
        flight.InitData(from, first, first, 0.3f, 0, [way = *this, &flight, arrived = std::move(arrived)] {
            flight.InitData(way.first, way.first, way.second, 0.5f, 0, [way, &flight, arrived] {
                Fly(flight.Owner(), way.second, way.bend, way.to, way.last, arrived);
            });
        });
    }
};

}  // namespace

GamePassTypeEnum ScoreFlights::PassType() const { return static_cast<GamePassTypeEnum>(hud->LevelCollection->CopyConfig->LevelPassType); }

void ScoreFlights::ShowScore() { hud->SetProgressValue(hud->LevelCollection->LevelResult->CurrentScore); }

// ---- What happens in the level

void ScoreFlights::OnProvideFood(Customer& guest) {
    if (PassType() != GamePassTypeEnum::E_Dish || !guest.OrderController) return;
    FlyFromBubble(GamePrefabEnum::FlyDish, guest.OrderController->LastProvideFoodTs, hud->FlyGoalTS(), 3.5f, "sfx_get_dish", [this] { ShowScore(); });
}

void ScoreFlights::OnCombo(Customer& guest, int count) {
    if (PassType() == GamePassTypeEnum::E_Coin) ShowScore();
    if (PassType() == GamePassTypeEnum::E_ComboCoin && GameHelper::GetComboReward(*hud->LevelCollection, count) > 0) FallThenFlyCoin(guest);
}

void ScoreFlights::OnOrderFinish(Customer& guest) {
    FallCoin(guest);
    if (PassType() == GamePassTypeEnum::E_Happy && guest.GetCurrentPatienceStage() == PatienceStageEnum::E_Happy) FlyLike(guest);
    FlySmile(guest);
    for (ActivityGameUIInterface* counter : hud->ActivityGameUIs) counter->FlyCandy(*hud->LevelCollection, guest);
}

void ScoreFlights::OnCollectGold(Customer& guest) {
    if (guest.OrderController && !guest.OrderController->FrozenOrderFoodIndexList.empty()) FlyCoin(guest);
}

// ---- From the guest's bubble

// `speed` is in world units a second.
void ScoreFlights::FlyFromBubble(GamePrefabEnum kind, Ref<Node> start, Node& target, float speed, const char* sound,
                                 std::function<void()> arrived) {
    Node* clone = start ? GameItemPool::Instance().GetClone(kind) : nullptr;
    if (!clone) return arrived();
    Vec2 from = start->World(), to = target.World(), way = to - from;
    Vec2 bend = from + way * Vec2{Chance(-0.4f, 0.2f), Chance(0.4f, 0.9f)};
    Fly(*clone, from, bend, to, way.Length() / speed, [sound, arrived = std::move(arrived)] {
        Sound::Instance().PlayEffect(sound);
        arrived();
    });
}

void ScoreFlights::FlyLike(Customer& guest) {
    if (!guest.OrderController) return;
    Ref<Node> like = guest.OrderController->PraiseTS;
    CommonUtils::SetVisible(like, false);
    FlyFromBubble(GamePrefabEnum::FlyPraise, like, hud->FlyGoalTS(), 3.5f, "sfx_get_like", [this] { ShowScore(); });
}

void ScoreFlights::FlySmile(Customer& guest) {
    Ref<Node> smile = guest.OrderController ? guest.OrderController->SmileTS : nullptr;
    // Shown while the guest is patient enough to leave one. It only counts once the whole order is served.
    if (!hud->FlySmileTargetTS || !smile || !smile->Active() || !guest.OrderController->IsProvideAll()) return;
    CommonUtils::SetVisible(smile, false);
    FlyFromBubble(GamePrefabEnum::FlySmile, smile, *hud->FlySmileTargetTS, 1.5f, "sfx_get_like", [this] {
        if (hud->CollectionRankCount) hud->CollectionRankCount->SetText(std::to_string(hud->LevelCollection->LevelResult->CurrentSmileCount));
    });
}

// ---- Money

Node* ScoreFlights::DropMoney(const TableComponent& table, bool tip) {
    Node* money = GameItemPool::Instance().GetClone(GamePrefabEnum::Pay);
    if (!money || !table.DishgoldTs) return nullptr;
    money->SetActive(true);
    money->SetWorld(table.DishgoldTs->World());
    if (Node* silver = money->FindBelow("Silver_coin")) silver->SetActive(tip);
    Sound::Instance().PlayEffect("sfx_get_coin");
    return money;
}

void ScoreFlights::FallCoin(Customer& guest) {
    TableComponent* table = guest.TableComponent.Get();
    if (!table || table->DishgoldValue + table->TipValue < 1) return;
    Node* money = DropMoney(*table, table->TipValue > 0);
    if (Animator* animator = money ? money->Get<Animator>() : nullptr) animator->PlayFrom("CharacterCoin", 0);
    table->CoinEffect = money;
}

void ScoreFlights::FallThenFlyCoin(Customer& guest) {
    Node* money = guest.TableComponent ? DropMoney(*guest.TableComponent, false) : nullptr;
    if (!money) return ShowScore();
    Animator::PlayThen(money, "CharacterCoin", [this, self = Ref(this), money = Ref(money)] {
        if (!self || !money || !money->Active()) return;   // the level has been left since
        money->SetActive(false);
        Vec2 from = money->World(), to = hud->FlyGoalTS().World();
        Vec2 bend = from + (to - from) * Vec2{Chance(-0.4f, 0.4f), Chance(0.2f, 0.9f)};
        int count = Random::Instance().Between(2, 3);
        for (int i = 0; i < count; ++i)
            if (Node* coin = GameItemPool::Instance().GetClone(GamePrefabEnum::FlyCoin))
                Fly(*coin, from, bend, to, 0.6f + 0.15f * static_cast<float>(i), [this] { ShowScore(); });
    });
}

void ScoreFlights::FlyCoin(Customer& guest) {
    const TableComponent* table = guest.TableComponent.Get();
    if (!table || !table->DishgoldTs || table->DishgoldValue + table->TipValue < 1) return;
    bool tip = table->TipValue > 0;
    std::vector<Node*> coins;
    for (int i = 0; i < (tip ? 6 : 5); ++i) {
        Node* coin = GameItemPool::Instance().GetClone(GamePrefabEnum::FlyCoin);
        if (!coin) return ShowScore();
        coin->SetActive(true);                       // takes it from the pool
        if (Node* gold = coin->FindBelow("FlyCoin1")) gold->SetActive(i < 5);
        if (Node* silver = coin->FindBelow("FlyCoin2")) silver->SetActive(i == 5);
        if (Animator* turn = coin->Get<Animator>()) turn->PlayFrom("turn", static_cast<float>(i) / 6);   // not all in step
        coins.push_back(coin);
    }
    Random::Instance().Shuffle(coins);
    Sound::Instance().PlayEffect("sfx_coin_FlyBomb");

    Vec2 from = table->DishgoldTs->World(), to = hud->FlyGoalTS().World(), way = to - from;
    float unit = table->DishgoldTs->ToWorld().x.Length();
    Vec2 middle = from + way * Vec2{Chance(0.5f, 0.6f), Chance(0.5f, 0.6f)};
    Vec2 bend = from + way * Vec2{Chance(0.85f, 0.9f), Chance(0.85f, 0.9f)};
    int count = static_cast<int>(coins.size());
    for (int i = 0; i < count; ++i) {
        // Alternates between both sides, not quite evenly.
        int step = 1 + (i % 2 ? -1 : 1) * ((i + 1) / 2);
        float angle = static_cast<float>(Random::Instance().Between(-20, 19) + 360 / count * step);
        float radius = unit * static_cast<float>(Random::Instance().Between(35, 69));
        Vec2 out = Matrix::Placed({}, angle, {1, 1})({radius, 0});
        float seconds = 0.22f + 0.08f * static_cast<float>(i);
        CoinFlight flight{from, from + out, middle + out * Chance(0.3f, 0.5f), bend + out * Chance(0.1f, 0.2f), to, seconds};
        flight.Begin(*coins[static_cast<size_t>(i)], [this, i] { CoinArrived(i + 1); });
    }
}

void ScoreFlights::CoinArrived(int number) {
    Sound::Instance().PlayEffect(fmt::format("sfx_coin_FlyCollect_{}", number));
    ShowScore();
    Animator* icon = hud->FlyGoalTS().Get<Animator>();
    if (icon && (icon->State().empty() || icon->Progress() >= 1)) icon->PlayFrom("GameUIIconGroup_get", 0);
}

// ---- Treats

void ScoreFlights::FlySmallFoodEffect(Vec2 toWorld, std::function<void()> done) {
    Node* treat = GameItemPool::Instance().GetClone(GamePrefabEnum::SmallFood);
    if (!done) done = [] {};
    if (!treat) return done();
    const TreatPlace* counter = hud->Owner().GetBelow<TreatPlace>();   // some events give treats without one
    Vec2 from = (counter ? counter->Owner() : hud->HappyCandyTS()).World();
    Fly(*treat, from, Lerp(from, toWorld, 0.5f) + Vec2{0, 2}, toWorld, 0.6f, std::move(done));
}
