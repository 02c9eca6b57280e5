#include "platform/SocialAccess.h"

#include "engine/data/Files.h"
#include "tests/Fixture.h"

struct SocialAccessTest : Fixture {};

TEST_F(SocialAccessTest, NameAndPermissionsAreUpdatedOnRequest) {
    Files::Replace(Files::DataFolder() + "/social.json", R"([{"id":"1001","name":"Anna","email":"anna@example.org","token":"t"}])");
    SocialAccess& network = SocialAccess::Instance();
    std::optional<UserInfo> user;
    SDKError error;
    auto answer = [&](const std::optional<UserInfo>& who, const SDKError& fault) {
        user = who;
        error = fault;
    };
    network.RefreshUserInfo(answer);
    Frames(2);
    EXPECT_EQ(error.err, kErrorNotLogin);
    auto choose = [&] {
        Play(0.4f);                                  // else it would be half a double click
        Tap("AwaySheet/Panel/List/Content/Choice1");
        Frames(3);
    };
    network.Login({UserPermission::BasicInfo}, answer);
    choose();
    ASSERT_TRUE(user);
    EXPECT_EQ(user->userName, "");
    network.RefreshUserInfo(answer);
    Frames(2);
    EXPECT_EQ(user->userName + " " + user->email, "Anna anna@example.org");
    network.ChangePermission({UserPermission::BasicInfo, UserPermission::FriendList}, answer);
    choose();
    EXPECT_EQ(user->userPermissions.size(), 2u);
}
