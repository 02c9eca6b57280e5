#include "game/core/RijndaelManager.h"

#include "engine/core/Engine.h"
#include "engine/data/Files.h"

#include <gtest/gtest.h>

#include <sys/stat.h>

namespace {

class RijndaelManagerTest : public testing::Test {
protected:
    ~RijndaelManagerTest() override { Files::Delete(folder); }

    // What one start of the game makes of `run`.
    template <class Run>
    auto InOneRun(Run run) {
        Engine engine{{.window = false, .sound = false, .data = folder}};
        return run(RijndaelManager::Instance());
    }
    std::string folder = testing::TempDir() + "key_test";
};

}  // namespace

TEST_F(RijndaelManagerTest, TheNextStartReadsWhatThisOneWrote) {
    for (std::string text : {"", "Crème brûlée", "exactly 16 bytes"}) {
        std::string bytes = InOneRun([&](auto& cipher) { return cipher.EncryptStringToBytes(text); });
        EXPECT_EQ(bytes.size(), text.size() / 16 * 16 + 16);
        EXPECT_EQ(InOneRun([&](auto& cipher) { return cipher.DecryptStringFromBytes(bytes); }), text);
    }
}

TEST_F(RijndaelManagerTest, EachInstallationHasItsOwnSecretKey) {
    auto encrypt = [](auto& cipher) { return cipher.EncryptStringToBytes("a save"); };
    std::string bytes = InOneRun(encrypt);
    struct stat facts;
    ASSERT_EQ(stat((folder + "/key").c_str(), &facts), 0);
    EXPECT_EQ(facts.st_mode & 0777, 0600u);

    Files::Delete(folder + "/key");
    EXPECT_NE(InOneRun(encrypt), bytes);
    EXPECT_NE(InOneRun([&](auto& cipher) { return cipher.DecryptStringFromBytes(bytes); }), "a save");
}
