// For tests of seasons, with the tables and files that server/seasons has for them. Tests are run in the project's folder.
#pragma once

#include "engine/core/Device.h"
#include "engine/data/Files.h"
#include "game/downloads/ResourcesManager.h"
#include "game/downloads/VersionManager.h"
#include "game/save/StorageCook.h"
#include "game/scenes/SceneFsm.h"
#include "game/schedule/ActivityModel.h"
#include "game/world/ClientMgr.h"
#include "tests/game/config/ChangedTables.h"
#include "tests/game/net/ServerFixture.h"
#include "tests/game/ui/WindowFixture.h"

// Puts a season such as "activities/fund" on the server, with changes in its text. It begins at once.
inline void PublishSeason(const std::string& folder, const std::string& season,
                          const std::vector<std::pair<std::string, std::string>>& changes = {}) {
    std::string text = Files::Read("server/seasons/" + season + ".json").value();
    for (auto& [from, to] : changes) {
        size_t at = text.find(from);
        ASSERT_NE(at, text.npos) << from;
        text.replace(at, from.size(), to);
    }
    if (size_t wait = text.find("\"wait\":"); wait != text.npos) text.erase(wait, text.find(',', wait) + 1 - wait);
    std::string file = folder + "/seasons/" + season + ".json";
    Files::MakeFolders(file.substr(0, file.rfind('/')));
    Files::Replace(file, text);
}

// Loads the seasons and begins to download their missing files, as the loading screen does. No time passes, so none of them comes too late.
inline void LoadSeasons() {
    SetGlobal(&GlobalConfig::ServerActivityDataFetchCD, 0);
    bool& loaded = ClientMgr::Instance().InitFromServer;
    loaded = false;
    ActivityModel::Instance().RequestActivityInfosFromServer();
    HttpPeer<>::Await([&] { return loaded; });
    ActivityModel::Instance().TryPullActivityRes();
}

class SeasonFixture : public ServerFixture {
protected:
    static constexpr int64_t noon = 1'600'000'000'000, day = 24LL * 60 * 60 * 1000;

    SeasonFixture() { ServeContent(); }

    void SetUp() override {
        ResourcesManager::Instance();
        VersionManager& versions = VersionManager::Instance();
        versions.Run(versions.PatchVersionAfterOverLayInstall());   // downloads can be used from here on
        Await([&] { return versions.DownloadsMatchBuild(); });
        LoadTexts();
        GameConfigManager::InitConfigs();
        SetGlobal(&GlobalConfig::ServerActivityDataFetchCD, 0);
        SceneFsm::Instance().ClientInited = true;
        server.SetTime(noon);
        LogIn();
        SetTime(noon);
    }
    void Publish(const std::string& season, const std::vector<std::pair<std::string, std::string>>& changes = {}) const {
        PublishSeason(folder, season, changes);
    }
    void Load() const { LoadSeasons(); }
    static StorageCook& Save() { return PlayerSave(); }
};
