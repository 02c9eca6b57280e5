#include "game/spare/ObjectPoolManager.h"

#include "engine/ui/Template.h"

#include <algorithm>

COMPONENT(ObjectPoolManager)
COMPONENT(StartupPool)
COLUMNS(StartupPool, path, size)

namespace {

template <class List>
std::vector<Node*> Living(const List& copies) {
    std::vector<Node*> living;
    for (const Ref<Node>& copy : copies)
        if (copy) living.push_back(copy.Get());
    return living;
}

}  // namespace

void ObjectPoolManager::Created() {
    Owner().SetActive(false);   // inactive as a whole, so that copies become active only when they are lent
    CreateStartupPools();
}

void ObjectPoolManager::OnLowMemory() {
    for (auto& [path, pool] : pools)
        for (size_t kept = pool.waiting.size() / 2; pool.waiting.size() > kept; pool.waiting.pop_back())
            if (pool.waiting.back()) pool.waiting.back()->Destroy();
}

void ObjectPoolManager::CreateStartupPools() {
    for (StartupPool* each : Owner().GetAll<StartupPool>()) CreatePool(each->path, each->size);
}

void ObjectPoolManager::CreatePool(const std::string& path, int initialSize) {
    if (!Templates::Instance().Has(path) || pools.contains(path)) return;
    Pool& pool = pools[path];
    for (int i = 0; i < initialSize; ++i) Keep(pool, *Templates::Instance().Make(path, &Owner()));
}

Node* ObjectPoolManager::Spawn(const std::string& path, Node* parent, Vec2 position, float rotation) {
    auto found = pools.find(path);
    Pool* pool = found == pools.end() ? nullptr : &found->second;

    Node* copy = nullptr;
    while (pool && !copy && !pool->waiting.empty()) {   // a waiting copy may have been destroyed
        copy = pool->waiting.front().Get();
        pool->waiting.pop_front();
    }
    bool used = copy != nullptr;
    if (used) copy->SetParent(parent);
    else copy = Templates::Instance().Make(path, parent);
    if (!copy) return nullptr;

    copy->SetLocal(position);
    copy->SetRotation(rotation);
    copy->SetScale(1);
    if (used) copy->SetActive(true);
    if (pool) pool->spawned.push_back(copy);
    return copy;
}

void ObjectPoolManager::Recycle(Ref<Node> copy) {
    if (!copy) return;
    for (auto& [path, pool] : pools) {
        std::erase_if(pool.spawned, [](const Ref<Node>& each) { return !each; });
        if (std::erase(pool.spawned, copy) == 0) continue;
        return Keep(pool, *copy);
    }
    copy->Destroy();
}

void ObjectPoolManager::Keep(Pool& pool, Node& copy) {
    copy.SetActive(false);
    copy.SetParent(&Owner());
    pool.waiting.push_back(copy);
}

void ObjectPoolManager::RecycleAll(const std::string& path) {
    for (Ref<Node> copy : GetSpawned(path)) Recycle(copy);
}

void ObjectPoolManager::RecycleAll() {
    for (auto& [path, pool] : pools) RecycleAll(path);
}

void ObjectPoolManager::DestroyPooled(const std::string& path) {
    std::vector<Node*> all = GetPooled(path);
    if (auto found = pools.find(path); found != pools.end()) found->second.waiting.clear();
    for (Ref<Node> copy : all)
        if (copy) copy->Destroy();
}

void ObjectPoolManager::DestroyAll(const std::string& path) {
    RecycleAll(path);
    DestroyPooled(path);
}

std::vector<Node*> ObjectPoolManager::GetPooled(const std::string& path) const {
    auto found = pools.find(path);
    return found == pools.end() ? std::vector<Node*>() : Living(found->second.waiting);
}

std::vector<Node*> ObjectPoolManager::GetSpawned(const std::string& path) const {
    auto found = pools.find(path);
    return found == pools.end() ? std::vector<Node*>() : Living(found->second.spawned);
}

int ObjectPoolManager::CountAllPooled() const {
    int count = 0;
    for (auto& [path, pool] : pools) count += CountPooled(path);
    return count;
}

bool ObjectPoolManager::IsSpawned(Ref<Node> copy) const {
    return copy && std::ranges::any_of(pools, [&](auto& each) { return std::ranges::count(each.second.spawned, copy) > 0; });
}
