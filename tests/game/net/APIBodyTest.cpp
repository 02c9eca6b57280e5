/*
 * Seals messages with a key and opens them again, with and without packing.
 */
#include "game/net/APIBody.h"

#include "engine/data/Digests.h"

#include <gtest/gtest.h>

TEST(APIBodyTest, LongMessagesArePackedAndAllAreEncrypted) {
    const std::string message("\x42\x04\x0a\x02{}", 6);
    APIBody body = APIBody::Seal(message, true, "test");
    // Six bytes go in and six come out: encryption adds no length.
    EXPECT_EQ(ToHex(body.bytes), "ec8b2d139b57");
    EXPECT_FALSE(body.gzip) << "too short";
    EXPECT_EQ(body.Open("test"), message);

    const std::string longer(5000, 'x');
    // Equal characters pack well: 5000 bytes must end up below 100.
    body = APIBody::Seal(longer, true, "test");
    EXPECT_LT(body.bytes.size(), 100u);
    EXPECT_EQ(body.Open("test"), longer);
    EXPECT_FALSE(body.Open("another"));
}
