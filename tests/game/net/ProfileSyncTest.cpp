/*
 * Checks that synchronising the save between a device and the server never silently drops
 * progress. Each test plays levels, uploads and fetches, while the server is told to fail, to lose
 * or hold back its answers, or to store another device's save. ProfileSync must then recognise its
 * own earlier uploads, take over a save, or raise ProfileConflictEvent, after which
 * ResolveProfileConflict carries out the player's choice. The level here and the level on the
 * server show which save won. A device is a folder of its own, so restarting with the same name
 * continues its game.
 */
#include "game/net/ProfileSync.h"

#include "engine/data/Digests.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/data/Worker.h"
#include "game/core/ConfigurationController.h"
#include "game/core/EventManager.h"
#include "game/net/APIManager.h"
#include "game/net/AccountManager.h"
#include "game/net/SDKEvents.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "proto/account.pb.h"
#include "server/GameServer.h"
#include "tests/Fixture.h"

namespace {

namespace Protocol = Tessaly::Network::API::Protocol;

// A player with two devices, and a running game server. Each device is a separate run with its own data.
class ProfileSyncTest : public Fixture {
protected:
    void SetUp() override {
        ConfigurationController::Instance().UseServer(server.Address(), "test");
    }

    static StorageCook& Cook() { return PlayerSave(); }
    static StorageManager& Save() { return StorageManager::Instance(); }
    static ProfileSync& Sync() { return ProfileSync::Instance(); }

    // No time passes while the server is asked.
    void Wait(const std::function<bool()>& done) {
        while (!done()) Frames(1, 0);
    }

    // Starts the game on a device, and logs in to `account`.
    void Start(const std::string& device, const std::string& account = "anna") {
        // Ends the subscription before Restart replaces the run it was made in; a new one follows
        // for the new run.
        conflicts = {};
        // The same name within one case opens the same data again: "phone" in the third case is
        // the folder phone3 each time.
        Restart(fmt::format("{}/{}{}", folder, device, deviceSet));
        ConfigurationController::Instance().UseServer(server.Address(), "test");
        conflicts = EventManager::Instance().Listen<ProfileConflictEvent>([this](const ProfileConflictEvent& event) {
            // Marks the conflict as shown, so that it is not raised again; the save it offers is
            // kept for Choose.
            event.Handled = true;
            offered = event.ServerProfile;
        });
        LogIn(account);
    }
    void LogIn(const std::string& account) {
        Protocol::CLogin login;
        login.set_device_id(account);
        // The server checks the SHA-1 of the device id followed by its secret, so "test" has to
        // match the secret given to GameServer below.
        login.set_checksum(Sha1Of(account + "test"));
        bool answered = false;
        APIManager::Instance().Send(
            Sync(), login,
            [&](const Protocol::SLogin& reply) {
                answered = true;
                AccountManager::Instance().token = reply.token();
                AccountManager::Instance().loginStatus = LoginStatus::LOGIN;
                StorageManager::Instance().GetStorage<StorageCommon>().PlayerId = reply.player_id();
            },
            [&](ErrorCode, const std::string& text, const Protocol::SLogin*) {
                // Set on failure too, or the wait below would never end.
                answered = true;
                ADD_FAILURE() << text;
            });
        Wait([&] { return answered; });
    }
    // "yes", "no", or "choice" when the player has to choose.
    std::string Fetch() {
        // Shared with the callback, because after "choice" this function returns while the
        // callback is still waiting for the player's decision.
        auto answer = std::make_shared<std::string>();
        offered.reset();
        Sync().GetOrCreateProfile(Sync(), [answer](bool inStep) { *answer = inStep ? "yes" : "no"; });
        Wait([&] { return !answer->empty() || offered; });
        return answer->empty() ? "choice" : *answer;
    }
    void Upload() {
        StorageManager::Instance().SyncForceRemote = true;
        // The upload starts in a frame, so without this one Busy could still be false and the wait
        // would end too early.
        Frames(1, 0);
        Wait([&] { return !Sync().Busy(); });
    }
    // The player's answer to "choice".
    bool Choose(bool useServer) { return offered && Sync().ResolveProfileConflict(*offered, useServer); }
    void Play(int level) { Cook().MaxLevel = level; }

    // The level here and on the server.
    std::string Levels() const {
        // Reads player 1, who is anna, whoever is logged in. A save that is missing or cannot be
        // parsed counts as level 0.
        auto stored = server.FindProfile(1);
        auto json = JsonDocument::Parse(stored ? stored->json : "{}");
        return fmt::format("{} {}", Cook().MaxLevel, json ? (*json)["StorageCook"]["maxLevel"].Int() : 0);
    }

    GameServer server{{.secret = "test"}};
    int deviceSet = 0;                  // each number means new devices
    std::optional<::Profile> offered;   // the server's save in the last conflict
    Subscription conflicts;
};

TEST_F(ProfileSyncTest, NoSaveIsLost) {
    struct Case {
        const char* what;
        std::function<std::string()> play;   // returns what was answered
        const char* expected;                // the answer, then the levels here and on the server
    };
    // Each case begins with level 5 on the phone and on the server.
    for (auto& [what, play, expected] : std::vector<Case>{
             {"nothing new", [&] { return Fetch(); }, "yes 5 5"},
             {"progress is uploaded", [&] { Play(6); Upload(); return Fetch(); }, "yes 6 6"},
             {"a broken name", [&] { Cook().RoleData.RoleName = "A\xF0\x9F"; Play(6); Upload(); return Fetch(); }, "yes 6 6"},
             {"an answer was lost", [&] {
                  // The server stores level 6, but the phone never learns of it. After the
                  // restart, Fetch must see that this save is the phone's own earlier one and
                  // answer "yes", so that level 7 can follow.
                  server.Fail("PUT /api/profile", {.lost = true});
                  Play(6); Upload(); Play(7);
                  Start("phone");
                  std::string answer = Fetch();
                  Upload();
                  return answer;
              }, "yes 7 7"},
             {"the game ended before its upload", [&] {
                  Play(6);
                  Start("phone");
                  // Upload is not called: the new run has to notice by itself that level 6 was
                  // never sent.
                  Frames();
                  Wait([] { return !Sync().Busy(); });
                  return std::string("then");
              }, "then 6 6"},
             {"the game is closed", [&] {
                  Play(6); Sync().UploadLast();
                  Wait([] { return !Sync().Busy(); });   // on a very busy machine
                  return std::string("then");
              }, "then 6 6"},
             {"it is closed, and the server says nothing", [&] {
                  // The server stores level 6 but keeps its answer back until ClearFaults. The
                  // phone is at 7 by then and must still recognise the 6 as its own.
                  server.Fail("PUT /api/profile", {.held = true});
                  Play(6); Sync().UploadLast(); Play(7);
                  server.ClearFaults();
                  Start("phone");
                  return Fetch();
              }, "yes 7 6"},
             {"several answers were lost", [&] {
                  server.Fail("PUT /api/profile", {.status = 500});
                  Play(6); Upload();
                  server.Fail("PUT /api/profile", {.lost = true});
                  // Level 6 was refused, while 7 was stored without the phone hearing of it. The
                  // upload of 8 therefore meets a version it did not expect, yet the 7 must be
                  // recognised and no choice be asked for.
                  Play(7); Upload(); Play(8); Upload();
                  return Fetch();
              }, "yes 8 7"},
             {"an upload, an answer and the save's version were lost", [&] {
                  server.Fail("PUT /api/profile", {.status = 500});
                  Play(6); Upload();
                  server.Fail("PUT /api/profile", {.lost = true});
                  // No frame runs between these, so only level 9 is ever uploaded.
                  for (int level : {7, 8, 9}) Play(level);
                  Upload(); Play(10);
                  Save().SaveToLocal();
                  // Level 10 is written first and then only the version is made unreadable, so the
                  // phone has to recognise the server's level 9 without it.
                  Preferences::Instance().SetText("StorageVersion", "?");
                  Start("phone");
                  std::string answer = Fetch();
                  Upload();
                  return answer;
              }, "yes 10 10"},
             {"the first upload's answer was lost", [&] {
                  ExpectLog(testing::HasSubstr("The profile was not created"));
                  server.Fail("POST /api/profile", {.lost = true});
                  Start("phone", "carl");
                  // Carl's own save is at level 6; the 5 expected on the server is still anna's,
                  // which his uploads must not touch.
                  Fetch(); Play(6); Upload();
                  return Fetch();
              }, "yes 6 5"},
             {"another new device was faster", [&] {
                  ExpectLog(testing::HasSubstr("ProfileExistsError"));
                  // The tablet does not get to see the save with level 5. Its own level 7 must not
                  // overwrite that save: the answer is "no", and the upload ends in a conflict.
                  server.Fail("GET /api/profile", {.error = 49});
                  Start("tablet"); Play(7);
                  std::string answer = Fetch();
                  Upload();
                  return answer + (Sync().InConflict() ? " choice" : "");
              }, "no choice 7 5"},
             {"a spoilt answer", [&] {
                  server.Fail("PUT /api/profile", {.spoil = 3});   // its version
                  for (int level : {6, 7}) Play(level);
                  Upload();
                  EXPECT_EQ(Sync().RemoteVersionACK(), server.FindProfile(1)->version) << "the server must be asked for the right version";
                  Play(8);
                  // Flipping the lowest bit gives a neighbouring version that is certain to
                  // differ, 12 for 13 or 13 for 12. The other device's level 9 must then lead to a
                  // choice, not be overwritten by 8.
                  server.SetProfile(1, {server.FindProfile(1)->version ^ 1, false, R"({"StorageCommon":{},"StorageCook":{"maxLevel":9}})"});
                  Upload();
                  return std::string(Sync().InConflict() ? "choice" : "lost");
              }, "choice 8 9"},
             {"another device has the same game", [&] {
                  Play(6);
                  std::string game = (*JsonDocument::Parse(Save().ToJson()))["StorageCook"].Write();
                  // Version 99 is new to the phone and StorageCommon differs, but an equal
                  // StorageCook is enough for "yes". The doubled braces are fmt's way to write
                  // single ones.
                  server.SetProfile(1, {99, false, fmt::format(R"({{"StorageCommon":{{}},"StorageCook":{}}})", game)});
                  return Fetch();
              }, "yes 6 6"},
             {"a new device takes the server's save", [&] {
                  Start("tablet");
                  std::string answer = Fetch();
                  Choose(true);
                  return answer;
              }, "choice 5 5"},
             {"both devices went on, the local one wins", [&] {
                  Start("tablet"); Fetch(); Choose(true);
                  Play(9); Upload();
                  Start("phone"); Play(6); Upload();
                  // Noted before the choice: the phone at 6, the tablet's upload at 9.
                  std::string before = Levels() + ", ";
                  Choose(false);
                  EXPECT_TRUE(Sync().HasUnsentProgress()) << "the server does not have the chosen save yet";
                  Upload();
                  return before + Fetch();
              }, "6 9, yes 6 6"},
             {"another save with the same version", [&] {
                  server.Fail("PUT /api/profile", {.status = 500});
                  Play(6); Upload();
                  // The server takes the version of the upload that failed, but with other
                  // contents. An equal version alone must not make the phone believe that its
                  // level 6 has arrived.
                  server.SetProfile(1, {Sync().RemoteVersionSYN(), false, R"({"StorageCommon":{},"StorageCook":{"maxLevel":9}})"});
                  return Fetch();
              }, "choice 6 9"},
             {"a refusal without a save", [&] {
                  // An empty text cannot be parsed, so the server's level reads as 0. Without a
                  // save to offer there is no choice, only "no", and the phone keeps its level 6.
                  server.SetProfile(1, {99, false, ""});
                  std::string answer = Fetch();
                  Play(6); Upload();
                  return answer;
              }, "no 6 0"},
             {"a server's save that is damaged", [&] {
                  ExpectLog(testing::HasSubstr("Another save cannot replace this one"));
                  server.SetProfile(1, {99, false, R"({"StorageCommon":{},"StorageCook":{"maxLevel":9,"coin":[]}})"});
                  std::string answer = Fetch();
                  // An array cannot be read as coins, so the replacement is refused as a whole:
                  // level 5 stays and the conflict remains open.
                  EXPECT_FALSE(Choose(true));
                  EXPECT_TRUE(Sync().InConflict());
                  return answer;
              }, "choice 5 9"},
             {"a server that counts higher", [&] {
                  server.SetProfile(1, {99, false, server.FindProfile(1)->json});
                  std::string answer = Fetch();
                  // Fetch has taken over version 99 and the contents are equal, so this upload has
                  // nothing to send. The change to level 6 is then accepted, since it builds on
                  // 99.
                  Upload();
                  EXPECT_EQ(server.FindProfile(1)->version, 99u) << "nothing has changed, so nothing may be uploaded";
                  Play(6); Upload();
                  return answer;
              }, "yes 6 6"},
             {"a reset player", [&] {
                  Save().RunOnce([] {});
                  server.SetProfile(1, {99, false, "{}"});
                  std::string answer = Fetch();
                  Choose(true);
                  // RunOnce runs its action again only if the save has forgotten the first time.
                  // Taking the empty save must wipe that memory, hence " goods" in the answer.
                  return answer + (Save().RunOnce([] {}) ? " goods" : "");
              }, "choice goods 0 0"},
             {"only one of its records", [&] {
                  Save().RunOnce([] {});
                  // With null for StorageCommon, only the other record is replaced. The memory of
                  // RunOnce stays, so no " goods" appears although level 9 is taken.
                  server.SetProfile(1, {99, false, R"({"StorageCommon":null,"StorageCook":{"maxLevel":9}})"});
                  std::string answer = Fetch();
                  Choose(true);
                  return answer + (Save().RunOnce([] {}) ? " goods" : "");
              }, "choice 9 9"},
             {"a forced save", [&] {
                  // The second value marks the save as forced: it replaces the local one without
                  // asking the player.
                  server.SetProfile(1, {99, true, R"({"StorageCommon":{},"StorageCook":{"maxLevel":9}})"});
                  return Fetch();
              }, "yes 9 9"},
             {"the local save is damaged", [&] {
                  Play(6); Upload();
                  ExpectLog(testing::HasSubstr("The save is damaged"));
                  Preferences::Instance().SetText("StorageData", "?");
                  Start("phone");
                  // The damaged data leaves the phone with a new game. Its level 1 must not
                  // overwrite the 6 on the server, so the upload has to end in a conflict.
                  Play(1); Upload();
                  return std::string(Sync().InConflict() ? "choice" : "lost");
              }, "choice 1 6"},
             {"another player on this device", [&] {
                  Start("phone", "ben");
                  std::string answer = Fetch();
                  Play(7); Upload();
                  // Anna's save gets the very version that the phone last agreed on for ben. Back
                  // in anna's account that version must count for nothing, so level 9 leads to a
                  // choice.
                  server.SetProfile(1, {Sync().RemoteVersionACK(), false, R"({"StorageCommon":{},"StorageCook":{"maxLevel":9}})"});
                  Start("phone");
                  return answer + " " + Fetch();
              }, "yes choice 7 9"},
             {"an answer for the player before", [&] {
                  server.Fail("PUT /api/profile", {.held = true});
                  Play(6);
                  StorageManager::Instance().SyncForceRemote = true;
                  // Goes on once the server has stored level 6, while its answer is still held
                  // back.
                  Wait([&] { return Levels() == "6 6"; });
                  LogIn("dora");
                  std::string answer = Fetch();
                  uint64_t known = Sync().RemoteVersionACK();
                  server.ClearFaults();
                  // Gives the released answer time to arrive; the version known for dora must not
                  // change to the one meant for anna.
                  for (int i = 0; i < 3; ++i) Fetch();
                  return answer + (Sync().RemoteVersionACK() == known ? "" : " taken for the player's");
              }, "yes 6 6"},
         }) {
        SCOPED_TRACE(what);
        ++deviceSet;
        server.ClearFaults();
        Start("phone");
        Play(5);
        // The server gets the phone's own save, so that Fetch and Upload leave both sides equal
        // before the case begins.
        server.SetProfile(1, {0, false, StorageManager::Instance().ToJson()});
        Fetch();
        Upload();
        std::string answer = play();
        EXPECT_EQ(answer + " " + Levels(), expected);
    }
}

// Otherwise a game that ended right after the upload would not recognise its own save.
TEST_F(ProfileSyncTest, ASaveIsUploadedOnceItsDigestIsOnTheDisk) {
    auto fill = [this](bool full) {
        // Pending writes are finished first, so that each one meets the disk in the state it was
        // made for.
        Worker::Instance().Finish();
        // Any error returned here makes the file operation fail; ENOSPC on "write" acts like a
        // full disk, and 0 lets it pass.
        Files::SetWatcher([full](std::string_view change, const std::string&) { return full && change == "write" ? ENOSPC : 0; });
        if (full) ExpectLog(testing::HasSubstr("No space left"));
    };
    Start("phone");
    Fetch();
    Play(5);
    fill(true);
    Save().SyncForceRemote = true;
    Frames(60);
    EXPECT_EQ(Levels(), "5 0");
    // The upload is held back but not given up, and it starts once the digest can be written.
    EXPECT_TRUE(Sync().Busy());
    fill(false);
    Frames(60);
    Wait([] { return !Sync().Busy(); });
    EXPECT_EQ(Levels(), "5 5");

    Play(6);
    fill(true);
    Save().SyncForceRemote = true;
    // With the disk still full, 60 frames were too few above; after 360 the upload must go ahead
    // without the digest.
    Frames(6 * 60);
    Wait([] { return !Sync().Busy(); });
    EXPECT_EQ(Levels(), "6 6") << "if the disk is full, the server must still get the save";
    fill(false);
}

TEST_F(ProfileSyncTest, AConflictIsRaisedUntilAWindowShowsIt) {
    Start("phone");
    Play(5);
    Cook().VavorevDiamond.SetValue(50);
    server.SetProfile(1, {9, false, R"({"StorageCommon":{},"StorageCook":{"maxLevel":3}})"});
    conflicts = {};   // nobody listens yet
    std::string answers;
    // Two callers wait for one conflict, and both must be answered, in the order in which they
    // asked.
    for (const char* who : {"window ", "binding "})
        Sync().GetOrCreateProfile(Sync(), [&answers, who](bool inStep) { answers += who + std::to_string(inStep) + " "; });
    Wait([] { return Sync().InConflict(); });
    Frames(120);
    int raised = 0;
    std::vector<std::string> heard;
    auto& bus = EventManager::Instance();
    Subscription conflict = bus.Listen<ProfileConflictEvent>([&](const ProfileConflictEvent& event) {
        // The first event is left unhandled and has to come again. The second is handled, so
        // exactly two are raised in the 240 frames below.
        event.Handled = ++raised == 2;   // as if a film were playing the first time
        offered = event.ServerProfile;
    });
    Subscription replaced = bus.Listen<ProfileReplacedEvent>([&](const ProfileReplacedEvent& event) {
        heard.push_back(event.clear ? "replaced, no player" : "replaced");
        EXPECT_FALSE(Sync().InConflict()) << "the conflict must be over before others hear of it";
        // A handler that throws must not keep the two waiting callers from getting their answers.
        throw std::runtime_error("a bad handler");
    });
    Frames(240);
    EXPECT_EQ(raised, 2);
    EXPECT_EQ(server.FindProfile(1)->version, 9u) << "nothing may be uploaded before the player has chosen";
    EXPECT_EQ(answers, "");
    ExpectLog(testing::HasSubstr("a bad handler"));
    EXPECT_TRUE(Choose(true));
    EXPECT_EQ(answers, "window 1 binding 1 ");
    EXPECT_THAT(heard, testing::ElementsAre("replaced, no player"));
    EXPECT_EQ(Cook().VavorevDiamond.GetValue(), 0) << "the money must be that of the chosen save";
    EXPECT_EQ(StorageManager::Instance().LocalVersion, 9u);
}

// The player could not choose at once, and the other device has played on since.
TEST_F(ProfileSyncTest, TheChoiceShowsTheServersCurrentSave) {
    auto save = [](int level) { return fmt::format(R"({{"StorageCommon":{{"playerId":1}},"StorageCook":{{"maxLevel":{}}}}})", level); };
    Start("phone");
    Play(5);
    bool quiet = false;
    // Replaces the fixture's listener, which would accept every conflict at once. This one waits
    // for a calm moment and for a conflict that counts as fresh.
    conflicts = EventManager::Instance().Listen<ProfileConflictEvent>([&](const ProfileConflictEvent& event) {
        event.Handled = quiet && Sync().IsConflictFresh();
        if (event.Handled) offered = event.ServerProfile;
    });
    server.SetProfile(1, {9, false, save(3)});
    Sync().GetOrCreateProfile(Sync(), [](bool) {});
    Wait([] { return Sync().InConflict(); });
    // The conflict was raised with version 9; by the time it is shown, the server has 12, and that
    // is the save the player must see.
    server.SetProfile(1, {12, false, save(4)});
    Frames(600);
    quiet = true;
    Frames(90);
    Wait([&] { return offered.has_value(); });
    EXPECT_EQ(offered->Version, 12u);
    ASSERT_TRUE(Choose(true));
    EXPECT_EQ(Fetch(), "yes") << "the player must not be asked twice";

    server.SetProfile(1, {20, false, save(6)});
    quiet = false;
    Sync().GetOrCreateProfile(Sync(), [](bool) {});
    Wait([] { return Sync().InConflict(); });
    Frames(600);
    // Forgets the offer of version 12, so that the loop below waits for a new one.
    offered.reset();
    // Asking again now fails each time. The conflict must still come to count as fresh, or the
    // window would never open.
    server.Fail("GET /api/profile", {.status = 500, .times = Fault::Always});
    quiet = true;
    while (!offered) Frames(1);
    EXPECT_EQ(offered->Version, 20u) << "without a reply, the player chooses by what is known";
}

}  // namespace
