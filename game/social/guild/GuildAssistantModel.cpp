/*
 * Keeps the list of guild helpers and makes sure that one who was used isn't offered again.
 * UseHelper moves a helper from the list to `taken` and to the saved UseAssistant ids, which stay
 * there until the server confirms them. GetInfo sends those ids first and asks for the list after
 * that, whether or not the report got through.
 */
#include "game/social/guild/GuildAssistantModel.h"

#include "engine/core/Log.h"
#include "game/core/FindRow.h"
#include "game/core/OwnedBy.h"
#include "game/net/APIManager.h"
#include "game/save/StorageCook.h"
#include "proto/guild_api.pb.h"

namespace Protocol = Tessaly::Network::API::Protocol;

static SavedList<std::string>& Used() { return PlayerSave().Guild.UseAssistant; }

void GuildAssistantModel::GetInfo(Component& owner, std::function<void(const std::vector<GuildHelperInfo>&)> done, bool force) {
    if (known && !force) return done(helpers);
    auto answer = OwnedBy(owner, [done = std::move(done)](std::vector<GuildHelperInfo> all) { done(all); });
    // First reports the helpers already used, or the server would list them again.
    UseHelperToServer([this, answer] {
        APIManager::Instance().Send(
            *this, Protocol::CGetGuildHelperList(),
            [this, answer](const Protocol::SGetGuildHelperList& reply) {
                helpers.clear();
                // Ids still saved are unconfirmed: the report failed, or the helper was used while
                // this request was under way.
                for (const Protocol::GuildHelperInfo& each : reply.list())
                    if (!Used().Contains(each.hid())) helpers.push_back({each.hid(), each.name(), each.dress()});
                known = true;
                answer(helpers);
            },
            [answer](ErrorCode, const std::string&, const Protocol::SGetGuildHelperList*) { answer({}); });
    });
}

std::optional<GuildHelperInfo> GuildAssistantModel::UseHelper(const std::string& hid) {
    if (taken && taken->hid == hid) return taken;
    const GuildHelperInfo* helper = FindRow(helpers, hid, &GuildHelperInfo::hid);
    if (!helper) return {};
    // Copied before the erase, because `helper` points into `helpers`.
    taken = *helper;
    std::erase_if(helpers, [&](const GuildHelperInfo& each) { return each.hid == hid; });
    Used().Add(hid);
    UseHelperToServer({});
    return taken;
}

// Reports the used helpers. Those that the server doesn't confirm are reported again the next time.
void GuildAssistantModel::UseHelperToServer(std::function<void()> done) {
    // A copy, so that the answer removes only the ids that were sent; one added in the meantime
    // stays for the next report.
    std::vector<std::string> used(Used().begin(), Used().end());
    if (used.empty()) {
        if (done) done();
        return;
    }
    Protocol::CUseGuildHelper request;
    for (const std::string& hid : used) request.add_hids(hid);
    APIManager::Instance().Send(
        *this, request,
        [used, done](const Protocol::SUseGuildHelper&) {
            for (const std::string& hid : used) Used().Remove(hid);
            if (done) done();
        },
        [done](ErrorCode code, const std::string& text, const Protocol::SUseGuildHelper*) {
            Log::Info("The guild was not told which helpers were used: {} {}", ToString(code), text);
            if (done) done();
        });
}

// The saved ids are left alone, so unconfirmed helpers are still reported later.
void GuildAssistantModel::Clear() {
    helpers.clear();
    known = false;
    taken.reset();
}
