#include "game/core/FileMemoryCacheManager.h"

void FileMemoryCacheManager::AddDataToMemoryCache(const std::string& key, Bytes data) {
    if (!data || key.empty() || data->size() >= maxSingleFileMemoryCacheSize) return;
    std::lock_guard guard(lock);
    if (auto known = places.find(key); known != places.end()) Remove(known->second);
    while (size + data->size() > maxMemoryCacheSize) Remove(entries.begin());
    size += data->size();
    places[key] = entries.insert(entries.end(), {key, std::move(data)});
}

FileMemoryCacheManager::Bytes FileMemoryCacheManager::GetDataFromMemoryCache(const std::string& key) {
    std::lock_guard guard(lock);
    auto known = places.find(key);
    if (known == places.end()) return nullptr;
    entries.splice(entries.end(), entries, known->second);
    return known->second->data;
}

void FileMemoryCacheManager::ClearMemoryCache() {
    std::lock_guard guard(lock);
    entries.clear();
    places.clear();
    size = 0;
}

size_t FileMemoryCacheManager::CurrentMemoryCacheSize() const {
    std::lock_guard guard(lock);
    return size;
}

void FileMemoryCacheManager::Remove(std::list<Entry>::iterator entry) {
    size -= entry->data->size();
    places.erase(entry->key);
    entries.erase(entry);
}
