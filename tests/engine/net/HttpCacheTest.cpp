/*
 * Asks HttpCache for replies from a local server, whose counter shows whether an answer was kept
 * or fetched anew. Restart starts the engine again some days later, to see which replies outlast
 * that.
 */
#include "engine/net/HttpCache.h"

#include "engine/data/Files.h"
#include "tests/Fixture.h"
#include "tests/HttpPeer.h"

namespace {

class HttpCacheTest : public Fixture {
protected:
    HttpPeer<> peer;

    std::string Get(const std::string& path) {
        std::string text;
        // The space keeps the text from being empty when the body is, which ends the wait below: a
        // bare 404 becomes "404 ".
        auto take = [&](HttpReply reply) { text = fmt::format("{} {}", reply.status, reply.body); };
        HttpCache::Instance().Get(Scene::Instance().Make("owner"), peer.Url(path), take);
        peer.Await([&] { return !text.empty(); });
        return text;
    }
    void Restart(int days) {
        Fixture::Restart();
        Clock::Instance().SetUtc(Clock::Instance().UtcNow() + days * 24LL * 60 * 60 * 1000);
    }
};

TEST_F(HttpCacheTest, KeepsGoodRepliesForAWeek) {
    std::atomic<int> asked = 0;
    peer->Get("/picture", [&](const httplib::Request&, httplib::Response& response) {
        response.set_content(fmt::format("picture {}", ++asked), "image/png");
    });
    peer->Get("/late", [&](const httplib::Request&, httplib::Response& response) {
        // Depends on the other path: it turns to 200 once a second picture has been served.
        response.status = asked > 1 ? 200 : 404;
    });
    EXPECT_EQ(Get("/picture"), "200 picture 1");
    EXPECT_EQ(Get("/picture"), "200 picture 1");
    EXPECT_EQ(Get("/late"), "404 ");
    Restart(6);
    EXPECT_EQ(Get("/picture"), "200 picture 1");
    Restart(8);
    EXPECT_EQ(Get("/picture"), "200 picture 2");
    EXPECT_EQ(Get("/late"), "200 ");
    std::string kept = Files::CacheFolder() + "/http/";
    // An emptied file must count as no reply, so the server is asked a third time.
    for (const FileEntry& file : Files::List(kept)) Files::Replace(kept + file.name, "");   // as a loss of power leaves them
    EXPECT_EQ(Get("/picture"), "200 picture 3");
}

}  // namespace
