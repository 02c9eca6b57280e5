/*
 * Keeps copies of effects, guests and dishes for reuse, so that few have to be built while a level
 * runs. Being hidden is what marks a copy as free: callers get a hidden one, show it to claim it,
 * and hide it to give it back. TryInit fills the shared effects once, while PreloadGame binds the
 * pool to the current kitchen and prepares what that level needs. Take and Prepare do the work for
 * all of them, and a copy is found again only with the same path, skin and parent.
 */
#include "game/level/kitchen/GameItemPool.h"

#include "engine/core/Log.h"
#include "engine/draw/Canvas.h"
#include "engine/motion/Figure.h"
#include "engine/ui/Template.h"
#include "game/config/MapConfigSet.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/FindRow.h"
#include "game/economy/FlyTransformEffect.h"
#include "game/level/customers/AvatarConfig.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/session/LevelCollection.h"
#include "game/ui/windows/UIRoot.h"

namespace {

struct Kind {
    GamePrefabEnum kind;
    const char* path;
    int ready;               // how many lie ready before the first level
    bool flies = false;
};
constexpr Kind kinds[] = {
    {GamePrefabEnum::SmallFood, "UI/Effect/SmallFood", 4, true},
    {GamePrefabEnum::BigFood, "UI/Effect/Bigfood", 2},
    {GamePrefabEnum::Combo3, "UI/Effect/Combo3_effect", 2},
    {GamePrefabEnum::Combo4, "UI/Effect/Combo4_effect", 2},
    {GamePrefabEnum::Combo5, "UI/Effect/Combo5_effect", 2},
    {GamePrefabEnum::Happy, "UI/Effect/CharacterHappy_effect", 4},
    {GamePrefabEnum::InstantCook, "UI/Effect/InstantCook", 6},
    {GamePrefabEnum::FlyDish, "UI/Effect/FlyDish", 8, true},
    {GamePrefabEnum::FlyPraise, "UI/Effect/FlyPraise", 4, true},
    {GamePrefabEnum::Leaves, "UI/Effect/Leaves", 1},
    {GamePrefabEnum::FlySmile, "UI/CollectChallenge/CollectChallengeFlySmile", 0, true},
};

}  // namespace

// A hidden copy, which nobody uses, or else a new one. Null without a parent or a template.
Node* GameItemPool::Take(const std::string& path, Node* parent, bool flies, const std::string& skin) {
    std::vector<Ref<Node>>& all = copies[{path + skin, parent}];
    // Copies can be destroyed along with their parent, so dead entries have to go before Active()
    // is asked below.
    std::erase_if(all, [](const Ref<Node>& copy) { return !copy; });
    for (const Ref<Node>& copy : all)
        if (!copy->Active()) return copy.Get();
    if (!parent || !Templates::Instance().Has(path)) return nullptr;
    Node* made = Templates::Instance().Make(path, parent);
    if (!made) return nullptr;
    made->SetActive(false);
    if (flies) made->GetOrAdd<FlyTransformEffect>();
    Figure* figure = skin.empty() ? nullptr : made->GetBelow<Figure>();
    // The copy is kept even if the skin is missing, and then shows whatever the template has.
    if (figure && !figure->SetSkin(skin)) Log::Error("{} has no skin {}", path, skin);
    all.push_back(made);
    return made;
}

// Each copy is shown until all exist, or else Take would return the same one again.
void GameItemPool::Prepare(const std::string& path, Node* parent, int count, bool flies, const std::string& skin) {
    std::vector<Node*> made;
    // Hidden copies from before count too: with 3 of them and a `count` of 4, only one is made.
    for (int i = 0; i < count; ++i)
        if (Node* copy = Take(path, parent, flies, skin)) {
            copy->SetActive(true);
            made.push_back(copy);
        }
    for (Node* copy : made) copy->SetActive(false);
}

void GameItemPool::TryInit() {
    if (std::exchange(isInitDone, true)) return;
    for (const Kind& kind : kinds) Prepare(kind.path, &UIRoot::Instance().UIEffect(), kind.ready, kind.flies);
}

void GameItemPool::PreloadGame(LevelCollection& context) {
    // Drops lists without a living copy, such as those of a kitchen that is gone.
    std::erase_if(copies, [](const auto& each) { return std::ranges::none_of(each.second, [](const Ref<Node>& copy) { return bool(copy); }); });
    // Has to come before the Prepare calls below, which use the roots it finds as parents.
    SetLevel(context);
    for (const std::string& name : AvatarConfig::Instance().Names) Prepare("Character/" + name + "_shadow", guests.Get(), 2, false);
    ActivityUtils::PreloadAvatarClone([this](const std::string& name, int count, const std::string& folder) {
        // Has to be stored before FigureOf is called, which builds the path from it.
        // GetAvatarClone gets the same path later and so finds these copies.
        if (!folder.empty()) guestFolders[name] = folder;
        Prepare(FigureOf(name), guests.Get(), count, false, ActivityUtils::GetAvatarSkin(name));
    });
    if (foods) PreloadOrderFood(context, *foods);
    if (!context.WorldConfig) return;
    Prepare("UI/Effect/" + context.WorldConfig->PayEffect, money.Get(), 4, false);
    Prepare("UI/Effect/" + context.WorldConfig->FlyCoinEffect, coins.Get(), 6, true);
}

// Events bring figures of their own, or put ordinary ones into other clothes.
std::string GameItemPool::FigureOf(const std::string& avatar) const {
    auto own = guestFolders.find(avatar);
    return own != guestFolders.end() ? own->second + avatar : "Character/" + ActivityUtils::GetOriginalAvatarName(avatar) + "_shadow";
}

void GameItemPool::SetLevel(LevelCollection& context) {
    level = &context;
    Node& kitchen = context.DeskCtr->Owner();
    // A root that the kitchen lacks stays null, and Take then makes nothing for it.
    guests = kitchen.Find("NPC");
    money = kitchen.Find("PayRoot");
    coins = kitchen.Find("FlyCoinRoot");
    foods = kitchen.Find("FlyFoodRoot");
}

Node* GameItemPool::GetClone(GamePrefabEnum kind) {
    // These two have no row in `kinds`, because their paths depend on the world. They need
    // SetLevel first, and as in PreloadGame only the coins get the flight effect.
    bool pays = kind == GamePrefabEnum::Pay;
    if (pays || kind == GamePrefabEnum::FlyCoin) {
        if (!level || !level->WorldConfig) return nullptr;
        return Take("UI/Effect/" + (pays ? level->WorldConfig->PayEffect : level->WorldConfig->FlyCoinEffect), (pays ? money : coins).Get(), !pays);
    }
    const Kind* row = FindRow(kinds, kind, &Kind::kind);
    return row ? Take(row->path, &UIRoot::Instance().UIEffect(), row->flies) : nullptr;
}

Node* GameItemPool::GetAvatarClone(const std::string& avatar) {
    // Without a kitchen's "NPC" node, guests are put below the general UI root instead.
    return Take(FigureOf(avatar), guests ? guests.Get() : &UIRoot::Instance().mRoot(), false, ActivityUtils::GetAvatarSkin(avatar));
}

Node* GameItemPool::GetFlyFoodClone(const std::string& name) {
    // `foods` is set only after `level` in SetLevel, so `level` can be used once `foods` is there.
    return foods ? Take(fmt::format("UI/Map{}/{}", level->MapId, name), foods.Get(), false) : nullptr;
}

// Loops over a copy: a bar that rewards fly into leaves the tree when it is hidden.
void GameItemPool::HideAll() {
    // Guests aren't among these roots and stay as they are.
    for (Node* root : {&UIRoot::Instance().UIEffect(), money.Get(), coins.Get(), foods.Get()}) {
        if (!root) continue;
        std::vector<Ref<Node>> children(root->Children().begin(), root->Children().end());
        for (const Ref<Node>& child : children)
            if (child) child->SetActive(false);
    }
    // Undoes an earlier ShowFlights(false), or else these copies would stay invisible when they
    // are used again.
    ShowFlights(true);
}

void GameItemPool::ShowFlights(bool shown) {
    for (auto& [place, all] : copies)
        for (const Ref<Node>& copy : all)
            if (copy && place.second == &UIRoot::Instance().UIEffect()) copy->GetOrAdd<CanvasGroup>().Alpha = shown ? 1 : 0;
}

void GameItemPool::PreloadOrderFood(LevelCollection& context, Node& root) {
    std::set<std::string> known;
    for (const FoodConfig& food : context.MapConfigSet->FoodConfigs)
        if (!food.OrderPrefab.empty() && known.insert(food.OrderPrefab).second)
            Prepare(fmt::format("UI/Map{}/{}", context.MapId, food.OrderPrefab), &root, 3, false);
}

Node* GameItemPool::GetOrderFoodClone(LevelCollection& context, Node& root, const FoodConfig& food) {
    return Take(fmt::format("UI/Map{}/{}", context.MapId, food.OrderPrefab), &root, false);
}
