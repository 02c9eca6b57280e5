// Lends copies of templates and takes them back, so that long lists open without making all their cells anew.
//
// A scene can fill it ahead: <ObjectPoolManager/> with <StartupPool path="UI/Cell" size="5"/> on the same node.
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
    // Destroys the copies that wait, or those that are lent too; the pool itself stays.
    void DestroyPooled(const std::string& path);
    void DestroyAll(const std::string& path);

    // The copies that wait in a pool, and those that it has lent.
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
    void OnLowMemory() override;                    // half of what waits is given back
    void CreateStartupPools();
    void Keep(Pool& pool, Node& copy);

    std::unordered_map<std::string, Pool> pools;
};
