#include "game/core/NetworkFileIOManager.h"

#include "tests/Fixture.h"
#include "tests/HttpPeer.h"

namespace {

struct NetworkFileIOManagerTest : Fixture {
    HttpPeer<> peer;
    std::atomic<int> asked = 0;
    NetworkFileIOManager& files = NetworkFileIOManager::Instance();
    std::vector<std::string> answers;

    NetworkFileIOManagerTest() {
        peer->Get("/picture", [this](const httplib::Request&, httplib::Response& response) {
            ++asked;
            response.set_content("pixels", "image/png");
        });
    }
    NetworkFileIOManager::Callback RecordAs(std::string name) {
        return [this, name](bool success, const NetworkFileIOManager::Bytes& bytes, int status) {
            answers.push_back(fmt::format("{} {} {} {}", name, success, *bytes, status));
        };
    }
};

}  // namespace

TEST_F(NetworkFileIOManagerTest, RequestsForTheSameFileShareOneDownload) {
    Subscription a = files.GetFileBytesWithUrl(peer.Url("/picture"), RecordAs("a"));
    Subscription closed = files.GetFileBytesWithUrl(peer.Url("/picture"), RecordAs("closed"));
    Subscription nested;
    Subscription b = files.GetFileBytesWithUrl(peer.Url("/picture"), [&](bool, auto&, int) {
        nested = files.GetFileBytesWithUrl(peer.Url("/picture"), RecordAs("again"));
    });
    closed.End();
    peer.Await([&] { return answers.size() == 2; });
    EXPECT_EQ(answers, (std::vector<std::string>{"a true pixels 200", "again true pixels 0"}));
    EXPECT_EQ(asked, 1);
}

TEST_F(NetworkFileIOManagerTest, WithoutACallbackItReturnsTheCachedFile) {
    EXPECT_FALSE(files.GetFileBytesWithUrl(peer.Url("/picture")));
    NetworkFileIOManager::Bytes bytes;
    peer.Await([&] { return (bytes = files.GetFileBytesWithUrl(peer.Url("/picture"))) != nullptr; });
    EXPECT_EQ(*bytes, "pixels");
    EXPECT_EQ(asked, 1);
}

TEST_F(NetworkFileIOManagerTest, AFailureIsNotCached) {
    ExpectLog(testing::HasSubstr("was not fetched: status 404"));
    Subscription early = files.GetFileBytesWithUrl(peer.Url("/late"), RecordAs("early"));
    peer.Await([&] { return !answers.empty(); });

    ExpectLog(testing::HasSubstr("was not fetched: status 404"));
    Subscription later = files.GetFileBytesWithUrl(peer.Url("/late"), RecordAs("later"));
    EXPECT_EQ(answers.size(), 1u);
    peer.Await([&] { return answers.size() == 2; });

    ExpectLog(testing::HasSubstr("was not fetched: status 0"));
    Subscription nowhere = files.GetFileBytesWithUrl("", RecordAs("nowhere"));
    peer.Await([&] { return answers.size() == 3; });
    EXPECT_EQ(answers, (std::vector<std::string>{"early false  404", "later false  404", "nowhere false  0"}));
}
