// Talks to a server as the game does, but without the game's code.
#pragma once

#include "engine/data/Ciphers.h"
#include "engine/data/Digests.h"
#include "engine/data/Files.h"
#include "engine/data/Gzip.h"
#include "proto/account.pb.h"
#include "proto/profile.pb.h"
#include "server/GameServer.h"
#include "tests/SourceFolder.h"

#include <gtest/gtest.h>
#include <httplib.h>

#include <filesystem>

class ServerPeer : public testing::Test {
protected:
    static constexpr const char* Secret = "test";
    static constexpr int NoReply = -1000;
    using CLogin = Tessaly::Network::API::Protocol::CLogin;
    using SLogin = Tessaly::Network::API::Protocol::SLogin;
    using CUpdateProfile = Tessaly::Network::API::Protocol::CUpdateProfile;

    ServerPeer() {
        mkdtemp(folder.data());
        Files::Replace(folder + "/social.json", R"([{"id":"1001","name":"Anna","token":"dev-1001"},{"id":"1002","token":"dev-1002"}])");
        Start();
    }
    ~ServerPeer() override { Files::Delete(folder); }

    void Start() {
        server.reset();
        server = std::make_unique<GameServer>(GameServerOptions{
            .secret = Secret, .data = folder + "/data", .content = folder + "/content", .seasons = folder + "/seasons",
            .people = SourceFolder() + "/server/people", .accounts = folder + "/social.json"});
    }

    // Returns the result code, with the reply's message in `body`; NoReply, or minus the HTTP status if that isn't 200.
    int Ask(const std::string& route, const google::protobuf::Message& request) {
        size_t space = route.find(' ');
        httplib::Headers headers{{"x-method", route.substr(0, space)}, {"x-accept-gzip", "1"}, {"x-token", token}};
        std::string sent = request.SerializeAsString();
        if (sent.size() > 1024) {
            sent = Gzip(sent);
            headers.emplace("x-gzip", "1");
        }
        httplib::Client client("127.0.0.1", server->Port());
        auto reply = client.Post(route.substr(space + 1), headers, ApplyRc4(sent, Secret).value(), "application/octet-stream");
        body.clear();
        if (!reply) return NoReply;
        if (reply->status != 200) return -reply->status;
        wire = reply->body;
        body = ApplyRc4(wire, Secret).value();
        if (reply->has_header("x-gzip")) body = Gunzip(body).value();
        return std::stoi(reply->get_header_value("x-errno"));
    }

    template <class Message>
    Message Reply() {
        Message reply;
        EXPECT_TRUE(reply.ParseFromString(body));
        return reply;
    }

    // Uses the device's own checksum unless `credential` sets another credential.
    int LogIn(const std::string& device, const std::function<void(CLogin&)>& credential = {}) {
        CLogin login;
        login.set_device_id(device);
        if (credential) credential(login);
        else login.set_checksum(Sha1Of(device + Secret));
        int error = Ask("POST /api/account/login", login);
        if (error) return error;
        session = Reply<SLogin>();
        token = session.token();
        return 0;
    }

    int Upload(uint64_t version, uint64_t oldVersion, std::string json = "{}") {
        CUpdateProfile update;
        update.mutable_profile()->set_version(version);
        update.mutable_profile()->set_json(std::move(json));
        update.set_old_version(oldVersion);
        return Ask("PUT /api/profile", update);
    }

    std::string folder = (std::filesystem::temp_directory_path() / "server-XXXXXX").string();
    std::unique_ptr<GameServer> server;
    std::string token, wire, body;
    SLogin session;
};
