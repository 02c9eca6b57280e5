#include "proto/Messages.h"

#include "engine/data/Digests.h"
#include "proto/account.pb.h"
#include "proto/activity.pb.h"
#include "proto/error_code.pb.h"
#include "proto/others.pb.h"
#include "proto/personas/personas_api.pb.h"
#include "proto/profile.pb.h"
#include "proto/root.pb.h"

#include <gtest/gtest.h>

using namespace Tessaly::Network::API::Protocol;

namespace {

template <class Message, class Fill>
std::string Bytes(Fill fill) {
    Message message;
    fill(message);
    return ToHex(message.SerializeAsString());
}

// Messages whose field numbers break the usual pattern, in the bytes that the peer sends.
TEST(MessagesTest, BytesOnTheWire) {
    std::vector<std::pair<std::string, std::string>> cases{
        {"c20101" "41", Bytes<CLogin>([](CLogin& login) { login.set_group_id("A"); })},
        {"800103", Bytes<CLogin>([](CLogin& login) { login.set_platform(PLATFORM_GOOGLE); })},
        {"8a0101" "41", Bytes<SBindApple>([](SBindApple& bind) { bind.set_apple_account_id("A"); })},
        {"42040a027b7d", Bytes<SGetConfig>([](SGetConfig& get) { get.mutable_config()->set_json("{}"); })},
        {"1007", Bytes<CGetProfile>([](CGetProfile& get) { get.set_old_version(7); })},
        {"0a021007", Bytes<SGetProfile>([](SGetProfile& get) { get.mutable_profile()->set_version(7); })},
        {"12021007", Bytes<SUpdateProfile>([](SUpdateProfile& update) { update.mutable_profile()->set_version(7); })},
        {"0a00", Bytes<SGetPersonas>([](SGetPersonas& get) { get.mutable_personas(); })},
        {"1200", Bytes<SGetPlayerProperties>([](SGetPlayerProperties& get) { get.mutable_player_properties(); })},
        {"0a04080518020a00", Bytes<SListInvited>([](SListInvited& list) {
             auto& first = *list.add_invited();
             first.set_player_id(5);
             first.set_finished(2);
             list.add_invited();
         })},
        {"0810", Bytes<Response>([](Response& response) { response.set_errno_(TOKEN_EXPIRE_ERROR); })},
        {"820400", Bytes<Request>([](Request& request) {
             request.mutable_c_login();
             request.mutable_c_heart_beat();
         })},
    };
    for (const auto& [expected, bytes] : cases) EXPECT_EQ(bytes, expected);
}

TEST(MessagesTest, RepliesAreFoundByName) {
    // Replies are found by name. The game's code doesn't mention this one, so it exists only if its file is linked as a whole.
    auto* pool = google::protobuf::DescriptorPool::generated_pool();
    EXPECT_TRUE(pool->FindMessageTypeByName("Tessaly.Network.API.Protocol.SGetNewResBundles"));
}

TEST(MessagesTest, EnumerationsAsWords) {
    EXPECT_EQ(EnumName(PLATFORM_GOOGLE), "Google");
    EXPECT_EQ(EnumName(PLATFORM_ENGINE_EDITOR), "EngineEditor");
    EXPECT_EQ(EnumName(PLAYER_TYPE_GUEST), "Guest");
    EXPECT_EQ(EnumName(PROFILE_NOT_EXISTS_ERROR), "ProfileNotExistsError");
    EXPECT_EQ(EnumName(SLogin::PREPARE_MAINTAINING), "PrepareMaintaining");
    EXPECT_EQ(EnumName(static_cast<ErrorCode>(150)), "150");
}

TEST(MessagesTest, JsonForm) {
    SGetResActivities feed;
    ResActivity& activity = *feed.add_activities();
    activity.set_activity_id("7");
    activity.set_start_time(1600000000000);
    activity.set_manual_end(true);
    activity.add_resource_path("ui_a_1_ff.ab");
    std::string json = WriteMessageJson(feed);
    EXPECT_EQ(json, R"({"Activities":[{"ActivityId":"7","ActivityType":"","StartTime":1600000000000,"EndTime":0,"RewardEndTime":0,)"
                    R"("Config":"","ManualEnd":true,"ResourcePath":["ui_a_1_ff.ab"],"ActivitySubType":""}]})");

    SGetResActivities read;
    ASSERT_TRUE(ReadMessageJson(json, read));
    EXPECT_EQ(read.SerializeAsString(), feed.SerializeAsString());
    EXPECT_FALSE(ReadMessageJson("[]", read));

    Response response;   // with a nested message, absent fields and a large number
    response.mutable_s_update_profile()->mutable_profile()->set_version(UINT64_MAX);
    Response again;
    ASSERT_TRUE(ReadMessageJson(WriteMessageJson(response), again));
    EXPECT_EQ(again.SerializeAsString(), response.SerializeAsString());
}

}  // namespace
