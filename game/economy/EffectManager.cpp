#include "game/economy/EffectManager.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Template.h"
#include "game/config/GameConfigManager.h"
#include "game/config/WorldConfigManager.h"
#include "game/economy/Arriving.h"
#include "game/economy/CommonGetRewardTopController.h"
#include "game/economy/CurrencyEvents.h"
#include "game/economy/RewardKinds.h"
#include "game/economy/RewardUtils.h"
#include "game/economy/TopUIController.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/schedule/ActivityEntityBaseModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIRoot.h"
#include "game/world/ClientMgr.h"

COMPONENT(TreatPlace)

static constexpr float stagger = 0.03f;   // seconds between two icons

static float Between(float from, float to) { return Random::Instance().Between(from, to); }

static int IconsFor(int amount) { return amount < 10 ? 2 : std::min(amount / 10 * 4, 20); }

Vec2 EffectManager::Bezier(float part, Vec2 from, Vec2 bend, Vec2 to) {
    part = std::clamp(part, 0.0f, 1.0f);
    return Lerp(Lerp(from, bend, part), Lerp(bend, to, part), part);
}

static Tween Curve(Node& node, Vec2 from, Vec2 bend, Vec2 to, float seconds, Ease ease = Ease::InSine) {
    return Tween::Value(0.0f, 1.0f, seconds, [&node, from, bend, to](float part) { node.SetWorld(EffectManager::Bezier(part, from, bend, to)); })
        .Ease(ease)
        .On(node);
}

Vec2 EffectManager::RandomBend(Vec2 from, Vec2 to, float side) {
    float across = Between(-side, side);
    return from + (to - from) * Vec2{across, Between(0.2f, 0.9f)};
}

// Icons fly above all windows. If the lobby is in front, they belong to it, so that a window which opens later covers them. Those that leave
// a closing window do so once the lobby has faded in. What flies only within a `window` belongs to that.
static Node* MakeFlying(const std::string& path, Node* window = nullptr) {
    if (window) return Templates::Instance().Make(path, window);
    TopUIController* bar = TopUIController::InsUi();
    UIWindow* lobby = bar ? bar->Owner().GetAbove<UIWindow>() : nullptr;
    UIWindow* front = UIManager::Instance().Front({});
    bool alone = lobby && front == lobby, uncovers = lobby && front && front->IsClosing() && TopUIController::Visible() == bar;
    Node* node = Templates::Instance().Make(path, alone ? &lobby->Owner() : &UIRoot::Instance().UIEffect());
    if (node && uncovers)
        Tween::After(0.4f, [node, lobby = Ref<UIWindow>(lobby)] { if (lobby) node->SetParent(&lobby->Owner(), true); }).On(*node);
    return node;
}

static Tween FlyAway(Node& node, Vec2 from, Vec2 bend, Vec2 to, float seconds, float delay) {
    node.SetWorld(from);
    return Curve(node, from, bend, to, seconds).Delay(delay).OnComplete([&node] { node.Destroy(); });
}

// ---- Callbacks after a flight

void EffectManager::Later(float seconds, std::function<void()> action) {
    callbacks.push_back({seconds, std::move(action)});
}

float EffectManager::SecondsInFlight() const {
    float longest = 0;
    for (const EndCallback& each : callbacks) longest = std::max(longest, each.Delay);
    return longest;
}

void EffectManager::Step() {
    for (size_t i = callbacks.size(); i-- > 0;) {   // an action may add more
        if (callbacks[i].Delay > 0) {
            callbacks[i].Delay -= Clock::Instance().Delta();
            continue;
        }
        std::function<void()> action = std::move(callbacks[i].Action);
        callbacks.erase(callbacks.begin() + static_cast<std::ptrdiff_t>(i));
        if (action) action();
    }
}

// ---- Pictures

void EffectManager::FlySprite(const std::string& sprite, Vec2 from, Vec2 to, float seconds, std::function<void()> done, float scale,
                              float delay, Node* window) {
    if (Node* node = MakeFlying("UI/Common/SpriteFly", window)) {
        Image& image = *node->Get<Image>();
        if (!sprite.empty()) image.SetSprite(sprite);
        if (scale != 1) image.UseNativeSize();
        node->SetScale(scale);
        FlyAway(*node, from, RandomBend(from, to), to, seconds, delay);
    }
    Later(seconds, std::move(done));
}

void EffectManager::FlyMany(const std::string& sprite, Vec2 from, Vec2 to, float seconds, int count, std::function<void()> done, float scale,
                            Node* window) {
    for (int i = 0; i < count; ++i) FlySprite(sprite, from, to, seconds, {}, scale, static_cast<float>(i) * stagger, window);
    if (count > 0) Later(seconds, [] { Sound::Instance().PlayEffect("sfx_coin_FlyCollect"); });   // the first one has landed
    Later(seconds + static_cast<float>(std::max(count, 0)) * stagger, std::move(done));
}

void EffectManager::FlySpriteWithParticle(const std::string& sprite, Vec2 from, Vec2 to, float seconds, std::function<void()> done,
                                          float scale, float endScale, float delay, Node* window) {
    if (Node* node = MakeFlying("UI/Effect/FlyProp", window)) {
        if (Node* icon = node->Find("Icon")) icon->Get<Image>()->SetSprite(sprite);
        node->SetScale(scale);
        Tween::Scale(*node, endScale, seconds);
        FlyAway(*node, from, RandomBend(from, to), to, seconds, delay);
    }
    Later(seconds, std::move(done));
}

// ---- Rewards

void EffectManager::FlyOther(int rewardId, Vec2 from, Vec2 to, float seconds, int count, std::function<void()> done) {
    const RewardsConfig* reward = GameConfigManager::Instance().GetReward(rewardId);
    if (!reward) {
        Log::Error("FlyReward {} error ", rewardId);
        return Later(0, std::move(done));
    }
    std::string sprite = reward->FlyImage.empty() ? CommonUtils::GetRewardImage(rewardId) : reward->AtlasPath + ":" + reward->FlyImage;
    FlyMany(sprite, from, to, seconds, std::min(count, 20), std::move(done));
}

void EffectManager::FlyBill(Vec2 from, Vec2 to, float seconds, int count, std::function<void()> done) {
    FlyOther(BillReward, from, to, seconds, IconsFor(count), std::move(done));
}

void EffectManager::FlyCoins(Vec2 from, Vec2 to, float seconds, int count, std::function<void()> done, int rewardId) {
    FlyOther(rewardId == 0 ? CommonUtils::GetCurWorldCoin() : rewardId, from, to, seconds, IconsFor(count), std::move(done));
}

void EffectManager::FlyDiamonds(Vec2 from, Vec2 to, float seconds, int count, std::function<void()> done) {
    int icons = IconsFor(count);
    for (int i = 0; i < icons; ++i) {
        Node* diamond = MakeFlying("UI/Effect/DiamondRotation");
        if (!diamond) break;
        Vec2 bend = RandomBend(from, to, 0.6f);
        float right = Between(-0.5f, 0.5f);
        FlyAway(*diamond, from + Vec2{right, Between(-0.5f, 0.5f)}, bend, to, seconds, static_cast<float>(i) * stagger)
            .OnComplete([diamond, isFirst = i == 0] {
                Sound& sound = Sound::Instance();
                Ref<Track> chime = sound.Effect(sound.PlayEffect("sfx_add_diamond"));
                if (chime && !isFirst) chime->SetVolume(0.5f);   // twenty at once would be louder than a victory
                diamond->Destroy();
            });
    }
    Later(seconds + static_cast<float>(icons) * stagger, std::move(done));
}

void EffectManager::FlyReward(int rewardId, int count, Vec2 from, float seconds, std::function<void()> done) {
    const RewardsConfig* reward = GameConfigManager::Instance().GetReward(rewardId);
    if (!reward) {
        Log::Error("FlyReward {} error ", rewardId);
        return Later(0, std::move(done));
    }
    // The lobby's next window would cover its way, and the purse that counts it.
    std::shared_ptr<const void> next = CheckChainModel::Instance().ExpectWindow();
    TopUIController* bar = TopUIController::Visible();
    bool abroad = reward->Type == RewardType::Coin && reward->Id != CommonUtils::GetCurWorldCoin();   // the bar lacks other worlds' coins
    if (!bar || abroad) {
        Later(seconds, {});                          // it counts as flying before its bar has come
        auto gone = [next, then = std::move(done)] {
            if (then) then();
        };
        return CommonGetRewardTopController::Join({{reward->Id, count, from}}, gone, false);
    }
    bar->Expect(reward->Type, seconds);
    done = [next, kept = Arriving(reward->Id, count), then = std::move(done)] {
        Tween::After(Counting::Seconds, [next] {}).On(UIManager::Instance());
        if (then) then();
    };
    if (reward->Type == RewardType::Diamond) return FlyDiamonds(from, bar->IconPosition(reward->Type), seconds, count, std::move(done));

    bool isTreat = rewardId == static_cast<int>(BoostTypeEnum::E_SmallFood);
    bool isEnergy = reward->Type == RewardType::Energy || reward->Type == RewardType::EnergyUnlimited;
    auto* cake = isTreat ? UIRoot::Instance().mRoot().GetBelow<TreatPlace>(false) : nullptr;
    Vec2 to = cake ? cake->Owner().World() : bar->IconPosition(reward->Type);
    FlyMany(CommonUtils::GetRewardImage(rewardId), from, to, seconds, isEnergy ? 1 : std::clamp(count, 1, 10), std::move(done));
}

void EffectManager::FlyActivation(int count, Vec2 from, Vec2 to, float seconds, Node& window, std::function<void()> done) {
    FlyMany("UICommon:icon_star", from, to, seconds, std::clamp(count, 1, 10), std::move(done), 0.5f, &window);
}

void EffectManager::FlyBattlePassCoins(Vec2 from, float seconds, int count, Node* to, std::function<void()> done) {
    if (!to) return Later(0, std::move(done));
    std::string coin = CommonUtils::PassSeason().atlasPath() + ":ui_battlePass_icon_currency_01";
    int icons = std::clamp(count, 3, 5);
    for (int i = 0; i < icons; ++i) {
        float right = Between(-0.5f, 0.5f);
        FlySpriteWithParticle(coin, from + Vec2{right, Between(-0.5f, 0.5f)}, to->World(), seconds, {}, 1, 0.7f,
                              static_cast<float>(i) * 0.04f);
    }
    Later(seconds + static_cast<float>(icons) * 0.02f, [count, done = std::move(done)] {
        EventDispatcher::Raise(EventBattlePassCoinsFly{count, 0.3f});
        if (done) done();
    });
}

// ---- Bursts

// The i-th of `count` places around a point, in turns to the left and to the right.
static Vec2 Spread(int i, int count) {
    float step = 360.0f / static_cast<float>(count);
    int turn = (i + 1) / 2 * (i % 2 == 0 ? 1 : -1) + 1;
    float radius = static_cast<float>(Random::Instance().Below(35, 100)) * 0.01f;
    float angle = static_cast<float>(Random::Instance().Below(-5, 5)) + step * static_cast<float>(turn);
    return Matrix::Placed({}, angle, {1, 1}).Direction({radius, 0});
}

// `opens`: all start at `from` and spread out; otherwise each starts where it would have spread to.
static void Burst(const std::string& path, Node& root, Vec2 from, Vec2 to, int count, bool opens) {
    Vec2 way = to - from;
    auto along = [&](float least, float most) {
        float right = Between(least, most);
        return from + way * Vec2{right, Between(least, most)};
    };
    Vec2 middle = along(0.5f, 0.6f), bend = along(0.85f, 0.9f);
    for (int i = 0; i < count; ++i) {
        Node* node = Templates::Instance().Make(path, &root);
        if (!node) return;
        Vec2 offset = Spread(i, count);
        Vec2 first = from + offset, second = middle + offset * Between(0.3f, 0.5f), last = bend + offset * Between(0.1f, 0.2f);
        node->SetWorld(opens ? from : first);
        Sequence flight;
        if (opens) flight.Append(Curve(*node, from, from + offset * 0.5f, first, 0.5f, Ease::OutQuad));
        flight.Wait(0.3f)
            .Append(Curve(*node, first, first, second, 0.6f))
            .Append(Curve(*node, second, last, to, 0.22f + 0.08f * static_cast<float>(i), Ease::Linear))
            .Call([node] { node->Destroy(); })
            .On(*node);
    }
    CommonUtils::SetParticleOrder(root);
}

void EffectManager::FlyCoin(Node& root, Vec2 from, Vec2 to) {
    int worldId = ClientMgr::Instance().CurrWorldId();
    const WorldConfig* world = WorldConfigManager::Instance().GetWorldConfig(worldId);
    if (!world) return Log::Error("There is no world {}", worldId);
    Burst("UI/Effect/" + world->FlyCoinEffect, root, from, to, 5, true);
}

void EffectManager::FlyReputation(Node& root, Vec2 from, Vec2 to, int count) {
    Burst("UI/Effect/Efx_Reputation_FlyTrail", root, from, to, std::max(count, 1), false);
}
