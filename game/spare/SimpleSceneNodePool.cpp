#include "game/spare/SimpleSceneNodePool.h"

#include "engine/core/Scene.h"
#include "engine/ui/Template.h"

#include <algorithm>

namespace {
void DropDead(std::vector<Ref<Node>>& nodes) {
    std::erase_if(nodes, [](const Ref<Node>& node) { return !node; });
}
}  // namespace

Node& SimpleSceneNodePool::Create(const std::string& path) {
    SharePool& pool = sharePoolDict[path];
    DropDead(pool.free);
    if (!pool.free.empty()) {
        Node& node = *pool.free.back();
        pool.free.pop_back();
        node.SetActive(true);
        return node;
    }
    Node* made = path.empty() ? nullptr : Templates::Instance().Make(path, root.Get());
    if (!made) made = &Scene::Instance().Make("Empty", root.Get());
    pool.all.push_back(made);
    return *made;
}

bool SimpleSceneNodePool::Release(Ref<Node> node) {
    if (!node) return true;
    for (auto& [path, pool] : sharePoolDict) {
        DropDead(pool.all);
        DropDead(pool.free);
        if (std::ranges::find(pool.free, node) != pool.free.end()) return false;
        if (std::ranges::find(pool.all, node) == pool.all.end()) continue;

        bool room = static_cast<int>(pool.free.size()) < pool.freeCapacity || static_cast<int>(pool.all.size()) < pool.totalCapacity;
        if (!room || !node->ActiveInTree()) {
            std::erase(pool.all, node);
            break;
        }
        node->SetParent(root.Get(), true);
        node->SetActive(false);
        pool.free.push_back(node);
        return false;
    }
    node->Destroy();
    return true;
}

void SimpleSceneNodePool::SetCapacity(const std::string& path, int free, int total) {
    SharePool& pool = sharePoolDict[path];
    pool.freeCapacity = free;
    pool.totalCapacity = total;
}

void SimpleSceneNodePool::Clear(const std::string& path) {
    auto found = sharePoolDict.find(path);
    if (found == sharePoolDict.end()) return;
    std::vector<Ref<Node>> free = std::move(found->second.free);
    sharePoolDict.erase(found);
    for (Ref<Node> node : free)
        if (node) node->Destroy();
}

void SimpleSceneNodePool::ClearAll() {
    while (!sharePoolDict.empty()) Clear(std::string(sharePoolDict.begin()->first));
}
