/*
 * Checks small helpers without a common state: number and time texts, encodings, random draws, a
 * timed interval and the wait between videos. Most cases are a plain call with a fixed result,
 * often several joined in one comparison. The interval needs real frames on a component, and the
 * version and video cases first put their own values into the device or the player's save.
 */
#include "game/spare/SmallUtils.h"

#include "engine/core/Device.h"
#include "game/save/StorageCook.h"
#include "tests/Fixture.h"

struct SmallUtilsTest : Fixture {};

TEST_F(SmallUtilsTest, TextsAndTimes) {
    // The two functions differ for one digit: 7 becomes "7" in the first and "07" in the second,
    // while 12 stays "12".
    EXPECT_EQ(CommonUtils::GetStrFromNumber(7) + CommonUtils::ConvertDateNumber(7) + CommonUtils::ConvertDateNumber(12), "70712");
    EXPECT_EQ(Utils::GetLevelDisplay(1015), "15");
    // Days change at multiples of 86,400 seconds: 86,399 is the last second of day 0, and 86,400
    // to 172,799 are the first and last of day 1.
    EXPECT_FALSE(Utils::IsSameDay(86'399, 86'400));
    EXPECT_TRUE(Utils::IsSameDay(86'400, 172'799));
    EXPECT_EQ(Utils::PastTime(Utils::ParseTimeFromNow(-5)), 5);
    EXPECT_EQ(Utils::ParseTimeMilliSecond(86'400'000), CommonUtils::ConvertFromUnixTimestamp(86'400'000));
    EXPECT_EQ(Utils::DecryptBytesFromBytes(Utils::EncryptBytesToBytes("soup")), "soup");
    // The empty middle part must survive, or later parts would move to a wrong position.
    EXPECT_EQ(Util::DecodeStructString(Util::EncodeStructString({"a", "", "b"})), (std::vector<std::string>{"a", "", "b"}));
    EXPECT_TRUE(Util::DecodeStructString("").empty());
}

TEST_F(SmallUtilsTest, TextFormats) {
    EXPECT_EQ(CommonUtils::FirstCharToUpper("soup"), "Soup");
    EXPECT_EQ(Utils::FormatSize(12.5f * 1024) + " " + Utils::FormatSize(3.2f * 1024 * 1024), "12.5K 3.2M");
    EXPECT_EQ(Utils::GetMD5Hash(""), "D41D8CD98F00B204E9800998ECF8427E");
    EXPECT_THAT(Utils::ConvertJsonString(R"({"a":[1]})"), testing::HasSubstr("\n    \"a\""));
    // Text that cannot be parsed comes back unchanged instead of being lost.
    EXPECT_EQ(Utils::ConvertJsonString("no json"), "no json");
    EXPECT_EQ(Utils::Validate("so\u200Bup") + Utils::ValidateEx("soup🔥"), "soupsoup");
    // 90,065 = 86,400 + 3,600 + 60 + 5, so one of each unit and five seconds.
    EXPECT_EQ(TimeSpanExtensions::GetTimeStringBy_DHMS(90'065), "1D:01:01:05");
    Clock::Instance().SetUtc(3 * 86'400'000);
    // Just the month and the first digit of the day are compared, because the local date may
    // differ from the UTC one.
    EXPECT_THAT(Utils::GetDateString(), testing::StartsWith("01/0"));
}

TEST_F(SmallUtilsTest, AnIntervalRunsFromZeroToOne) {
    struct Host : Component {};
    Host& host = Scene::Instance().Make("Host").Add<Host>();
    std::vector<float> parts;
    auto note = [&](float part) { parts.push_back(part); };
    bool ended = false;
    host.Run(CommonUtils::IntervalWork(1, note, [&ended] { ended = true; }));
    // A quarter can be stored exactly in a float, so the parts can be compared with == below.
    Frames(4, 0.25f);
    EXPECT_EQ(parts, (std::vector<float>{0, 0.25f, 0.5f, 0.75f, 1}));
    // The end is reported one frame after the part 1 was.
    EXPECT_FALSE(ended);
    Frames(1, 0.25f);
    EXPECT_TRUE(ended);
    parts.clear();
    // An interval of no length still reports both 0 and 1, and works without an end callback.
    host.Run(CommonUtils::IntervalWork(0, note));
    Frames(3);
    EXPECT_EQ(parts, (std::vector<float>{0, 1}));
}

TEST_F(SmallUtilsTest, RandomNumbers) {
    std::vector<int> all = CommonUtils::GenerateRandom(5, -2, 3);
    // The upper limit is excluded: from -2 up to 3 there are exactly five numbers, so a draw of
    // five must return them all once.
    EXPECT_THAT(all, testing::UnorderedElementsAre(-2, -1, 0, 1, 2));
    EXPECT_TRUE(CommonUtils::GenerateRandom(0, 1, 2).empty());
    // From 1 to 3 without the 3 leaves two numbers, too few for three different ones. The draw
    // gives up with a log entry and an empty list.
    ExpectLog(testing::HasSubstr("cannot draw 3 different numbers from 1 to 3"));
    EXPECT_TRUE(CommonUtils::GenerateRandom(3, 1, 3).empty());
    // Here both limits are included, unlike in GenerateRandom.
    EXPECT_THAT(Utils::GetRandomList(3, 5), testing::UnorderedElementsAre(3, 4, 5));
    EXPECT_THAT(CommonUtils::RandomSortList(std::vector{1, 2, 3}), testing::UnorderedElementsAre(1, 2, 3));
    // The limits are given in reverse order, and 0 still maps to the smaller one.
    EXPECT_EQ(Util::Float01MapToInteger(0, 5, 2), 2);
    EXPECT_EQ(Util::Float01MapToInteger(0.5f, 2, 5), 4);
}

TEST_F(SmallUtilsTest, SystemVersions) {
    // For Android the API level counts, 29 and not 10. Otherwise the first two numbers of the
    // version are taken, and a text without numbers gives 0 for both.
    struct { const char* system; int main, secondary; } cases[] = {
        {"Android OS 10 / API-29 (QKQ1.190910)", 29, 0}, {"Linux 6.12.5-amd64", 6, 12}, {"Linux", 0, 0}, {"", 0, 0}};
    for (auto& each : cases) {
        Device::Instance().system = each.system;
        EXPECT_EQ(Utils::s_mainOSVersion(), each.main) << each.system;
        EXPECT_EQ(Utils::s_secondaryOSVersion(), each.secondary) << each.system;
    }
}

TEST_F(SmallUtilsTest, TheWaitForAVideoCanBeEnded) {
    PlayerSave().AdVideoWatchTime.Set("3", 500);
    // Place 3 has a stored time and place 4 has none, so the reset must clear the one without
    // creating an entry for the other.
    for (int place : {3, 4}) CommonUtils::ResetRewardedVideoCD(static_cast<RewardedVideoPositionEnum>(place));
    EXPECT_EQ(PlayerSave().AdVideoWatchTime.Get("3"), 0);
    EXPECT_FALSE(PlayerSave().AdVideoWatchTime.Contains("4")) << "no video was watched there";
}
