/*
 * Encrypts in one run of the game and decrypts in another, so the key has to survive in its file.
 * The tests follow that file through its life: made on first use, readable by its owner alone,
 * replaced when it is gone or damaged. Saving through Utils depends on it, so a save is refused as
 * long as the key can't be written.
 */
#include "game/core/RijndaelManager.h"

#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "game/core/SecretUtils.h"
#include "tests/Fixture.h"

#include <sys/stat.h>

namespace {

class RijndaelManagerTest : public Fixture {
protected:
    // Restarts the game and returns the result of `run`.
    template <class Run>
    auto InOneRun(Run run) {
        // The restart comes first, so a run can't use a key that an earlier one still had in
        // memory.
        Restart();
        return run(RijndaelManager::Instance());
    }
    std::string key = folder + "/key";
};

TEST_F(RijndaelManagerTest, TheNextStartReadsWhatThisOneWrote) {
    for (std::string text : {"", "Crème brûlée", "exactly 16 bytes"}) {
        std::string bytes = InOneRun([&](auto& cipher) { return cipher.EncryptStringToBytes(text); });
        // Padding always adds 1 to 16 bytes: the 15 bytes of the accented text become 16, but 16
        // bytes become 32 and an empty text becomes 16.
        EXPECT_EQ(bytes.size(), text.size() / 16 * 16 + 16);
        EXPECT_EQ(InOneRun([&](auto& cipher) { return cipher.DecryptStringFromBytes(bytes); }), text);
    }
}

TEST_F(RijndaelManagerTest, EachInstallationHasItsOwnSecretKey) {
    auto encrypt = [](auto& cipher) { return cipher.EncryptStringToBytes("a save"); };
    std::string bytes = InOneRun(encrypt);
    struct stat facts;
    ASSERT_EQ(stat(key.c_str(), &facts), 0);
    EXPECT_EQ(facts.st_mode & 0777, 0600u);

    // Without its file the next run makes another key, which neither repeats the old bytes nor
    // reads them.
    Files::Delete(key);
    EXPECT_NE(InOneRun(encrypt), bytes);
    EXPECT_NE(InOneRun([&](auto& cipher) { return cipher.DecryptStringFromBytes(bytes); }), "a save");
}

TEST_F(RijndaelManagerTest, NothingIsStoredUntilTheKeyIsStored) {
    // Lets each write fail as on a full disk, the one of the key file included.
    Files::SetWatcher([](std::string_view change, const std::string&) { return change == "write" ? ENOSPC : 0; });
    ExpectLog(testing::HasSubstr("No space left"));
    InOneRun([](auto&) {
        EXPECT_FALSE(Utils::SaveToLocal("save", "level 5"));
        EXPECT_FALSE(Preferences::Instance().Has("save"));
        Files::SetWatcher(nullptr);
        // The same run tries again once there is room, so a failed attempt must not leave behind a
        // key that exists only in memory; the next run couldn't read the save.
        EXPECT_TRUE(Utils::SaveToLocal("save", "level 5"));
    });
    EXPECT_EQ(InOneRun([](auto&) { return Utils::ReadFromLocal("save"); }), "level 5");
}

TEST_F(RijndaelManagerTest, ABadKeyIsPutAside) {
    Files::Replace(key, "cut");
    // Fetching the instance is enough to have the key checked and replaced.
    InOneRun([](auto&) {});
    EXPECT_EQ(Files::Read(key)->size(), 48u);
    EXPECT_EQ(Files::Read(key + ".damaged"), "cut");
}

}  // namespace
