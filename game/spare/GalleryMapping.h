// Finds the gallery's cards, or the rewards for complete pages, by the page that they belong to.
#pragma once

#include <concepts>
#include <unordered_set>
#include <vector>

enum class GalleryType { None = -1, RESTAURANT = 1, NPC, ACHIEVEMENT, PUZZLE, ACTIVITY = 1024 };
enum class GalleryCardType { None = -1, COOKER = 1, FOOD, MENU, NPC, ACHIEVEMENT, PUZZLE, ACTIVITY = 1024 };

template <class T>
concept IFullTypeCfg = requires(const T& row) {
    { row.ID() } -> std::same_as<int>;
    { row.GalleryType() } -> std::same_as<GalleryType>;
    { row.GalleryPuzzleType() } -> std::same_as<int>;
    { row.GalleryMapRoom() } -> std::same_as<int>;
    { row.GalleryCardType() } -> std::same_as<GalleryCardType>;
};

template <class T>
class GalleryMapping {
public:
    using Rows = std::vector<const T*>;

    // Keeps pointers to the rows. Of several with the same id, the first one counts.
    void Init(const std::vector<T>& allTs) {
        static_assert(IFullTypeCfg<T>);
        for (const T& row : allTs)
            if (ids.insert(row.ID()).second) rows.push_back(&row);
    }

    // Restaurants and achievements are split by `mapRoom`; for guests and puzzles it returns all rows.
    Rows GetConfigList(GalleryType t, int mapRoom) const {
        if (HasRooms(t)) return All([=](const T& row) { return row.GalleryType() == t && row.GalleryMapRoom() == mapRoom; });
        return All([=](const T& row) { return row.GalleryType() == t && (t == GalleryType::NPC || t == GalleryType::PUZZLE); });
    }
    Rows GetConfigList(GalleryType galleryType, int mapRoom, GalleryCardType t) const {
        return All([=](const T& row) {
            return HasRooms(galleryType) && row.GalleryType() == galleryType && row.GalleryMapRoom() == mapRoom && row.GalleryCardType() == t;
        });
    }
    Rows GetPuzzleConfigList(int puzzleType) const {
        return All([=](const T& row) { return row.GalleryType() == GalleryType::PUZZLE && row.GalleryPuzzleType() == puzzleType; });
    }

private:
    static bool HasRooms(GalleryType t) { return t == GalleryType::RESTAURANT || t == GalleryType::ACHIEVEMENT; }
    template <class Test>
    Rows All(const Test& fits) const {
        Rows found;
        for (const T* row : rows)
            if (fits(*row)) found.push_back(row);
        return found;
    }

    Rows rows;
    std::unordered_set<int> ids;
};
