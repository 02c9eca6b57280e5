#include "game/core/FileMemoryCacheManager.h"

#include "tests/Fixture.h"

struct FileMemoryCacheManagerTest : Fixture {};

TEST_F(FileMemoryCacheManagerTest, DropsTheLeastRecentlyUsedFile) {
    auto& cache = FileMemoryCacheManager::Instance();
    constexpr size_t large = FileMemoryCacheManager::maxSingleFileMemoryCacheSize;
    auto bytes = [](size_t size) { return std::make_shared<std::string>(size, 'x'); };
    cache.AddDataToMemoryCache("too large", bytes(large));
    EXPECT_FALSE(cache.GetDataFromMemoryCache("too large"));

    for (char key = 'a'; key <= 'j'; ++key) cache.AddDataToMemoryCache({key}, bytes(large - 1));
    cache.AddDataToMemoryCache("c", bytes(large - 1));
    EXPECT_EQ(cache.CurrentMemoryCacheSize(), 10 * (large - 1));
    EXPECT_TRUE(cache.GetDataFromMemoryCache("a"));

    cache.AddDataToMemoryCache("new", bytes(large - 1));   // replaces only "b"
    std::string kept;
    for (char key = 'a'; key <= 'j'; ++key)
        if (cache.GetDataFromMemoryCache({key})) kept += key;
    EXPECT_EQ(kept, "acdefghij");
}
