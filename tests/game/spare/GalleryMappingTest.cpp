#include "game/spare/GalleryMapping.h"

#include <gmock/gmock.h>

namespace {

struct Card {
    int id, type, puzzle, room, kind;
    int ID() const { return id; }
    ::GalleryType GalleryType() const { return static_cast<::GalleryType>(type); }
    int GalleryPuzzleType() const { return puzzle; }
    int GalleryMapRoom() const { return room; }
    ::GalleryCardType GalleryCardType() const { return static_cast<::GalleryCardType>(kind); }
};

TEST(GalleryMappingTest, FindsTheCardsOfAPage) {
    using enum GalleryType;
    const std::vector<Card> cards = {{1, 1, 0, 7, 2}, {2, 1, 0, 7, 1}, {3, 1, 0, 8, 2}, {4, 2, 0, 7, 4}, {5, 4, 30, 0, 6}, {1, 4, 30, 0, 6}};
    GalleryMapping<Card> gallery;
    gallery.Init(cards);
    auto ids = [](const GalleryMapping<Card>::Rows& rows) {
        std::vector<int> found;
        for (const Card* card : rows) found.push_back(card->id);
        return found;
    };
    using testing::ElementsAre, testing::IsEmpty;
    EXPECT_THAT(ids(gallery.GetConfigList(RESTAURANT, 7)), ElementsAre(1, 2));
    EXPECT_THAT(ids(gallery.GetConfigList(RESTAURANT, 7, GalleryCardType::FOOD)), ElementsAre(1));
    EXPECT_THAT(ids(gallery.GetConfigList(NPC, 99)), ElementsAre(4)) << "guests have no rooms";
    EXPECT_THAT(ids(gallery.GetConfigList(NPC, 7, GalleryCardType::NPC)), IsEmpty());
    EXPECT_THAT(ids(gallery.GetPuzzleConfigList(30)), ElementsAre(5)) << "of two cards with the same id the first one counts";
    EXPECT_THAT(ids(gallery.GetConfigList(ACHIEVEMENT, 7)), IsEmpty());
}

}  // namespace
