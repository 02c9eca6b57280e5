/*
 * Answers configuration texts from the remote configuration first and from registered defaults
 * second, and keeps the player's test group. After a successful fetch, if a group is known,
 * AskForGroup asks the server a little later; SetGroupId stores the answer in the preferences and
 * passes it to Attribution when that is ready.
 */
#include "game/net/ChangeableConfig.h"

#include "engine/core/Log.h"
#include "engine/data/Preferences.h"
#include "game/core/DelayActionManager.h"
#include "game/net/APIManager.h"
#include "platform/Analytics.h"
#include "platform/Attribution.h"
#include "platform/RemoteConfiguration.h"
#include "proto/account.pb.h"

using Tessaly::Network::API::Protocol::CGetTestGroups, Tessaly::Network::API::Protocol::SGetTestGroups;

static constexpr const char* groupKey = "group";
static constexpr float halfADay = 12 * 60 * 60;

static std::string RemoteText(const std::string& key) {
    RemoteConfiguration& remote = RemoteConfiguration::Instance();
    // An empty text stands both for a service that is not ready and for a key without a value, so
    // callers fall back alike.
    return remote.Ready() ? remote.Text(key) : "";
}

// ---- Values

std::optional<std::string> ChangeableConfig::AddChangeableConfig(const std::string& key, const std::string& value) {
    if (key.empty() || value.empty()) return std::nullopt;
    // Kept even when a remote value wins, since GetRemoteStringValue falls back on it whenever the
    // remote text is empty.
    defaults[key] = value;
    std::string remote = RemoteText(key);
    return remote.empty() ? value : remote;
}

std::optional<std::string> ChangeableConfig::GetRemoteStringValue(const std::string& key) const {
    if (key.empty()) {
        Log::Warning("ChangeableConfig: key must not be null or empty");
        return std::nullopt;
    }
    if (std::string remote = RemoteText(key); !remote.empty()) return remote;
    auto known = defaults.find(key);
    return known == defaults.end() ? std::nullopt : std::optional(known->second);
}

bool ChangeableConfig::FetchDataAsync(bool fetchImmediately, std::function<void()> finished) {
    RemoteConfiguration& remote = RemoteConfiguration::Instance();
    if (!remote.Ready()) {
        Log::Info("There is no remote configuration");
        // In this case `finished` is not called, so the caller has to go on by itself. After a
        // fetch it is called for failure and success alike.
        return false;
    }
    remote.Fetch(DEVELOPMENT || fetchImmediately ? 0 : halfADay, [self = Ref(this), finished = std::move(finished)](const std::string& fault) {
        if (!fault.empty()) Log::Warning("The remote configuration was not updated: {}", fault);
        else if (self) self->OnFetchSuccess();
        if (finished) finished();
    });
    return true;
}

void ChangeableConfig::OnFetchSuccess() {
    HasNewRemoteData = true;
    currentGroupId = GetGroups();
    Analytics& analytics = Analytics::Instance();
    if (RemoteConfiguration::Instance().IsTrue("marketing_purchase_probability_most_likely") && analytics.Ready())
        analytics.TrackEvent("prediction_payer", "");
    // Fetches that succeed within a second of each other lead to a single request.
    if (!currentGroupId.empty()) DelayActionManager::Instance().DebounceInMainThread("test group", 1, [] { Instance().AskForGroup(); });
}

// ---- The group

std::string ChangeableConfig::GetGroups() const { return currentGroupId.empty() ? RemoteText(groupKey) : currentGroupId; }

void ChangeableConfig::AskForGroup() {
    APIManager::Instance().Send(
        *this, CGetTestGroups(),
        [this](const SGetTestGroups& reply) {
            // Only the first group counts, and an empty reply leaves the present one in place.
            if (reply.group_ids_size() > 0) SetGroupId(reply.group_ids(0));
        },
        [](ErrorCode, const std::string& text, const SGetTestGroups*) { Log::Info("No test groups: {}", text); });
}

void ChangeableConfig::SetGroupId(const std::string& groupId) {
    isTarget = !groupId.empty();
    // Leaves currentGroupId as it was, which is why ForgetPlayer clears that itself.
    if (!isTarget) return Preferences::Instance().Delete(groupKey);
    currentGroupId = groupId;
    Preferences::Instance().SetText(groupKey, groupId);
    if (!Attribution::Instance().Ready()) return;
    Attribution::Instance().SetParameter("abtests", groupId);
    Log::Info("Sync ABTest to adjust {}", groupId);
}

// The preference answers for a group stored in an earlier run, before SetGroupId is called in this
// one.
bool ChangeableConfig::IsTargetPlayer() const { return isTarget || !Preferences::Instance().GetText(groupKey).empty(); }

void ChangeableConfig::ForgetPlayer() {
    currentGroupId.clear();
    SetGroupId("");
}
