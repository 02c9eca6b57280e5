// Keeps downloaded files in memory; the least recently used ones are dropped first. Any thread may use it.
#pragma once

#include "engine/core/Manager.h"

#include <list>
#include <memory>
#include <mutex>
#include <string>
#include <unordered_map>

class FileMemoryCacheManager : public Manager<FileMemoryCacheManager> {
public:
    using Bytes = std::shared_ptr<const std::string>;

    static constexpr size_t maxMemoryCacheSize = 50 << 20;             // bytes of all files together
    static constexpr size_t maxSingleFileMemoryCacheSize = 5 << 20;    // files of this size or larger are not kept

    void AddDataToMemoryCache(const std::string& key, Bytes data);
    Bytes GetDataFromMemoryCache(const std::string& key);              // null if it isn't in the cache
    void ClearMemoryCache();
    size_t CurrentMemoryCacheSize() const;

private:
    struct Entry {
        std::string key;
        Bytes data;
    };
    void Remove(std::list<Entry>::iterator entry);

    mutable std::mutex lock;                                           // guards everything below
    std::list<Entry> entries;                                          // most recently used last
    std::unordered_map<std::string, std::list<Entry>::iterator> places;
    size_t size = 0;
};
