/*
 * Packs assets in memory and reads them back. The tests pin the exact bytes, show that names,
 * kinds and parts survive with and without a secret, and damage files byte by byte to see them
 * refused. The secret is shared state of Bundle: it has to be set before reading a file packed
 * with it.
 */
#include "engine/data/Bundle.h"

#include "engine/Engine.h"
#include "engine/core/Log.h"
#include "engine/data/Digests.h"

#include <gtest/gtest.h>

namespace {

AssetRef Make(std::string name, AssetKind kind, std::vector<std::pair<std::string, std::string>> parts) {
    return std::make_shared<Asset>(Asset{std::move(name), kind, std::move(parts)});
}

// Reading back what was packed can't notice a change made to writer and reader alike; a fixed size
// and checksums can.
TEST(BundleTest, TheFormatDoesNotChange) {
    std::string file = Bundle::Pack("configs_commonconfig.ab", {Make("game", AssetKind::Text, {{"json", "{}"}})});
    EXPECT_EQ(file.size(), 144u);
    EXPECT_EQ(Md5Of(file), "229769f12c781f7e4b63e16cefa73da1");
    EXPECT_EQ(Crc32Of(file), 781758744u);
}

TEST(BundleTest, ReadsWhatWasPacked) {
    Engine engine{{.window = false}};
    AssetRef atlas = Make("UICommon", AssetKind::Atlas, {{"json", "{\"unit\":1}"}, {"0", std::string("\0\1", 2)}, {"1", ""}});
    AssetRef text = Make("UICommon", AssetKind::Text, {{"txt", "words"}});
    for (std::string secret : {"", "a secret"}) {
        std::string file = Bundle::Pack("ui.ab", {atlas, text}, secret);
        // The order in which assets are given must not change the bytes.
        EXPECT_EQ(file, Bundle::Pack("ui.ab", {text, atlas}, secret));
        Bundle::SetSecret(secret);
        BundleRef bundle = Bundle::Read(file, "test");
        ASSERT_TRUE(bundle);
        EXPECT_EQ(bundle->Name(), "ui.ab");
        EXPECT_EQ(bundle->All().size(), 2u);
        AssetRef found = bundle->Find("uicommon", AssetKind::Atlas);
        EXPECT_FALSE(bundle->Find("uicommon", AssetKind::Image));
        // The asset was found through the bundle but has to outlive it, with its zero byte and its
        // empty part intact.
        bundle.reset();
        ASSERT_TRUE(found);
        EXPECT_EQ(found->name, "UICommon");
        EXPECT_EQ(found->parts, atlas->parts);
    }
}

TEST(BundleTest, DamagedFilesAreRejected) {
    Engine engine{{.window = false}};
    std::vector<AssetRef> assets{Make("game", AssetKind::Text, {{"json", "{}"}})};
    std::string plain = Bundle::Pack("a.ab", assets), foreign = Bundle::Pack("a.ab", assets, "other");
    int lines = 0;
    auto before = Log::SetListener([&](LogLevel, std::string_view) { ++lines; });
    EXPECT_FALSE(Bundle::Open("/no/such/file"));
    EXPECT_FALSE(Bundle::Read(foreign, "foreign"));
    EXPECT_EQ(std::exchange(lines, 0), 2);
    for (size_t size = 0; size < plain.size(); ++size) EXPECT_FALSE(Bundle::Read(plain.substr(0, size), "cut")) << size;
    EXPECT_EQ(std::exchange(lines, 0), static_cast<int>(plain.size()));
    Bundle::SetSecret("other");
    for (std::string whole : {plain, foreign})
        for (size_t at = 0; at < whole.size(); ++at) {
            std::string bytes = whole;
            bytes[at] ^= 0x15;
            // 0x15 flips bits 0, 2 and 4. In byte 4 that changes the used bit and the file is
            // refused; in bytes 5 to 7 it changes unused ones. The plain file still opens there
            // although a secret is set.
            bool flags = at >= 5 && at < 8;   // of the flags, only the first bit is used
            EXPECT_EQ(Bundle::Read(bytes, "one wrong byte") != nullptr, flags) << at;
        }
    Log::SetListener(std::move(before));
}

}  // namespace
