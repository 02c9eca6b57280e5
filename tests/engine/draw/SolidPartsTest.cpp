#include "engine/draw/SolidParts.h"

#include "engine/draw/Pixels.h"

#include <gtest/gtest.h>

// Otherwise, what lies behind that pixel would stay as it was.
TEST(SolidPartsTest, OneTransparentPixelIsEnough) {
    Pixels page(64, 32);
    for (size_t alpha = 3; alpha < page.rgba.size(); alpha += 4) page.rgba[alpha] = 255;
    page.At(40, 5)[3] = 254;
    SolidParts parts(page.rgba.data(), page.width, page.height, page.width * 4);
    auto cover = [&](float left, float top, float right, float bottom) { return parts.Cover({{left / 64, top / 32}, {right / 64, bottom / 32}}); };
    EXPECT_TRUE(cover(1, 1, 38, 31));
    EXPECT_TRUE(cover(36, 10, 60, 20));
    EXPECT_FALSE(cover(36, 2, 60, 20));
    EXPECT_FALSE(cover(20, 2, 40, 6));   // smooth drawing mixes it in
    EXPECT_FALSE(cover(0, 10, 20, 20));  // nor is it known what lies beside the page
}
