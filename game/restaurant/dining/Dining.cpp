/*
 * Runs the dining hall from Prepare, which has to come first, to ClearData, and decides who is in
 * it. Prepare finds the hall's nodes, its paths and the names that may turn up; OnUpdate then
 * brings in a new guest at intervals, runs the timers, moves the guests and sorts them by depth.
 * EnterDining takes over the guests of a finished level, and PlotEnterDining those released by a
 * story. A guest is handed a path from `Path` and follows it without further help; DestroyNPC
 * gives the path back before the guest goes.
 */
#include "game/restaurant/dining/Dining.h"

#include "engine/core/Log.h"
#include "engine/draw/Graphic.h"
#include "game/config/GameConfigManager.h"
#include "game/config/NPCConfigManager.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/RandomUtils.h"
#include "game/core/TextUtils.h"
#include "game/restaurant/dining/DiningConfigManager.h"
#include "game/restaurant/dining/DiningNPC.h"

// ---- Opening and closing the hall

void Dining::PrepareFood(int mapId) {
    // Runs once until ClearData resets the flag, so food that is in use on a table isn't hidden by
    // a second call.
    if (std::exchange(foodsInitDone, true)) return;
    if (!root) root = Scene::Instance().Find("GameOut");
    auto tables = DiningConfigManager::Instance().GetDiningNavCfg(mapId);
    if (!tables || !root) return;
    for (const NPCplayerConfig& action : tables->npcplayerconfig) {
        if (action.foodHungPath.empty() || action.foodHungName.empty()) continue;
        std::vector<Ref<Node>>& foods = playerFoods[action.ID];
        Node* table = root->Find(action.foodHungPath);
        if (!table) continue;
        for (Node* food : table->Children()) food->SetActive(false);
        // Names are joined by '&': "Soup&Bread" gives the action two nodes. Names that aren't on
        // the table are skipped.
        for (std::string_view name : Split(action.foodHungName, '&'))
            if (Node* food = table->Find(name)) foods.push_back(food);
    }
}

void Dining::Prepare(int worldId, int mapId, const std::string& mapRoot) {
    if (mapId < 1 || worldId < 1) {
        Log::Error("no dining hall for restaurant {} of world {}", mapId, worldId);
        return;
    }
    // ClearData also resets `isRefresh` and `root`, so it has to come before they are set below.
    if (open) ClearData();
    isRefresh = true;
    elapsed = 0;
    suspend = false;
    if (Node* restaurant = Scene::Instance().Find(mapRoot)) root = restaurant->FindBelow("GameOut");
    PrepareFood(mapId);
    npcAttrCfgs = GameConfigManager::Instance().GetNPCAttrConfigs(worldId, mapId);
    // Without paths `open` stays false, and OnUpdate and EnterDining do nothing.
    if (!Path.Init(DiningConfigManager::Instance().GetDiningNavCfg(mapId), root.Get())) return;
    open = true;
    Guests.Init();
    const WorldMapConfig* restaurant = WorldConfigManager::Instance().GetWorldMapConfig(mapId);
    std::vector<std::string_view> unwelcome;
    if (restaurant) unwelcome = Split(restaurant->CustomerBlackList, '#');
    // A candidate needs an action config, and must not be marked by an asDiners of 1, stand on the
    // restaurant's black list or be a special customer.
    for (auto& [name, looks] : npcAttrCfgs)
        if (looks->asDiners != 1 && NPCConfigManager::Instance().NPCActionConfigsMap.Find(name) &&
            std::ranges::find(unwelcome, name) == unwelcome.end() && !Guests.IsSpecialCustomer(name))
            candidateNames.push_back(name);
    for (int i = 0; i < GameConfigManager::Instance().GlobalConfig.GameOutNPC; ++i) RefreshNPC(true);
    SortByDepth();                                   // the hall is visible before the first OnUpdate
}

void Dining::ClearData() {
    isRefresh = foodsInitDone = open = false;
    Guests.Clear();
    Path = {};
    times.clear();
    preTimes.clear();
    mounts.clear();
    clipMounts.clear();
    playerFoods.clear();
    candidateNames.clear();
    root = nullptr;
}

void Dining::Suspend() {
    suspend = true;
    Guests.Suspend();
    ShowTables(false);
}

void Dining::Resume() {
    suspend = false;
    Guests.Resume();
    ShowTables(true);
}

// Switches the tables, which are the parents of the food, and leaves the food's own state alone.
// So Resume brings back just the dishes that were showing.
void Dining::ShowTables(bool shown) {
    for (const auto& [action, foods] : playerFoods)
        for (const Ref<Node>& food : foods)
            if (food) food->Parent()->SetActive(shown);
}

// ---- While the hall runs

void Dining::OnUpdate(float seconds) {
    if (!open || !root) return;
    root->SetActive(isRefresh);
    if (suspend || !isRefresh) return;
    elapsed += seconds;
    // At least a second lies between two guests, even if the config says 0. The count restarts at
    // 0, so a long frame brings one guest rather than several.
    if (elapsed >= std::max(1.0f, GameConfigManager::Instance().GlobalConfig.GameOutNPCRefreshTime)) {
        elapsed = 0;
        RefreshNPC(false);
    }
    RunTimes(seconds);
    Guests.Tick(seconds);
    SortByDepth();
}

// Goes to `preTimes` because an action that runs inside RunTimes may call this; adding to `times`
// there would change the list during its loop.
void Dining::AddTime(float seconds, std::function<void()> action) { preTimes.push_back({seconds, std::move(action)}); }

void Dining::RunTimes(float seconds) {
    std::ranges::move(preTimes, std::back_inserter(times));
    preTimes.clear();
    // Due entries are erased in place, so `i` moves on only past those that still wait. With 0.5
    // and 1 second left and a frame of 0.6, the first runs, the second slides to index 0 and keeps
    // 0.4.
    for (size_t i = 0; i < times.size();) {
        times[i].waitTime -= seconds;
        if (times[i].waitTime > 0) {
            ++i;
            continue;
        }
        // Moved out and erased first, since the action may empty the list.
        std::function<void()> action = std::move(times[i].callback);
        times.erase(times.begin() + static_cast<std::ptrdiff_t>(i));
        if (action) action();                        // may call ClearData
    }
}

// Guests and furniture that stand lower in the picture are drawn in front.
void Dining::SortByDepth() {
    for (Node* layer : Guests.Layers())
        for (int i = 1; i < layer->ChildCount(); ++i) {
            // Insertion sort by falling height: y of 5, 9, 7 becomes 9, 5, 7 and then 9, 7, 5.
            // Equal heights keep their order, so figures side by side don't swap from frame to
            // frame.
            Node* node = layer->Child(i);
            int place = i;
            while (place > 0 && layer->Child(place - 1)->Local().y < node->Local().y) --place;
            if (place != i) node->SetIndex(place);
        }
}

// ---- Who comes

// A new guest comes in at the door, or with `anywhere` starts at a random point of the path.
void Dining::RefreshNPC(bool anywhere) {
    if (candidateNames.empty() || !Path.havePath()) return;
    std::vector<std::string> absent;                 // no figure is there twice while there are others
    std::ranges::copy_if(candidateNames, std::back_inserter(absent), [this](const std::string& name) { return !Guests.Exist(name); });
    DiningNPC* npc = CreateNPC(CommonUtils::GetRandomItem(absent.empty() ? candidateNames : absent));
    if (!npc) return;
    DiningPath::NPCPath path = *Path.GetPath();
    if (anywhere) path.curIdx = Random::Instance().Below(0, static_cast<int>(path.points.size()));
    npc->Start(std::move(path), true);
}

// The counter that the guest stood behind in the kitchen: the first picture after the guests.
static Graphic* CounterBefore(const Node& figure) {
    const Node* guests = &figure;
    while (guests && guests->Name() != "NPC") guests = guests->Parent();
    if (!guests || !guests->Parent()) return nullptr;
    const auto& kitchen = guests->Parent()->Children();
    for (auto node = std::ranges::find(kitchen, guests) + 1; node != kitchen.end(); ++node)
        if (auto* counter = (*node)->Get<Graphic>()) return counter;
    return nullptr;
}

void Dining::RemoveArrivingGuests() {
    for (const Ref<DiningNPC>& npc : std::vector(Guests.All()))
        if (npc && npc->Arriving()) DestroyNPC(*npc);
}

void Dining::DestroySpecialCustomers() {
    for (const Ref<DiningNPC>& npc : std::vector(Guests.All()))
        if (npc && Guests.IsSpecialCustomer(npc->npcName)) DestroyNPC(*npc);
}

void Dining::EnterDining(const std::vector<DiningGuest>& guests) {
    if (!open || !root) return;
    root->SetActive(true);
    // Nobody sees the hall yet, so doubles of the arriving guests can vanish here, and the oldest guests if there are too many.
    constexpr size_t most = 8;
    for (const DiningGuest& guest : guests)
        if (DiningNPC* there = Guests.Find(guest.avatar)) DestroyNPC(*there);
    std::vector<Ref<DiningNPC>> here = Guests.All();
    // The newcomers count too, so with 6 guests here and 4 arriving, two go: 6 + 4 and 5 + 4
    // exceed 8, 4 + 4 doesn't.
    for (size_t i = 0; i < here.size() && here.size() - i + guests.size() > most; ++i)
        if (here[i]) DestroyNPC(*here[i]);
    for (const DiningGuest& guest : guests) {
        DiningNPC* npc = guest.avatar.empty() ? nullptr : CreateNPC(guest.avatar);
        if (!npc) continue;
        npc->Owner().SetParent(guest.figure->Parent());
        npc->Owner().SetLocal(guest.figure->Local());
        npc->Owner().SetScale(guest.figure->Scale());
        auto path = Guests.IsSpecialCustomer(guest.avatar) ? Path.GetPathById(Path.GetExclusivePathId(guest.avatar))
                                                           : Path.GetPathByMinDistance(npc->Owner().World());
        if (!path) {
            // No path has been set yet, so there is none for LeavePath to give back.
            Guests.Destroy(*npc);
            continue;
        }
        const Node* gate = root->Find("Gate");
        if (gate) npc->ComeIn(std::move(*path), *gate, CounterBefore(*guest.figure));
        else npc->Start(std::move(*path), false);
    }
    for (auto& [name, pathId] : Path.GetExclusive()) {
        DiningNPC* npc = Guests.Exist(name) ? nullptr : CreateNPC(name);
        if (!npc) continue;
        DiningPath::NPCPath path = *Path.GetPathById(pathId);
        path.curIdx = Random::Instance().Below(0, static_cast<int>(path.points.size()));
        npc->Start(std::move(path), true);
    }
}

void Dining::PlotEnterDining(DiningNPC* npc) {
    // A story may release the same guest twice.
    if (!npc || !npc->Alive() || npc->Motion.Path().pathId > 0) return;
    npc->Stop();
    auto path = Path.GetPathByMinDistance(npc->Owner().World());
    // With all seats near them taken, others leave. A guest with a path of their own goes to its last point.
    if (int own = path && path->reverse ? Path.GetExclusivePathId(npc->npcName) : 0) {
        path = Path.GetPathById(own);
        // From the last point Motion.Start performs the actions there instead of following the
        // path from its beginning.
        path->curIdx = static_cast<int>(path->points.size()) - 1;
    }
    if (path) npc->Start(std::move(*path), false);
    else Guests.Destroy(*npc);
}

DiningNPC* Dining::CreateNPC(const std::string& name, const NPCAttrConfig* looks) {
    if (!looks) looks = GetNPCCfg(name);
    if (looks) return Guests.Create(name.empty() ? looks->NPCName : name, *looks);
    Log::Error("{} is unknown in this dining hall", name);
    return nullptr;
}

// A guest who only walks out along another guest's path doesn't free it.
void Dining::LeavePath(const DiningNPC& npc) {
    if (!npc.Motion.Path().reverse) Path.FreePath(npc.Motion.Path().pathId);
}

void Dining::DestroyNPC(DiningNPC& npc) {
    // The path's number is read from the guest, so this comes before they are destroyed.
    LeavePath(npc);
    Guests.Destroy(npc);
}

// ---- Looking things up

const NPCAttrConfig* Dining::GetNPCCfg(const std::string& name) const {
    return npcAttrCfgs.Get(name);
}

Node* Dining::FindSeat(const std::string& name) {
    // try_emplace makes an empty entry for a new name, so a node that isn't found is searched for
    // just once until ClearData.
    auto [seat, unknown] = mounts.try_emplace(name);
    if (unknown && root) seat->second = root->FindBelow(name);
    return seat->second.Get();
}

Node* Dining::FindClipSeat(const std::string& path) {
    auto [seat, unknown] = clipMounts.try_emplace(path);
    if (unknown && root) seat->second = root->Find(path);
    return seat->second.Get();
}

const std::vector<Ref<Node>>& Dining::GetPlayerFoods(int actionId) const {
    // Lets callers loop over the result even for an action without food. The reference to a found
    // list ends with ClearData.
    static const std::vector<Ref<Node>> none;
    auto found = playerFoods.find(actionId);
    return found == playerFoods.end() ? none : found->second;
}
