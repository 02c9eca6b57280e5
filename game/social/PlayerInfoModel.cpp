#include "game/social/PlayerInfoModel.h"

#include "game/character/role/RoleManager.h"
#include "game/net/APIManager.h"
#include "game/save/StorageCommon.h"
#include "game/ui/EventDispatcher.h"
#include "proto/zq9_api.pb.h"

// The player appears in rankings too, so a change of clothes must show there.
void PlayerInfoModel::Created() {
    Keep(EventDispatcher::Listen([this](const RoleHeadChangeEvent&) { userInfoList.erase(CurrentPlayerId()); }));
}

void PlayerInfoModel::GetUserInfo(uint64_t id, std::function<void(Info)> done) {
    if (auto known = userInfoList.find(id); known != userInfoList.end()) return done(Info(known->second));
    auto& waiting = pending[id];
    waiting.push_back(std::move(done));
    if (waiting.size() > 1) return;
    auto answer = [this, id](Info info) {
        auto all = pending.extract(id);
        if (all.empty()) return;
        for (auto& each : all.mapped()) each(info);
    };
    Protocol::CQueryUserInfo request;
    request.set_uid(id);
    APIManager::Instance().Send(
        *this, request,
        [this, id, answer](const Protocol::SQueryUserInfo& reply) {
            if (reply.uid() != id) return answer(nullptr);   // it is empty, and would hide the player from now on
            auto info = std::make_shared<Protocol::SQueryUserInfo>(reply);
            const auto* own = id == CurrentPlayerId() ? RoleManager::Instance().mainRole() : nullptr;
            if (own) info->set_dress(own->Data().Write());   // the server learns of new clothes only with the player's next save
            userInfoList[id] = info;
            answer(info);
        },
        [this, id, answer](ErrorCode code, const std::string&, const Protocol::SQueryUserInfo*) {
            if (code == ErrorCode::ParameterError) unknown.insert(id);
            answer(nullptr);
        });
}

void PlayerInfoModel::Clear() {
    userInfoList.clear();
    unknown.clear();
}
