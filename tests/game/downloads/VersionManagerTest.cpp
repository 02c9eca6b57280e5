/*
 * Runs the version comparison, the installation of built-in bundles and the downloads against a
 * local test server. The usual path is to write a local Version.txt, serve a remote one, call
 * Load() and read the difference with GetUpdateFilesDict. Once a bundle has arrived,
 * RefreshRemoteToLocal takes its entry over into the local version, and it is no longer wanted. A
 * valid answer of the server is kept, so a test that serves something new calls EndProtect first
 * to have the server asked again. Files and preferences outlive Restart(), which is how a second
 * run of the game is played through.
 */
#include "game/downloads/VersionManager.h"

#include "engine/data/Assets.h"
#include "engine/data/Digests.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Template.h"
#include "game/downloads/DownloadManager.h"
#include "game/downloads/FilePathTools.h"
#include "game/downloads/ResourcesManager.h"
#include "game/world/MapDownloadMgr.h"
#include "tests/game/net/ServerFixture.h"

#include <filesystem>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// The MapRes group of a version file, reduced to what decides about updates. If whole is set,
// outdated bundles are wanted even when nobody asked for them by name.
struct Group {
    bool whole = false;
    std::vector<std::pair<std::string, std::string>> hashes;   // of its bundles
};

class VersionManagerTest : public ServerFixture {
protected:
    static VersionManager& Versions() { return VersionManager::Instance(); }

    // Without a group the version has no MapRes entry at all, which is how a group that is new on
    // the server is tested.
    static VersionInfo MakeVersion(const std::optional<Group>& group) {
        VersionInfo info{.Version = "v1_2_0", .UniqueID = "test"};
        if (!group) return info;
        VersionItemInfo item{.UpdateWholeGroup = group->whole};
        // The Md5 is made from the name, so a test can tell that an answer carries the digest of
        // the right bundle. It fits no real content, so tests that compare files must set a real
        // one.
        for (auto& [name, hash] : group->hashes) item.AssetBundles[name] = {.AssetBundleName = name, .HashString = hash, .Md5 = "md5 of " + name};
        info.Add("MapRes", item);
        return info;
    }
    void Serve(const std::string& text) const {
        Files::MakeFolders(folder + "/served/android");
        Files::Replace(folder + "/served/android/Version.1.txt", text);
    }
    static void Put(const std::string& name, const std::string& bytes) {
        std::string file = FilePathTools::GetBundleLoadPath(name);
        Files::MakeFolders(file.substr(0, file.rfind('/')));
        Files::Replace(file, bytes);
    }
    // Waits until the callback has come. The optional keeps "no answer yet" apart from "failed",
    // and no answer at all counts as a failure.
    static bool Load() {
        std::optional<bool> answer;
        Versions().LoadVersionFile([&](bool success) { answer = success; });
        Await([&] { return answer.has_value(); });
        return answer.value_or(false);
    }
    static void Play(Routine routine) {
        // The reference becomes empty when the task is over, so it serves as the sign that the
        // routine has ended.
        Ref<Task> task = Versions().Run(std::move(routine));
        Await([&] { return !task; });
    }
};

TEST_F(VersionManagerTest, MissingAndOutdatedBundlesAreDownloaded) {
    const std::string a = "ui/map1.ab", b = "ui/map2.ab";
    struct Case {
        const char* what;
        std::optional<Group> local, remote;
        std::string asked;
        std::vector<std::string> wanted;
    };
    // Each case starts with a file for a and none for b, because b is deleted at the end of every
    // round.
    Put(a, "here");
    // The columns are the local group, the remote group, the bundle asked for and the bundles
    // wanted. Digests are compared without the blanks around them but with their case, so " 1\n"
    // equals "1" while "A" differs from "a". In "a whole group" the local flag is enough: nothing
    // is asked for, a is up to date, and b is wanted because it is missing.
    for (const Case& each : std::vector<Case>{
             {"the newest one is here", Group{false, {{a, "1"}}}, Group{false, {{a, "1"}}}, a, {}},
             {"blanks around the digest", Group{false, {{a, "1"}}}, Group{false, {{a, " 1\n"}}}, a, {}},
             {"the digest differs", Group{false, {{a, "a"}}}, Group{false, {{a, "A"}}}, a, {a}},
             {"its file is gone", Group{false, {{b, "1"}}}, Group{false, {{b, "1"}}}, b, {b}},
             {"nothing was asked for", Group{false, {{a, "1"}}}, Group{false, {{a, "2"}}}, "", {}},
             {"the server doesn't have it", Group{false, {{a, "1"}}}, Group{false, {{b, "2"}}}, a, {}},
             {"a whole group", Group{true, {{a, "1"}}}, Group{false, {{a, "1"}, {b, "2"}}}, "", {b}},
             {"a new group", std::nullopt, Group{false, {{a, "1"}, {b, "2"}}}, b, {b}},
             {"a new whole group", std::nullopt, Group{true, {{a, "1"}, {b, "2"}}}, b, {a, b}},
         }) {
        SCOPED_TRACE(each.what);
        Put("Version.txt", MakeVersion(each.local).Write());
        Serve(MakeVersion(each.remote).Write());
        Versions().EndProtect();
        ASSERT_TRUE(Load());
        std::vector<std::string> wanted;
        for (auto& [name, md5] : Versions().GetUpdateFilesDict("MapRes", each.asked)) {
            wanted.push_back(name);
            EXPECT_EQ(md5, "md5 of " + name);
        }
        EXPECT_EQ(wanted, each.wanted);

        for (const std::string& name : wanted) Put(name, "new");
        // With the files in place and their entries taken over, the same question must have an
        // empty answer.
        Versions().RefreshRemoteToLocal(wanted);
        EXPECT_TRUE(Versions().GetUpdateFilesDict("MapRes", each.asked).Empty());
        // An empty Md5 means that b is unknown locally. It may be known only if it was just
        // downloaded or the local file listed it. In "the server doesn't have it" the server lists
        // b, but nothing was downloaded, so b must stay unknown. Looking at the first hash is
        // enough, since no local group here has b in second place.
        EXPECT_EQ(Versions().GetAssetBundleInfo(b).Md5.empty(), !std::ranges::count(wanted, b) && !(each.local && each.local->hashes[0].first == b));
        Files::Delete(FilePathTools::GetBundleLoadPath(b));
    }
    EXPECT_EQ(Versions().GetResDisplayVersion(), "v1.2.0");
}

TEST_F(VersionManagerTest, AnUnrecordedDownloadIsRecognised) {   // the game ended before it could note the download
    VersionInfo remote = MakeVersion(Group{true, {{"ui/map1.ab", "new"}}});
    // This must be the real digest of the file's content, because the filter compares it with what
    // is on the disk.
    remote.ResGroups["MapRes"].AssetBundles["ui/map1.ab"].Md5 = Md5Of("new");
    Put("Version.txt", MakeVersion(Group{true, {{"ui/map1.ab", "old"}}}).Write());
    Put("ui/map1.ab", "new");
    Serve(remote.Write());
    ASSERT_TRUE(Load());
    EXPECT_EQ(Versions().GetUpdateFilesDict("MapRes").Size(), 1u);
    // The local entry still says "old", so the bundle is wanted at first. The filter finds that
    // the file already has the remote digest, drops it from the list and records it, so the next
    // plain question comes back empty as well.
    EXPECT_TRUE(DownloadManager::FilterUpdateFiles(Versions().GetUpdateFilesDict("MapRes")).Empty());
    EXPECT_TRUE(Versions().GetUpdateFilesDict("MapRes").Empty());
}

TEST_F(VersionManagerTest, InvalidVersionFilesAreRefused) {
    EXPECT_EQ(Versions().GetResDisplayVersion(), "v0.0.0");
    EXPECT_FALSE(Load()) << "the server has none";
    // Besides texts that are no version file, this covers fields of the wrong kind and a version
    // with a path in it. The version is a part of each bundle's address, so "../x" would lead out
    // of its folder.
    for (const char* text : {"", "<html>Please log in to this network</html>", "[]", "{}", R"({"Version":"../x"})", R"({"Version":"v2","ResGroups":5})"}) {
        SCOPED_TRACE(text);
        Serve(text);
        EXPECT_FALSE(Load());
        EXPECT_NE(Versions().GetResDisplayVersion(), "v2") << "the file that came with the game must be used instead";
    }
    // One bad name doesn't spoil the whole file: it is logged and left out, and the load succeeds.
    // This also shows that the refused answers were not kept, or this file would not have been
    // asked for.
    Serve(MakeVersion(Group{true, {{"../../x.ab", "1"}, {"ui/map1.ab", "2"}}}).Write());
    ExpectLog(HasSubstr("../../x.ab"));
    EXPECT_TRUE(Load());
    EXPECT_TRUE(Versions().GetUpdateFilesDict("MapRes", "../../x.ab").Empty());
    Serve("");
    EXPECT_TRUE(Load()) << "the last answer is valid for a day";
}

TEST_F(VersionManagerTest, EachBuildInstallsItsBundlesOnce) {
    EXPECT_TRUE(Versions().IsFirstInstall());
    EXPECT_TRUE(Versions().IsNeedPatchVersionAfterOverLayInstall());
    Versions().StartProtect();
    EXPECT_TRUE(Load()) << "the server need not be asked";
    Play(Versions().PatchVersionAfterOverLayInstall());
    EXPECT_TRUE(FilePathTools::IsFileExists("ui/common.ab"));
    EXPECT_FALSE(FilePathTools::IsFileExists("ui/map2.ab")) << "this one must still be downloaded";
    std::string common = Files::Read(FilePathTools::GetBundleLoadPath("ui/common.ab")).value_or("");

    // The restart begins with the same disk and preferences, so this build must recognise its own
    // installation.
    Restart();
    EXPECT_FALSE(Versions().IsNeedPatchVersionAfterOverLayInstall());
    Files::Delete(FilePathTools::GetBundleLoadPath("ui/common.ab"));
    Play(Versions().CheckInInitialPacketExport());
    EXPECT_FALSE(FilePathTools::IsFileExists("ui/common.ab")) << "it was done before, so not again";

    // Done again, it leaves alone what has been downloaded since.
    auto local = VersionInfo::Read(Files::Read(FilePathTools::GetBundleLoadPath("Version.txt")).value_or("")).value();
    // The entry and the file agree on the digest, so this one counts as a later download and is
    // kept. ui/common.ab was deleted above and must be copied again.
    local.ResGroups["CommonRes"].AssetBundles["ui/kit.ab"].Md5 = Md5Of("newer");
    Put("Version.txt", local.Write());
    Put("ui/kit.ab", "newer");
    // This mark is what made the export above do nothing. Without it the next call copies again.
    Preferences::Instance().Delete("InInitialPacketExported");
    Play(Versions().CheckInInitialPacketExport());
    EXPECT_TRUE(Files::Read(FilePathTools::GetBundleLoadPath("ui/common.ab")) == common);
    EXPECT_EQ(Files::Read(FilePathTools::GetBundleLoadPath("ui/kit.ab")), "newer");

    // Another build of the game was installed before.
    local.UniqueID = "another build";
    // Three bundles for three outcomes. The music has an old digest, so its file must go.
    // ui/map2.ab keeps the digest of this build, so it stays, whatever its content. ui/kit.ab
    // comes with this build and is replaced by the built-in one.
    local.ResGroups["MapRes"].AssetBundles["audios/bgm/bgm_map2.ab"].HashString = "old";
    Put("Version.txt", local.Write());
    Put("ui/map2.ab", "the same in both");
    Put("audios/bgm/bgm_map2.ab", "old");
    Restart();
    EXPECT_FALSE(Versions().DownloadsMatchBuild());
    Play(Versions().PatchVersionAfterOverLayInstall());
    EXPECT_TRUE(Versions().DownloadsMatchBuild());
    EXPECT_EQ(Versions().GetAssetBundleInfo("ui/map2.ab").State, AssetState::ExistInDownLoad);
    EXPECT_TRUE(FilePathTools::IsFileExists("ui/map2.ab"));
    EXPECT_FALSE(FilePathTools::IsFileExists("audios/bgm/bgm_map2.ab"));
    EXPECT_NE(Files::Read(FilePathTools::GetBundleLoadPath("ui/kit.ab")), "newer");
}

// If the disk has no room to copy what came with the game, the remaining space belongs to the player's save.
TEST_F(VersionManagerTest, WithoutRoomForAllNothingIsCopied) {
    AllowLog(HasSubstr("No space left"));
    // The watcher answers with an error number, or 0 to let the change happen. Only writing
    // ui/map1.ab fails, so a missing ui/common.ab shows that one failure keeps all the others from
    // being installed too.
    auto fits = [](std::string_view change, const std::string& path) {
        return change == "write" && path.find("ui/map1.ab") != path.npos ? ENOSPC : 0;
    };
    Files::SetWatcher(fits);
    Play(Versions().PatchVersionAfterOverLayInstall());
    Files::SetWatcher({});
    EXPECT_FALSE(FilePathTools::IsFileExists("ui/common.ab"));
    ResourcesManager::Instance();
    EXPECT_TRUE(Assets::Instance().Find("UI/Common/Notice", AssetKind::Template)) << "it must be read from where it was installed";
    // The failed attempt must not leave the mark of a finished export, or this call would do
    // nothing.
    Play(Versions().CheckInInitialPacketExport());
    EXPECT_TRUE(FilePathTools::IsFileExists("ui/common.ab")) << "there is room again";
}

// The game is killed during the download, and the server drops every third connection.
TEST_F(VersionManagerTest, AKilledDownloadContinuesAfterARestart) {
    const std::string music = "audios/bgm/bgm_map2.ab", musicRoute = "GET /android/" + VersionInfo::Read(
        Assets::Instance().FindBuiltIn("versionfile/Version", AssetKind::Text)->First())->Version + "/" + music;
    ServeContent();
    int wanted = 0;
    std::vector<DownloadResult> results;
    auto download = [&] {
        ResourcesManager::Instance();
        results.clear();
        wanted = 0;
        Versions().EndProtect();
        // The version file can meet a dropped connection too, hence more than one try.
        for (int tries = 0; tries < 3 && !Load(); ++tries) {}
        for (const char* name : {"spriteatlas/uigamepictureatlas.ab", "ui/map2.ab", "audios/bgm/bgm_map2.ab",
                                 "spriteatlas/map2gameatlas.ab", "spriteatlas/map2atlas.ab"}) {
            for (auto& [bundle, md5] : Versions().GetUpdateFilesDict("MapRes", name)) {
                ++wanted;
                DownloadManager::Instance().DownloadInSeconds(bundle, md5, [&](const DownloadInfo& info) {
                    results.push_back(info.result);
                    // Each success is recorded at once, so a kill costs only the bundles that were
                    // not finished.
                    if (info.result == DownloadResult::Success) Versions().RefreshRemoteToLocal({info.fileName});
                });
            }
        }
    };
    Play(Versions().PatchVersionAfterOverLayInstall());
    // The first request for the music breaks off after 100,000 bytes, and the next one is held
    // without an end. So the music is still incomplete when the game is killed.
    server.Fail(musicRoute, {.cut = 100'000});
    server.Fail(musicRoute, {.held = true});
    download();
    // Five names are asked for, but the first atlas is already up to date after the installation.
    EXPECT_EQ(wanted, 4);
    EXPECT_FALSE(Templates::Instance().Has("UI/Map2/map2"));
    std::string partial = FilePathTools::GetBundleLoadPath(music + ".temp");
    // Waits for the exact moment to kill: the other three have arrived, and the music has its
    // first 100,000 bytes in the .temp file.
    Await([&] { return results.size() == 3 && Files::Size(partial) == 100'000; });

    // The restarted game gets a copy of DownLoad as it is now, in a folder of its own. The old
    // path is kept to be handed back at the end.
    std::string first = std::exchange(folder, folder + "-killed");   // what the disk has now
    std::filesystem::create_directories(folder);
    std::filesystem::copy(first + "/DownLoad", folder + "/DownLoad", std::filesystem::copy_options::recursive);
    server.ClearFaults();
    Restart();
    // Throws away the requests from before the restart, so that the check below sees only the
    // later ones.
    server.TakeRequests();
    server.Fail("", {.lost = true, .times = Fault::Always, .every = 3});
    download();
    // Three bundles were recorded before the kill, so the music alone is left.
    EXPECT_EQ(wanted, 1);
    Await([&] { return results.size() == 1; });
    EXPECT_THAT(results, ElementsAre(DownloadResult::Success));
    // Every new request for the music must go on at byte 100,000. One without a range, which would
    // start from the beginning, fails here as well.
    for (const ServerRequest& request : server.TakeRequests())
        EXPECT_TRUE(request.route != musicRoute || request.headers.at("range").starts_with("bytes=100000-"));

    // Everything from such a server: one file at a time, or it could drop the same one four times in a row.
    DownloadManager::Instance().SetMaxDownloadsCount(1);
    // Deleting the files is enough to make them wanted again, although the local version still
    // lists them.
    for (const char* name : {"ui/map2.ab", "audios/bgm/bgm_map2.ab", "spriteatlas/map2gameatlas.ab", "spriteatlas/map2atlas.ab"})
        Files::Delete(FilePathTools::GetBundleLoadPath(name));
    download();
    Await([&] { return results.size() == 4; });
    EXPECT_EQ(std::ranges::count(results, DownloadResult::Success), 4);
    EXPECT_TRUE(Templates::Instance().Has("UI/Map2/map2"));
    EXPECT_TRUE(Assets::Instance().Find("Audios/BGM/bgm_map2/cook", AssetKind::Audio));
    // The engine has to end before its folder is removed. Then the fixture gets its first folder
    // back.
    engine.reset();
    std::filesystem::remove_all(std::exchange(folder, first));
}

// Whatever the server did before, the next attempt uses what it has by then. The version file may even have been published incompletely,
// with digests that are missing or fit no file.
TEST_F(VersionManagerTest, DownloadsSucceedOnceTheServerWorksAgain) {
    ServeContent();
    Play(Versions().PatchVersionAfterOverLayInstall());
    const std::string route = "GET /android/" + VersionManager::RemoteVersionFileName();
    VersionInfo sound = VersionInfo::Read(Assets::Instance().FindBuiltIn("versionfile/Version", AssetKind::Text)->First()).value();
    // The bundles of map 2, with the kitchen in front of them.
    MapDownloadMgr::Bundles wanted = MapDownloadMgr::MapBundles(2);
    wanted.insert(wanted.begin(), MapDownloadMgr::KitchenBundle());
    auto download = [&] {
        std::optional<bool> here;
        MapDownloadMgr::Instance().Download("2", wanted, {}, [&](bool success) { here = success; });
        Await([&] { return here.has_value(); });
        return here.value_or(false);
    };
    // Downloads once with the fault in place and once without it. EndProtect comes only before the
    // first attempt, so if that one got a spoilt version file, the second must ask for a new one
    // by itself. With mayComeAtOnce the first attempt may succeed too, since a server that ignores
    // ranges, for example, can still deliver a whole file.
    auto comesLater = [&](const std::string& request, Fault fault, bool mayComeAtOnce) {
        fault.times = Fault::Always;
        server.Fail(request, fault);
        Versions().EndProtect();
        EXPECT_TRUE(!download() || mayComeAtOnce);
        server.ClearFaults();
        EXPECT_TRUE(download());
        // Removes the map again so that the next fault meets a real download. The kitchen bundle
        // stays.
        for (const MapDownloadMgr::Bundle& bundle : MapDownloadMgr::MapBundles(2))
            Files::Delete(FilePathTools::GetBundleLoadPath(bundle.name));
    };
    // A complete, well-formed answer with the wrong content. The length fits the text, so nothing
    // but the content can give it away.
    auto page = [](const std::string& text) { return fmt::format("HTTP/1.1 200 OK\r\nContent-Length: {}\r\n\r\n{}", text.size(), text); };
    for (const char* digest : {"", "0123456789abcdef0123456789abcdef"}) {
        SCOPED_TRACE(digest);
        // Works on a copy, since the correct version is still needed below. An empty digest stands
        // for a missing one, the other has the right form but fits no file.
        VersionInfo spoilt = sound;
        for (auto& [group, item] : spoilt.ResGroups)
            for (auto& [name, bundle] : item.AssetBundles) bundle.Md5 = bundle.HashString = digest;
        comesLater(route, {.instead = page(spoilt.Write())}, false);
    }
    const std::string music = "/android/" + sound.Version + "/audios/bgm/bgm_map2.ab";
    const std::pair<const char*, Fault> faults[] = {
        {"missing", {.status = 404}}, {"broken", {.status = 500}}, {"silent", {.lost = true}}, {"cut", {.cut = 0}}, {"spoilt", {.spoil = 3}},
        {"ranges are ignored", {.whole = true}}, {"a page to log in", {.instead = page("<html>Welcome!</html>")}}, {"nothing", {.instead = page("")}},
    };
    // Every fault hits each kind of request once: the version file, the HEAD and the GET of the
    // music. That makes 24 rounds.
    for (const std::string& request : {route, "HEAD " + music, "GET " + music}) {
        for (auto& [what, fault] : faults) {
            SCOPED_TRACE(request + ": " + what);
            comesLater(request, fault, true);
        }
    }
}

TEST_F(VersionManagerTest, ANewerProgramIsSuggestedOrForced) {
    struct Case {
        const char* json;
        AppUpdateResult result;
    };
    Device::Instance().versionCode = 120;
    // With version code 120, 121 is newer and 120 is not. Numbers may come as text, and force may
    // be an object or a text that contains one. Force counts only for a newer version, and what
    // can't be read means that the program is the newest.
    for (const Case& each : std::vector<Case>{
             {R"({"google":121})", AppUpdateResult::Suggested},
             {R"({"google":"121","force":{"google":true}})", AppUpdateResult::Force},
             {R"({"google":121,"force":"{\"google\":\"True\"}"})", AppUpdateResult::Force},
             {R"({"google":120,"force":{"google":true}})", AppUpdateResult::Newest},
             {R"({"google":"soon","force":5})", AppUpdateResult::Newest},
             {"", AppUpdateResult::Newest},
         }) {
        SCOPED_TRACE(each.json);
        server.SetConfig("minSupportAppVer", each.json);
        Preferences::Instance().SetFloat("CheckAppVersionWaitTime", 5);
        Versions().EndProtect();
        std::vector<AppUpdateResult> results;
        auto add = [&](AppUpdateResult result) { results.push_back(result); };
        Versions().CheckAppVersion(add);
        EXPECT_TRUE(results.empty());
        Await([&] { return !results.empty(); });
        // The second call must answer at once from what the first one learned, as no frame runs
        // before the check.
        Versions().CheckAppVersion(add);
        EXPECT_THAT(results, ElementsAre(each.result, each.result)) << "the server must be asked only once a day";
    }
    // The game must not wait for a silent server.
    server.Fail("", {.held = true, .times = Fault::Always});
    // Drops the kept answer, so that the silent server is really asked. Without a reply the
    // program counts as the newest.
    Versions().EndProtect();
    std::vector<AppUpdateResult> results;
    Versions().CheckAppVersion([&](AppUpdateResult result) { results.push_back(result); });
    Frames(2);
    EXPECT_THAT(results, ElementsAre(AppUpdateResult::Newest));
}

}  // namespace
