// Keeps the files that were fetched last in memory, for any thread. What was not asked for the longest goes first.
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
    static constexpr size_t maxSingleFileMemoryCacheSize = 5 << 20;    // a file of this size is not kept

    void AddDataToMemoryCache(const std::string& key, Bytes data);
    Bytes GetDataFromMemoryCache(const std::string& key);              // none when it is not there
    void ClearMemoryCache();
    size_t CurrentMemoryCacheSize() const;

private:
    struct Entry {
        std::string key;
        Bytes data;
    };
    void Remove(std::list<Entry>::iterator entry);

    mutable std::mutex lock;                                           // of all below
    std::list<Entry> entries;                                          // the last one was used last
    std::unordered_map<std::string, std::list<Entry>::iterator> places;
    size_t size = 0;
};
