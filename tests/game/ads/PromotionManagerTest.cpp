#include "game/ads/PromotionManager.h"

#include "engine/ui/Label.h"
#include "game/ui/windows/UIManager.h"
#include "tests/game/activity/SeasonFixture.h"

struct PromotionManagerTest : SeasonFixture {
    // The name of the game that is shown; empty when none is.
    std::string Shown() {
        if (!PromotionManager::Instance().TryPopPromotion(false)) return {};
        Play(1);
        Pictures("promotion");
        std::string name = At("Promo/__Panel/Name").Get<Label>()->Text();
        UIManager::Instance().CloseWindow("Common/Promo");
        Frames(2);
        return name;
    }
};

TEST_F(PromotionManagerTest, OtherGamesTakeTurns) {
    Files::MakeFolders(folder + "/seasons/configs");
    std::filesystem::copy("server/seasons/pictures", folder + "/seasons/pictures");
    std::string apps;
    for (auto [name, level] : {std::pair("Mimbelow", 1001), {"Cloud Post", 1001}, {"Too Early", 3005}})
        apps += fmt::format(R"({}{{"appName":"{}","appId":"{}","iconURL":"/pictures/lighthouse.png","url":"/page","platforms":[1,2,3],"minLevel":{}}})",
                            apps.empty() ? "" : ",", name, name, level);
    Files::Replace(folder + "/seasons/configs/crossPromo.json", R"({"cooldownMinutes":60,"maxPopTimes":2,"apps":[)" + apps + "]}");
    PromotionManager& games = PromotionManager::Instance();
    games.RequestPromotionConfig();
    Await([&games] { return games.IsHavePromotionCanPop(false); });   // the picture was downloaded

    std::string order;
    for (int hour = 1; hour < 4; ++hour) {
        for (int visit = 0; visit < 3; ++visit) order += Shown() + ";";
        SetTime(noon + hour * 61 * 60'000LL);
    }
    EXPECT_EQ(order, "Mimbelow;Cloud Post;;Mimbelow;;;Cloud Post;;;") << "a game that was shown must wait an hour, and comes at most twice";
    EXPECT_EQ(Shown(), "");
}
