#include "game/core/ObjectPoolManager.h"

#include "engine/ui/Template.h"

#include <algorithm>

// Inactive as a whole, so that copies wake up only when they are lent.
void ObjectPoolManager::Created() { Owner().SetActive(false); }

void ObjectPoolManager::CreatePool(const std::string& path, int initialSize) {
    if (!Templates::Instance().Has(path) || pools.contains(path)) return;
    Pool& pool = pools[path];
    for (int i = 0; i < initialSize; ++i) Keep(pool, *Templates::Instance().Make(path, &Owner()));
}

Node* ObjectPoolManager::Spawn(const std::string& path, Node* parent, Vec2 position, float rotation) {
    auto found = pools.find(path);
    Pool* pool = found == pools.end() ? nullptr : &found->second;

    Node* copy = nullptr;
    while (pool && !copy && !pool->waiting.empty()) {   // one may have been destroyed meanwhile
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
    auto found = pools.find(path);
    if (found == pools.end()) return;
    std::vector<Ref<Node>> all = found->second.spawned;
    for (Ref<Node> copy : all) Recycle(copy);
}

void ObjectPoolManager::DestroyAll(const std::string& path) {
    RecycleAll(path);
    auto found = pools.find(path);
    if (found == pools.end()) return;
    std::deque<Ref<Node>> all = std::move(found->second.waiting);
    found->second.waiting.clear();
    for (Ref<Node> copy : all)
        if (copy) copy->Destroy();
}

int ObjectPoolManager::CountPooled(const std::string& path) const {
    auto found = pools.find(path);
    if (found == pools.end()) return 0;
    return static_cast<int>(std::ranges::count_if(found->second.waiting, [](const Ref<Node>& each) { return bool(each); }));
}
