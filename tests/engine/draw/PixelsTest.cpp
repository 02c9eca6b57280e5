/*
 * Encodes pictures and decodes them again in two ways: both refuse more than 4096 pixels on a
 * side, cut files and empty ones, while DecodeUntrusted also refuses SVG.
 */
#include "engine/draw/Pixels.h"

#include <gtest/gtest.h>

TEST(PixelsTest, UntrustedPicturesMustBeSmallPngOrJpeg) {
    struct Case {
        const char* what;
        std::string file;
        int width, untrusted;   // 0 when it is refused
    };
    const std::string svg = R"(<svg xmlns="http://www.w3.org/2000/svg" width="20" height="10"><rect width="20" height="10"/></svg>)";
    // The limit holds for either side: 4096 by 1 passes, 4097 by 1 and 1 by 4097 don't.
    for (const Case& each : {Case{"PNG", Pixels(20, 10).Png(), 20, 20},
                             {"JPEG", Pixels(20, 10).Jpeg(), 20, 20},
                             {"the largest", Pixels(4096, 1).Jpeg(), 4096, 4096},
                             {"too large a PNG", Pixels(1, 4097).Png(), 0, 0},
                             {"too large a JPEG", Pixels(4097, 1).Jpeg(), 0, 0},
                             {"cut", Pixels(20, 10).Jpeg().substr(0, 30), 0, 0},
                             {"a cut PNG", Pixels(20, 10).Png().substr(0, 8), 0, 0},
                             {"SVG", svg, 20, 0},
                             {"nothing", "", 0, 0}}) {
        // A refused picture becomes an empty one, whose width is 0.
        EXPECT_EQ(Pixels::Decode(each.file).value_or(Pixels()).width, each.width) << each.what;
        EXPECT_EQ(Pixels::DecodeUntrusted(each.file).value_or(Pixels()).width, each.untrusted) << each.what;
    }
}
