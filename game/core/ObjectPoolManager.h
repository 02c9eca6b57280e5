// Lends copies of templates and takes them back, so that long lists open without making all their cells anew.
#pragma once

#include "engine/core/Manager.h"

#include <deque>
#include <string>
#include <unordered_map>
#include <vector>

class ObjectPoolManager : public Manager<ObjectPoolManager> {
public:
    // Without this call copies of the template are made and destroyed each time.
    void CreatePool(const std::string& path, int initialSize = 0);

    // An active copy below `parent`, at its origin. Null when there is no such template.
    Node* Spawn(const std::string& path, Node* parent = nullptr, Vec2 position = {}, float rotation = 0);
    template <class T>
    T* Spawn(const std::string& path, Node* parent) {
        Node* copy = Spawn(path, parent);
        return copy ? &copy->GetOrAdd<T>() : nullptr;
    }

    // Takes a copy back; a node that comes from no pool is destroyed.
    void Recycle(Ref<Node> copy);
    void RecycleAll(const std::string& path);
    void DestroyAll(const std::string& path);       // the pool itself stays

    int CountPooled(const std::string& path) const;

private:
    struct Pool {
        std::deque<Ref<Node>> waiting;              // below this manager's node
        std::vector<Ref<Node>> spawned;
    };
    void Created() override;
    void Keep(Pool& pool, Node& copy);

    std::unordered_map<std::string, Pool> pools;
};
