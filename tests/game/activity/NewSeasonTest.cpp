// A new season needs no code: only a file for the server; rows, pictures and texts for its photos; and a look for its windows.
#include "engine/ui/Label.h"
#include "game/activity/collection/CollectionCardUIController.h"
#include "game/activity/collection/CollectionMainUIController.h"
#include "game/activity/collection/ThanksgivingActivityModel.h"
#include "game/activity/feast/Easter2020ActivityModel.h"
#include "game/activity/gallery/GalleryActivityModelManager.h"
#include "game/config/activity/GalleryConfigManager.h"
#include "game/downloads/FilePathTools.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "tests/game/activity/SeasonFixture.h"
#include "tools/pack/Packer.h"

namespace {

class NewSeasonTest : public SeasonFixture {
protected:
    void Write(const std::string& path, const std::string& text) const {
        std::string file = folder + "/source/" + path;
        Files::MakeFolders(file.substr(0, file.rfind('/')));
        Files::Replace(file, text);
    }
    void Copy(const std::string& path) const {
        std::filesystem::create_directories(std::filesystem::path(folder + "/source/Export/" + path).parent_path());
        std::filesystem::copy("content/Export/" + path, folder + "/source/Export/" + path, std::filesystem::copy_options::recursive);
    }
    std::string Packed() const {
        std::string out = folder + "/out/server/android/", packed;
        for (const FileEntry& entry : Files::List(out))
            if (entry.folder) packed = out + entry.name + "/";
        return packed;
    }

    // Makes the season "Moon" as content/README.md says: pictures and windows on the server, its album in the game.
    // Its windows are those of another season, with its own pictures.
    struct Model {
        std::string windows, season, album;
    };
    void MakeMoon(const std::string& type, const Model& like, const std::string& file) const {
        for (const char* path :
             {"UI/Common", "UI/Collection", "UI/ActivityEaster", "SpriteAtlas/UICommon/Frame.atlas", "SpriteAtlas/Harvest",
              "SpriteAtlas/GalleryHarvest", "SpriteAtlas/ActivityEaster", "SpriteAtlas/GalleryEaster", "Character", "Configs/GalleryActivityConfig"})
            Copy(path);
        for (const char* window : {"AchievementsGroup", "BattlePassEnd"})   // they use pieces from other folders
            Files::Delete(fmt::format("{}/source/Export/UI/Common/{}.xml", folder, window));
        Write("packet.json", R"({"version":"v2_0_0","versionCode":2,"groups":[
            {"name":"SeasonRes","seasons":true,"bundles":["ui/activity*","spriteatlas/activity*"]},{"name":"CommonRes","whole":true,"bundles":["*"]}]})");
        for (const char* window : {"CollectionMainUI", "CollectionCardUI", "FeastStartUI", "FeastWonUI"})
            Write(fmt::format("Export/UI/ActivityMoon/{}.xml", window),
                  fmt::format(R"(<use piece="{0}/{1}" name="{1}"><atlas from="{2}/Season" to="ActivityMoon/Season"/><atlas from="{2}/Frame" to="Harvest/Frame"/><atlas from="{3}" to="GalleryMoon"/></use>)",
                              like.windows, window, like.season, like.album));
        const std::string moon = R"({"size":64,"fill":"#ffe9a0","corner":32})";
        Write("Export/SpriteAtlas/ActivityMoon/Season.atlas.json",
              fmt::format(R"({{"token":{0},"token_small":{0},"fall":{0},"sky":{0},"land":{0},"egg_level":{0},"coupon":{0}}})", moon));
        Write("Export/SpriteAtlas/ActivityMoon/ActivityMoon.atlas.json", fmt::format(R"({{"egg_1":{0}}})", moon));
        Write("Export/SpriteAtlas/GalleryMoon/GalleryMoon.atlas.json", fmt::format(R"({{"card_1":{0},"card_2":{0}}})", moon));

        const std::string table = "Export/Configs/GalleryActivityConfig/galleryactivity.table.json";
        std::string rows = *Files::Read(folder + "/source/" + table);
        auto add = [&rows](const std::string& list, const std::string& row) {
            rows.insert(rows.find("[", rows.find("\"" + list + "\"")) + 1, row + ",");
        };
        add("activityconfig", fmt::format(R"({{"ActivityType":"{}","Title":"album_moon","Atlas":"GalleryMoon","PicActType":2001}})", type));
        for (int card : {901, 902})
            add("cardconfig", fmt::format(R"({{"CardId":{},"ActivityType":"{}","ImageName":"card_{}","CardName":"card_moon_1","PicActType":2001}})", card, type, card - 900));
        Write(table, rows);
        Faults faults;
        ASSERT_TRUE(Packer(folder + "/source", faults).Pack(folder + "/out")) << testing::PrintToString(faults.Lines());

        // The photos came with the game's last update; the season's other files are on the server.
        for (const char* bundle : {"configs/galleryactivityconfig.ab", "spriteatlas/gallerymoon.ab"})
            std::filesystem::copy_file(Packed() + bundle, FilePathTools::GetBundleLoadPath(bundle),
                                       std::filesystem::copy_options::overwrite_existing);
        std::filesystem::remove(folder + "/served");
        std::filesystem::create_directories(folder + "/served/android");
        std::filesystem::create_directory_symlink(Packed(), folder + "/served/android/v2");
        Files::MakeFolders(folder + "/seasons/activities");
        Files::Replace(folder + "/seasons/activities/moon.json", file);
    }
    void Open(CollectionEvent& event) {
        WorldGuideManager::Instance().StopAllGuide();
        GalleryConfigManager::Instance().InitActivityConfigs();
        GalleryActivityModelManager::Instance().Init();
        Load();
        Await([&] {
            ActivityModel::Instance().CheckActivityResState();
            event.UpdateState();
            return event.IsActivityOpened();
        });
    }
};

TEST_F(NewSeasonTest, ASeasonNeedsOnlyFiles) {
    MakeMoon("OPS_EVENT_TYPE_THANKS_GIVING", {"UI/Collection", "Harvest", "GalleryHarvest"}, R"({"type":"OPS_EVENT_TYPE_THANKS_GIVING","subType":"Moon","run":864000,
        "bundles":["ui/activitymoon","spriteatlas/activitymoon"],"config":{
        "activityconfig":[{"Id":1,"ExchangeRate":0.4,"FreeLeaf":10,"Hat":"Snow"}],
        "cardconfig":[{"CardID":901,"RedeemPrice":10,"ShowOrder":1,"ActivityConfigId":1},{"CardID":902,"RedeemPrice":20,"ShowOrder":2,"ActivityConfigId":1}],
        "stage":[{"Id":1,"NeedCard":2,"RewardType":[101],"RewardCount":[5],"RewardCard":-1,"ActivityConfigId":1}],
        "i18n":[{"Key":"album_moon","En":"Moon Night"},{"Key":"card_moon_1","En":"The Long Ladder"},{"Key":"card_moon_1_text","En":"It was just one rung short."}]}})");
    auto& event = ThanksgivingActivityModel::Instance();
    Open(event);
    EXPECT_EQ(event.AvatarSkin(), "Snow");
    ASSERT_TRUE(CollectionMainUIController::Open(event, "lobby"));
    Play(0.7f);
    Picture("season-new.png");
    ASSERT_TRUE(CollectionCardUIController::Open(event, 901));
    Play(0.5f);
    Tap("CollectionCardUI/__Panel/BuyButton");
    Play(2);
    Picture("season-new-photo.png");
    EXPECT_EQ(At("CollectionCardUI/__Panel/Photo/Card/Text").Get<Label>()->Text(), "The Long Ladder");
    EXPECT_EQ(event.MyCardsCount(), 1);
    EXPECT_EQ(GalleryActivityModelManager::Instance().FindAlbum(901)->Cards.size(), 2u);
}

// A feast needs the same files, and the number of a kitchen.
TEST_F(NewSeasonTest, AFeastAlsoNeedsAKitchen) {
    MakeMoon("OPS_EVENT_TYPE_EASTER", {"UI/ActivityEaster", "ActivityEaster", "GalleryEaster"}, R"({"type":"OPS_EVENT_TYPE_EASTER","subType":"Moon","run":864000,
        "bundles":["ui/activitymoon","spriteatlas/activitymoon"],"config":{
        "activityconfig":[{"Id":1,"ExchangeRate":0.4,"FreeToken":10,"Kitchen":98}],
        "cardconfig":[{"CardID":901,"RedeemPrice":10,"ShowOrder":1,"ActivityConfigId":1}],
        "stage":[{"Id":1,"NeedCard":1,"RewardType":[101],"RewardCount":[5],"RewardCard":-1,"ActivityConfigId":1}],
        "levelpassbonus":[{"Id":1,"UnlockActivityLevelId":5,"RewardTokenCount":3,"RewardCard":-1}],
        "i18n":[{"Key":"album_moon","En":"Moon Night"}]}})");
    auto& feast = Easter2020ActivityModel::Instance();
    Open(feast);
    EXPECT_EQ(feast.GetMaxLevelCount(), 12);
    ASSERT_TRUE(CollectionMainUIController::Open(feast, "lobby"));
    Play(0.7f);
    Tap("CollectionMainUI/__Body/Foot/PlayButton");
    Play(0.7f);
    Picture("season-new-feast.png");
    EXPECT_TRUE(CanTap("FeastStartUI/__Panel/Body/PlayButton"));
}

}  // namespace
