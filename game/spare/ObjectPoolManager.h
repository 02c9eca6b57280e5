// Lends copies of templates and takes them back, so that long lists open without creating all their cells again.
//
// A scene can fill it in advance: <ObjectPoolManager/> with <StartupPool path="UI/Cell" size="5"/> on the same node.
#pragma once

#include "engine/core/Manager.h"

#include <deque>
#include <string>
#include <unordered_map>
#include <vector>

struct StartupPool : Component {
    std::string path;
    int size = 0;
    ColumnList Columns() const override;
};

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
    void RecycleAll();
    // Destroys the unused copies of a pool, or all of them; the pool itself stays.
    void DestroyPooled(const std::string& path);
    void DestroyAll(const std::string& path);

    // The unused copies of a pool, and those in use.
    std::vector<Node*> GetPooled(const std::string& path) const;
    std::vector<Node*> GetSpawned(const std::string& path) const;
    int CountPooled(const std::string& path) const { return static_cast<int>(GetPooled(path).size()); }
    int CountSpawned(const std::string& path) const { return static_cast<int>(GetSpawned(path).size()); }
    int CountAllPooled() const;
    bool IsSpawned(Ref<Node> copy) const;

private:
    struct Pool {
        std::deque<Ref<Node>> waiting;              // below this manager's node
        std::vector<Ref<Node>> spawned;
    };
    void Created() override;
    void OnLowMemory() override;                    // destroys half of the unused copies
    void CreateStartupPools();
    void Keep(Pool& pool, Node& copy);

    std::unordered_map<std::string, Pool> pools;
};
