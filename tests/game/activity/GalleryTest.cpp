#include "engine/draw/Sprite.h"
#include "game/activity/gallery/AlbumController.h"
#include "game/activity/gallery/GalleryActivityModelManager.h"
#include "game/config/activity/GalleryConfigManager.h"
#include "game/config/activity/GalleryTables.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/UIManager.h"
#include "tests/game/activity/SeasonFixture.h"
#include "tests/game/social/SocialFixture.h"

namespace {

struct GalleryTest : SeasonFixture {
    GalleryActivityModelManager& albums = GalleryActivityModelManager::Instance();
};

// The game's own albums: a photo belongs to one of them, is owned once, and stays new until it was seen there.
TEST_F(GalleryTest, PhotosAreOwnedOnceAndNewUntilSeen) {
    GalleryConfigManager::Instance().InitActivityConfigs();
    albums.Init();
    const GalleryActivityModel* harvest = albums.FindAlbum(3);
    const GalleryActivityModel* snow = albums.FindAlbum(20001);
    ASSERT_TRUE(harvest && snow);
    EXPECT_EQ(harvest->Cards.size(), 8u);
    EXPECT_EQ(snow->Cards.size(), 8u);
    EXPECT_FALSE(albums.FindAlbum(99));

    std::vector<int> newPhotos;
    Subscription news = EventDispatcher::Listen<GalleryGetNewCardEvent>(
        [&](const GalleryGetNewCardEvent& got) { newPhotos.push_back(got.CardId); });
    for (int card : {3, 3, 99}) albums.SaveCard(card);   // the last one came with a newer game
    Frames(2);
    EXPECT_THAT(newPhotos, testing::ElementsAre(3, 99));
    auto state = [&] { return fmt::format("{} {} {}", albums.MyCardsCount(harvest), albums.NewCardsCount(harvest), albums.MyCardsCount(snow)); };
    EXPECT_EQ(state(), "1 1 0");
    EXPECT_TRUE(albums.HasAnyNewCard());
    albums.SaveHasShownNewFlag(3);
    albums.SaveHasShownNewFlag(4);
    EXPECT_EQ(state(), "1 0 0");
    EXPECT_FALSE(albums.HasAnyNewCard()) << "a photo that no album shows can't be new";
    EXPECT_FALSE(albums.IsMyCard(4));

    albums.Init();                                   // as on each loading screen
    EXPECT_EQ(albums.FindAlbum(3), harvest);
}

TEST_F(GalleryTest, AClosedAlbumLeavesNoPicturesInMemory) {
    GalleryConfigManager::Instance().InitActivityConfigs();
    albums.Init();
    AlbumController::Open(*albums.FindAlbum(3));
    Play(0.5f);
    std::weak_ptr<Page> photo;
    Atlases::Instance().Find("GalleryHarvest:card_3", [&](const SpriteRef& sprite) { photo = sprite->page; });
    EXPECT_FALSE(photo.expired());
    Tap("Album/CloseButton");
    Play(0.5f);
    EXPECT_TRUE(photo.expired());
}

// Photos that the player lacks leave an empty place in the picture, but in the winter's albums they are shown pale.
TEST_F(GalleryTest, ThePreviewShowsOwnedPhotos) {
    GalleryConfigManager::Instance().InitActivityConfigs();
    albums.Init();
    for (auto [card, shown] : {std::pair(3, 1), {20003, 8}}) {
        albums.SaveCard(card);
        albums.FindAlbum(card)->Preview();
        Play(0.5f);
        Picture(fmt::format("album-preview-{}.png", card));
        EXPECT_EQ(std::ranges::count_if(At("AlbumPreview/__Panel/Frame/Picture/Cards").Children(), &Node::Active), shown);
        UIManager::Instance().CloseAllWindows();
    }

    // Six are the whole album: two places must not look empty.
    const GalleryActivityModel& spring = *albums.FindAlbum(101);
    for (const GalleryActivityCardConfig* card : spring.Cards) albums.SaveCard(card->CardId);
    spring.Preview();
    Play(0.5f);
    Picture("album-preview-six.png");
    auto photo = [this](int place) { return At(fmt::format("AlbumPreview/__Panel/Frame/Picture/Cards/Card{}", place)).World(); };
    EXPECT_FLOAT_EQ(photo(4).x, photo(1).x) << "the second row begins below the first";
    EXPECT_FLOAT_EQ(photo(6).x, photo(3).x) << "and is as long";
}

// The player also sees the picture before it is sent.
struct AlbumSharingTest : SocialFixture {};

TEST_F(AlbumSharingTest, AnAlbumOrASinglePhotoCanBeShared) {
    GalleryConfigManager::Instance().InitActivityConfigs();
    GalleryActivityModelManager& albums = GalleryActivityModelManager::Instance();
    albums.Init();
    for (int card : {1, 3, 8}) albums.SaveCard(card);
    albums.FindAlbum(1)->Preview();
    Play(0.5f);
    Picture("album-preview.png");
    Tap("AlbumPreview/__Panel/SendButton");
    Await([this] {
        FastFrame();
        return CanTap("AwaySheet/Panel/List/Content/Choice1");
    });
    Play(0.5f);
    Picture("album-share.png");
    Tap("AwaySheet/Panel/List/Content/Choice1");
    Play(1.5f);
    EXPECT_THAT(Device::Instance().Clipboard(), testing::AllOf(testing::HasSubstr("activity_share"), testing::HasSubstr("shares%2F")));

    Play(1);
    albums.FindAlbum(1)->Share(3);                   // a single photo is shown large, with its story
    Await([this] {
        FastFrame();
        return CanTap("AwaySheet/Panel/List/Content/Choice1");
    });
    Play(0.5f);
    Pictures("album-share-one");
}

}  // namespace
