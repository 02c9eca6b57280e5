/*
 * Compares digests, ciphers, Base64 and gzip with known results, then checks that packing and
 * unpacking undo each other. Binary keys and blocks are written as hex and turned into bytes
 * first. Malformed input, such as a key of the wrong length or a cut text, has to give an empty
 * optional.
 */
#include "engine/data/Ciphers.h"
#include "engine/data/Digests.h"
#include "engine/data/Gzip.h"

#include <gtest/gtest.h>

namespace {

std::string FromHex(std::string_view hex) {
    std::string out;
    for (size_t i = 0; i < hex.size(); i += 2) out += static_cast<char>(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
    return out;
}

TEST(DigestsTest, KnownTexts) {
    EXPECT_EQ(Md5Of(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(Sha1Of("abc"), "a9993e364706816aba3e25717850c26c9cd0d89d");
    EXPECT_EQ(ToHex(Sha256Bytes("abc")), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    EXPECT_EQ(Crc32Of("123456789"), 0xcbf43926);
    // A checksum can be continued: the sum of the first part goes in as the start for the rest.
    EXPECT_EQ(Crc32Of("6789", Crc32Of("12345")), 0xcbf43926);
}

TEST(CiphersTest, KnownTexts) {
    // Examples from the standards that define these ciphers.
    std::string key = FromHex("603deb1015ca71be2b73aef0857d77811f352c073b6108d72d9810a30914dff4");
    std::string vector = FromHex("000102030405060708090a0b0c0d0e0f"), block = FromHex("6bc1bee22e409f96e93d7e117393172a");
    // A full block of padding follows these 16 bytes, so just the first block is compared with the
    // example. CFB below adds no padding and is compared whole.
    EXPECT_EQ(ToHex(EncryptAes256Cbc(block, key, vector)->substr(0, 16)), "f58c4c04d6e5f1ba779eabfb5f7bfbd6");
    std::string shortKey = FromHex("2b7e151628aed2a6abf7158809cf4f3c");
    EXPECT_EQ(ToHex(EncryptAes128Ecb(block, shortKey)->substr(0, 16)), "3ad77bb40d7a3660a89ecaf32466ef97");
    EXPECT_EQ(ToHex(*EncryptAesCfb(block, shortKey, vector)), "3b3fd92eb72dad20333449f8e83cfb4a");
    EXPECT_EQ(DecryptAesCfb(*EncryptAesCfb("any length", key, vector), key, vector), "any length");
    EXPECT_FALSE(EncryptAesCfb(block, "short", vector));
    EXPECT_EQ(ToHex(*ApplyRc4("Plaintext", "Key")), "bbf316e8d940af0ad3");
    EXPECT_EQ(ToHex(*ApplyRc4(FromHex("42040a027b7d"), "test")), "ec8b2d139b57");

    for (std::string text : {"", "a", "fifteen letters", "sixteen letters!"}) {
        std::string secret = *EncryptAes256Cbc(text, key, vector);
        // Padding adds 1 to 16 bytes: 15 letters give 16 bytes, 16 letters give 32, and the empty
        // text gives 16.
        EXPECT_EQ(secret.size(), (text.size() / 16 + 1) * 16);
        EXPECT_EQ(DecryptAes256Cbc(secret, key, vector), text);
        EXPECT_EQ(DecryptAes128Ecb(*EncryptAes128Ecb(text, shortKey), shortKey), text);
        EXPECT_FALSE(DecryptAes256Cbc(secret.substr(1), key, vector));
    }
    EXPECT_FALSE(EncryptAes256Cbc("a", shortKey, vector));
    EXPECT_FALSE(ApplyRc4("a", ""));
}

TEST(CiphersTest, Base64) {
    for (auto [bytes, text] : std::vector<std::pair<std::string, std::string>>{
             {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\xff\xfe", "//4="}, {std::string(3, '\0'), "AAAA"}}) {
        EXPECT_EQ(ToBase64(bytes), text);
        EXPECT_EQ(FromBase64(text), bytes);
    }
    // Line breaks between digits are skipped, but a leading space, missing or misplaced padding
    // and more digits after the padding are errors.
    EXPECT_EQ(FromBase64("Zm9v\r\nYmFy\n"), "foobar");
    for (std::string bad : {"Zg=", "Zg", "Z===", "Zg==Zg==", "Z!==", "Zm9\n", " Zg=", "Zm=v"}) EXPECT_FALSE(FromBase64(bad)) << bad;
}

TEST(GzipTest, PacksAndUnpacksWithinLimits) {
    std::string text;
    for (int i = 0; i < 50'000; ++i) text += std::to_string(i * 7919 % 1000);
    for (const std::string& each : {std::string(), std::string("a"), text}) EXPECT_EQ(Gunzip(Gzip(each)), each);
    std::string packed = Gzip(text);
    // The limit itself is still allowed, one byte less is not.
    EXPECT_TRUE(Gunzip(packed, text.size()));
    EXPECT_FALSE(Gunzip(packed, text.size() - 1));
    // The missing byte belongs to the length that ends the gzip format, after all packed data.
    EXPECT_FALSE(Gunzip(packed.substr(0, packed.size() - 1)));
    EXPECT_FALSE(Gunzip("no gzip text"));
    EXPECT_FALSE(Gunzip(""));
}

}  // namespace
