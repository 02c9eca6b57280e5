// Hands objects from one thread to another by name: Get and Pop wait until the object has been added. Not for the main thread,
// which must not wait.
#pragma once

#include <condition_variable>
#include <mutex>
#include <string>
#include <unordered_map>

template <class T>
class SyncObjectDict {
public:
    void Add(const std::string& key, T object) {   // replaces an earlier one
        std::lock_guard guard(dictLock);
        dict.insert_or_assign(key, std::move(object));
        added.notify_all();
    }
    T Get(const std::string& key) {
        std::unique_lock guard(dictLock);
        return Await(key, guard)->second;
    }
    T Pop(const std::string& key) {
        std::unique_lock guard(dictLock);
        return std::move(dict.extract(Await(key, guard)).mapped());
    }
    bool Exist(const std::string& key) {
        std::lock_guard guard(dictLock);
        return dict.contains(key);
    }
    void Clear() {
        std::lock_guard guard(dictLock);
        dict.clear();
    }

private:
    auto Await(const std::string& key, std::unique_lock<std::mutex>& guard) {
        added.wait(guard, [&] { return dict.contains(key); });
        return dict.find(key);
    }

    std::mutex dictLock;
    std::condition_variable added;
    std::unordered_map<std::string, T> dict;
};
