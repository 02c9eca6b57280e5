// For objects that are created often: those given back are reused, in the state in which they were left.
//
//     std::unique_ptr<Spark> spark = ObjectPool<Spark>::Instance().Alloc();
#pragma once

#include "engine/core/PerRun.h"

#include <memory>
#include <vector>

// All object pools.
class ObjectPools : public Service<ObjectPools> {
public:
    void Shrink() {
        for (void (*shrink)() : all) shrink();
    }

private:
    template <class T>
    friend class ObjectPool;
    std::vector<void (*)()> all;
};

template <class T>
class ObjectPool : public Service<ObjectPool<T>> {
public:
    ObjectPool() { ObjectPools::Instance().all.push_back([] { Service<ObjectPool<T>>::Instance().Shrink(); }); }

    std::unique_ptr<T> Alloc() {                     // the one given back last, or a new one
        if (freed.empty()) return std::make_unique<T>();
        std::unique_ptr<T> last = std::move(freed.back());
        freed.pop_back();
        return last;
    }
    void Free(std::unique_ptr<T> object) {
        if (object) freed.push_back(std::move(object));
    }
    void Shrink() { freed.resize(freed.size() / 2); }   // drops half of the unused objects

private:
    std::vector<std::unique_ptr<T>> freed;
};
