#include "game/social/PlayerInfoModel.h"

#include "game/net/APIManager.h"
#include "proto/guild_api.pb.h"
#include "proto/zq9_api.pb.h"

void PlayerInfoModel::GetUserInfo(uint64_t id, std::function<void(Info)> done) {
    if (auto known = UserInfoList.find(id); known != UserInfoList.end()) return done(Info(known->second));
    auto& waiting = asked[id];
    waiting.push_back(std::move(done));
    if (waiting.size() > 1) return;
    auto answer = [this, id](Info info) {
        auto all = asked.extract(id);
        if (all.empty()) return;
        for (auto& each : all.mapped()) each(info);
    };
    Protocol::CQueryUserInfo request;
    request.set_uid(id);
    APIManager::Instance().Send(
        *this, request,
        [this, id, answer](const Protocol::SQueryUserInfo& reply) {
            Info info = std::make_shared<Protocol::SQueryUserInfo>(reply);
            UserInfoList[id] = info;
            answer(info);
        },
        [this, id, answer](ErrorCode code, const std::string&, const Protocol::SQueryUserInfo*) {
            if (code == ErrorCode::ParameterError) unknown.insert(id);
            answer(nullptr);
        });
}

void PlayerInfoModel::Like(uint64_t id, std::function<void(ErrorCode)> done) {
    Protocol::CLikeDress request;
    request.set_chat_id(id);
    APIManager::Instance().Send(
        *this, request,
        [this, id, done](const Protocol::SLikeDress&) {
            liked.insert(id);
            if (auto known = UserInfoList.find(id); known != UserInfoList.end()) {
                auto card = std::make_shared<Protocol::SQueryUserInfo>(*known->second);
                card->set_like(card->like() + 1);
                known->second = card;
            }
            done(ErrorCode::Success);
        },
        [this, id, done](ErrorCode code, const std::string&, const Protocol::SLikeDress*) {
            if (code == ErrorCode::GuildHelpRepeatError) liked.insert(id);
            done(code);
        });
}

void PlayerInfoModel::Clear() {
    UserInfoList.clear();
    liked.clear();
    unknown.clear();
}
