#include "game/character/role/RoleManager.h"

#include "engine/core/Log.h"
#include "engine/core/Scene.h"
#include "engine/draw/Screen.h"
#include "engine/motion/Figure.h"
#include "game/character/doll/DollConfigManager.h"
#include "game/character/doll/DollManager.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Rewards.h"
#include "game/core/EventManager.h"
#include "game/save/StorageCook.h"
#include "game/scenes/SceneFsm.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/WindowChef.h"

// The player's outfit is known after the first loading.
void RoleManager::Created() {
    Keep(EventManager::Instance().Listen([this](const WindowChefEvent& chef) {
        ::Role* player = SceneFsm::Instance().ClientInited ? mainRole() : nullptr;
        Node* shown = player ? player->Figure() : nullptr;
        if (const Figure* own = shown ? shown->GetBelow<Figure>() : nullptr) chef.figure.DressLike(*own);
    }));
}

::Role* RoleManager::mainRole() {
    const StorageRole& record = PlayerSave().RoleData;
    bool isCreated = record.CreatedTime != 0 && (player.gender() == Gender::Male || player.gender() == Gender::Female);
    return isCreated ? &player : nullptr;
}

void RoleManager::InitConfig() { Clear(); }

void RoleManager::Clear() {
    player.Forget();
    heads.clear();
}

void RoleManager::SetMount(Node* parent, bool keepWorldPosition) {
    Node* figure = mainRole() ? player.Figure() : nullptr;
    if (!figure) return;
    figure->SetParent(parent, keepWorldPosition);
    figure->SetScale(1);
    if (!keepWorldPosition) figure->SetLocal({});
    if (!parent) figure->KeepAcrossScenes();
}

// ---- Clothes that the player gets

void RoleManager::OwnPart(int partId) {
    const PartConfig* part = Wardrobe().GetPartConfig(partId);
    if (part) ::Role().SetOwnedPart(part->type, partId);
}

void RoleManager::OwnSuit(const SetConfig& suit) {
    ::Role().SetOwnedSuit(suit.setId);
    for (int part : suit.element) OwnPart(part);
}

void RoleManager::PutOn(void (RoleData::*change)(int), int id) {
    if (!mainRole()) return;
    RoleData look = player.Data();
    (look.*change)(id);
    player.Wear(look);
    EventDispatcher::Raise(RoleHeadChangeEvent{});
}

void RoleManager::AddPart(int partId) {
    OwnPart(partId);
    PutOn(&RoleData::SetPart, partId);
}

void RoleManager::AddSuit(int suitId) {
    player.SetOwnedSuit(suitId);                     // even if these tables don't know it yet: it shows up once they do
    if (const SetConfig* suit = Wardrobe().GetSetConfig(suitId)) OwnSuit(*suit);
    PutOn(&RoleData::SetSuit, suitId);
}

std::pair<int, int> RoleManager::ReplaceOwned(int reward, int count) {
    const RewardsConfig* clothes = reward > 0 ? GameConfigManager::Instance().GetReward(reward) : nullptr;
    const ::Role* player = RoleManager::Instance().mainRole();
    if (!player || !clothes || !CommonUtils::IsDressReward(*clothes)) return {reward, count};
    RoleData role = player->Data();
    bool has = clothes->Type == RewardType::DressSuit ? role.OwnsSuit(clothes->DressId) : role.Owns(clothes->DressId);
    const DressShopConfig* price = has ? Wardrobe().GetShopDress(clothes->DressId) : nullptr;
    return price && price->banknote > 0 ? std::pair(BillReward, price->banknote) : std::pair(reward, count);
}

// ---- Others

Node& RoleManager::MakeFigure(const RoleData& role, bool atOnce) {
    Node& node = Scene::Instance().Make("Role");
    Figure& figure = node.Add<Figure>();
    DollManager::GenerateDoll(figure, role, atOnce);
    figure.Play("idle");
    return node;
}

RoleData RoleManager::Read(const std::string& dress) {
    if (auto read = RoleData::Read(dress)) return *read;
    Log::Warning("Not a character: {}", dress.substr(0, 80));
    return RoleData::New(mainRole() ? player.gender() : Gender::Female);
}

Node* RoleManager::CreateTempRole(const std::string& dress) { return &MakeFigure(Read(dress)); }

void RoleManager::CreateTempRoleAsync(const std::string& dress, std::function<void(Node*)> done) {
    AddTask([this, dress, done = std::move(done)] {
        Ref<Node> made = MakeFigure(Read(dress), false);
        done(made.Get());
        if (made && !made->Parent()) made->Destroy();
    });
}

RoleData RoleManager::GenRoleDataBySuit(int suitId) {
    const SetConfig* suit = Wardrobe().GetSetConfig(suitId);
    Gender gender = suit ? static_cast<Gender>(suit->gender) : mainRole() ? player.gender() : Gender::Female;
    RoleData normal = RoleData::New(gender), dressed = mainRole() && player.gender() == gender ? player.Data() : normal;
    dressed.SetSuit(suit ? suitId : normal.useShopSuit);
    return dressed;
}

Node* RoleManager::CreateTempRoleBySuit(int suitId) { return &MakeFigure(GenRoleDataBySuit(suitId)); }

// ---- Heads

static std::string LookOf(const RoleData& role) {
    std::string look = std::to_string(role.gender);
    for (const auto* map : {&role.parts, &role.colors}) {
        std::map<int, int> sorted(map->begin(), map->end());
        for (auto& [type, id] : sorted) look += fmt::format(" {}:{}", type, id);
    }
    return look;
}

// Drawn in the resting pose, so that it doesn't depend on the moment.
SpriteRef RoleManager::HeadOf(const RoleData& role) {
    constexpr float side = 210, middle = 296;   // of the square around a head, in units above the feet
    std::weak_ptr<const Sprite>& known = heads[LookOf(role)];
    if (SpriteRef head = known.lock()) return head;
    Node& frame = Scene::Instance().Make("Head");
    frame.SetSize({side, side});
    Node& body = frame.Make("Body");
    body.SetLocal({0, -middle});
    Figure& figure = body.Add<Figure>();
    DollManager::GenerateDoll(figure, role);
    figure.Play("idle");
    SpriteRef head = Sprite::Of(Screen::Instance().Picture(frame, 128, 128));
    frame.Destroy();
    known = head;
    return head;
}

void RoleManager::GetMainRoleIconAsync(std::function<void(SpriteRef)> done) {
    AddTask([this, done = std::move(done)] { done(mainRole() ? HeadOf(player.Data()) : nullptr); });
}

void RoleManager::GetTempIconAsync(const std::string& dress, std::function<void(SpriteRef)> done) {
    const RoleData role = Read(dress);
    if (auto known = heads.find(LookOf(role)); known != heads.end())
        if (SpriteRef head = known->second.lock()) return done(std::move(head));
    AddTask([this, role, done = std::move(done)] { done(HeadOf(role)); });
}

// ---- One after the other

void RoleManager::AddTask(std::function<void()> task) { tasks.push_back(std::move(task)); }

void RoleManager::Step() {
    if (tasks.empty()) return;
    auto task = std::move(tasks.front());   // taken out first, so that a task that fails isn't tried again
    tasks.pop_front();
    task();
}
