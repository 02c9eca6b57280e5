/*
 * Downloads files from a test server that can be told to fail, and checks both the answers given
 * to callers and the files left on disk. A download asks for the size with HEAD, fetches the
 * content with GET into a file ending in .temp, and compares its MD5 before the file gets its real
 * name. The tests share one made-up content and collect the answers in lists. They cover faults of
 * the server, several callers at once, aborts, dangerous names and a full disk.
 */
#include "game/downloads/DownloadManager.h"

#include "engine/data/Digests.h"
#include "engine/data/Files.h"
#include "game/downloads/FilePathTools.h"
#include "tests/game/net/ServerFixture.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class DownloadManagerTest : public ServerFixture {
protected:
    static DownloadManager& Downloads() { return DownloadManager::Instance(); }
    // A missing file reads as "none", so one comparison covers both outcomes.
    static std::string ContentOf(const std::string& name) { return Files::Read(FilePathTools::GetBundleLoadPath(name)).value_or("none"); }

    void Serve(const std::string& path, const std::string& bytes) const {
        std::string file = folder + "/served/android/" + path;
        Files::MakeFolders(file.substr(0, file.rfind('/')));
        Files::Replace(file, bytes);
    }
    // Downloads v1/ui/map2.ab, or `name`; the result is added to the list.
    void Ask(std::vector<DownloadResult>& results, const std::string& name = "ui/map2.ab") {
        // The list is kept by reference until the answer comes, so it must outlive the download.
        Downloads().DownloadInSeconds("v1", name, Md5Of(bytes), [&](const DownloadInfo& info) { results.push_back(info.result); });
    }
    static void AwaitAll(const std::vector<DownloadResult>& results, size_t count) {
        Await([&] { return results.size() >= count; });
        // Some more frames give a second, unwanted answer the chance to arrive and be counted.
        for (int i = 0; i < 5; ++i) Engine::Current().Frame(0);
        EXPECT_EQ(results.size(), count);
    }

    // The content changes along its length, so a piece written at the wrong place gives another
    // MD5.
    std::string bytes = [] {
        std::string made(300'000, '\0');
        for (size_t i = 0; i < made.size(); ++i) made[i] = static_cast<char>(i * i / 7);
        return made;
    }();
};

TEST_F(DownloadManagerTest, DownloadsCopeWithServerFaults) {
    const std::string head = "HEAD /android/v1/ui/map2.ab", get = "GET /android/v1/ui/map2.ab";
    std::string half = bytes.substr(0, 150'000);
    // One fault of the server and what must come of it. `partial` is what an earlier run left in
    // the .temp file, and an empty `range` means that no content was asked for.
    struct Case {
        const char* what;
        std::string route;
        Fault fault;
        std::string partial;
        DownloadResult result = DownloadResult::Success;
        // The end is the file's size, though its last byte is number 299999; a server sends what
        // there is.
        std::string range = "bytes=0-300000";   // of the last request
    };
    // A download goes on from the bytes it has: cut after 40'000 three times, it asks from 0,
    // 40'000, 80'000 and 120'000 and succeeds. When the fourth is cut as well, it gives up. A
    // partial file that is too long or fails the MD5 is dropped, and the download begins at 0
    // again.
    for (const Case& each : std::vector<Case>{
             {"all is well", "", {.times = 0}, ""},
             {"begun in an earlier run", "", {.times = 0}, half, DownloadResult::Success, "bytes=150000-300000"},
             {"the partial file is not from this file", "", {.times = 0}, std::string(150'000, 'x')},
             {"the partial file is too long", "", {.times = 0}, std::string(300'001, 'x')},
             {"cut", get, {.cut = 200'000}, "", DownloadResult::Success, "bytes=200000-300000"},
             {"cut three times", get, {.cut = 40'000, .times = 3}, "", DownloadResult::Success, "bytes=120000-300000"},
             {"cut four times", get, {.cut = 40'000, .times = 4}, "", DownloadResult::ServerUnreachable, "bytes=120000-300000"},
             {"cut before the first byte", get, {.cut = 0, .times = Fault::Always}, "", DownloadResult::ServerUnreachable},
             {"ranges are ignored", get, {.whole = true}, half, DownloadResult::Success, "bytes=150000-300000"},
             {"always sends the beginning",
              get,
              {.instead =
                   "HTTP/1.1 206 Partial Content\r\nContent-Length: 300000\r\nContent-Range: bytes 0-299999/300000\r\n\r\n" +
                   bytes.substr(0, 1000),
              .times = Fault::Always},
              "",
              DownloadResult::ServerUnreachable,
              "any"},
             {"damaged once", get, {.spoil = 70'000}, ""},
             {"always damaged", get, {.spoil = 70'000, .times = Fault::Always}, "", DownloadResult::Md5Error},
             {"missing", head, {.status = 404, .times = Fault::Always}, "", DownloadResult::Failed, ""},
             {"refused three times", head, {.status = 500, .times = 3}, ""},
             {"silent", "", {.lost = true, .times = Fault::Always}, "", DownloadResult::ServerUnreachable, ""},
             {"no size", head, {.instead = "HTTP/1.1 200 OK\r\n\r\n", .times = Fault::Always}, "", DownloadResult::Failed, ""},
             {"an impossible size",
              head,
              {.instead = "HTTP/1.1 200 OK\r\nContent-Length: 5000000000\r\n\r\n", .times = Fault::Always},
              "",
              DownloadResult::Failed,
              ""},
             {"longer than announced",
              get,
              {.instead = "HTTP/1.1 200 OK\r\n\r\n" + std::string(400'000, 'x'), .times = Fault::Always},
              "",
              DownloadResult::ServerUnreachable,
              "any"},
         }) {
        SCOPED_TRACE(each.what);
        Serve("v1/ui/map2.ab", bytes);
        Files::MakeFolders(FilePathTools::GetBundleLoadPath("ui"));
        if (!each.partial.empty()) Files::Replace(FilePathTools::GetBundleLoadPath("ui/map2.ab.temp"), each.partial);
        // A case with `times` 0 has no fault to set.
        if (each.fault.times) server.Fail(each.route, each.fault);
        std::vector<DownloadResult> results;
        Ask(results);
        AwaitAll(results, 1);
        EXPECT_THAT(results, ElementsAre(each.result));
        // After a failure there must be nothing under the real name, not even a part of the file.
        EXPECT_TRUE(ContentOf("ui/map2.ab") == (each.result == DownloadResult::Success ? bytes : "none"));
        std::string range;
        std::vector<ServerRequest> requests = server.TakeRequests();
        EXPECT_LE(requests.size(), 10u) << "the server must not be flooded with requests";
        // Later requests overwrite earlier ones, so the last range remains.
        for (const ServerRequest& request : requests)
            if (request.headers.contains("range")) range = request.headers.at("range");
        EXPECT_TRUE(range == each.range || each.range == "any") << range;
        server.ClearFaults();
        // Removes all that was downloaded, so the next case doesn't find this one's files.
        Files::Delete(FilePathTools::persistentDataPath_Platform());
    }
}

TEST_F(DownloadManagerTest, EachCallerIsAnsweredOnce) {
    for (int i = 0; i < 7; ++i) Serve(fmt::format("v1/{}.ab", i), bytes);
    std::vector<DownloadResult> results;
    for (int i = 0; i < 7; ++i) Ask(results, fmt::format("{}.ab", i));
    // Two files are asked for again while they are under way. Both callers get an answer from the
    // one download, so nine answers need only seven times HEAD and GET.
    Ask(results, "0.ab");
    Ask(results, "6.ab");
    AwaitAll(results, 9);
    EXPECT_EQ(std::ranges::count(results, DownloadResult::Success), 9);
    EXPECT_EQ(server.TakeRequests().size(), 14u) << "each file must be requested only once";

    // Aborts downloads while they wait, while the size is asked for and while the file is coming. Then one is requested again.
    Files::Delete(FilePathTools::persistentDataPath_Platform());
    // With two places, 0.ab is stopped while its content is coming and 1.ab while its size is
    // asked for; the other five wait.
    server.Fail("GET /android/v1/0.ab", {.held = true});
    server.Fail("HEAD /android/v1/1.ab", {.held = true});
    Downloads().SetMaxDownloadsCount(2);
    results.clear();
    for (int i = 0; i < 7; ++i) Ask(results, fmt::format("{}.ab", i));
    int arrived = 0;
    // TakeRequests empties the server's list, so the numbers are added up: HEAD and GET for 0.ab
    // and HEAD for 1.ab.
    Await([&] { return (arrived += static_cast<int>(server.TakeRequests().size())) == 3; });
    Downloads().AbortAllDownloadTask();
    EXPECT_TRUE(results.empty()) << "answered inside the call";
    std::vector<DownloadResult> again;
    // Asked for before the aborted callers have their answers. The new request must not be aborted
    // along with the old one of the same name.
    Ask(again, "0.ab");
    AwaitAll(results, 7);
    EXPECT_EQ(std::ranges::count(results, DownloadResult::ForceAbort), 7);
    // The server is released only after all seven aborts were answered, so none of them can end in
    // success.
    server.ClearFaults();
    AwaitAll(again, 1);
    EXPECT_TRUE(ContentOf("0.ab") == bytes);
}

TEST_F(DownloadManagerTest, NamesCannotLeadOutOfTheFolder) {
    std::string md5 = Md5Of(bytes);
    Serve("activities/17/ui_battlepass_7_" + md5 + ".ab", bytes);
    std::vector<DownloadResult> results;
    auto add = [&](const DownloadInfo& info) { results.push_back(info.result); };
    // In the name of an activity's file the folder and the file are joined by an underscore. The
    // number and the MD5 at the end fall away, which leaves ui/battlepass.ab.
    Downloads().DownloadInSeconds("17", "ui_battlepass_7_" + md5 + ".ab", ActivityResType::Activity, add);
    AwaitAll(results, 1);
    EXPECT_TRUE(ContentOf("ui/battlepass.ab") == bytes);

    results.clear();
    // Climbing out, an absolute path, climbing from within a folder, a backslash and no name at
    // all.
    for (const char* name : {"../../x.ab", "/tmp/x.ab", "ui/../../x.ab", "..\\x.ab", ""}) {
        ExpectLog(HasSubstr("A download was refused"));
        Downloads().DownloadInSeconds("v1", name, md5, add);
    }
    // Here the name has too few parts, turns into ../../x once its underscores are replaced,
    // belongs to a directory that climbs out, or has no MD5.
    for (auto [directory, name] : {std::pair("17", "x_" + md5 + ".ab"),
                                   {"17", ".._.._x_7_" + md5 + ".ab"},
                                   {"../17", "a_b_7_" + md5 + ".ab"},
                                   {"17", "a"}}) {
        ExpectLog(HasSubstr("A download was refused"));
        Downloads().DownloadInSeconds(directory, name, ActivityResType::Bundle, add);
    }
    // Refused downloads are answered as well, five from the first loop and four from the second.
    AwaitAll(results, 9);
    EXPECT_EQ(std::ranges::count(results, DownloadResult::Failed), 9);
    // These two are the HEAD and GET of the good download above.
    EXPECT_TRUE(server.TakeRequests().size() == 2) << "none of these may reach the server";
}

TEST_F(DownloadManagerTest, AFullDiskEndsTheDownload) {
    Serve("v1/ui/map2.ab", bytes);
    const std::string begun = FilePathTools::GetBundleLoadPath("ui/map2.ab.temp");
    Files::MakeFolders(FilePathTools::GetBundleLoadPath("ui"));
    Files::Replace(begun, bytes.substr(0, 150'000));
    // Only writing the .temp file fails; other changes go through.
    Files::SetWatcher([](std::string_view change, const std::string& path) { return change == "write" && path.ends_with(".temp") ? ENOSPC : 0; });
    ExpectLog(HasSubstr("map2.ab.temp"));
    std::vector<DownloadResult> results;
    Ask(results);
    AwaitAll(results, 1);
    EXPECT_THAT(results, ElementsAre(DownloadResult::Failed));
    // The half from the earlier run is deleted too, though it could have been continued.
    EXPECT_FALSE(Files::Exists(begun)) << "the player's save needs the room";
}

}  // namespace
