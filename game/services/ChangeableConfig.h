// What changes from afar, without a new version of the game: texts that take the place of the packed ones, and the group of
// players that tries things out together with this one.
#pragma once

#include "engine/core/Manager.h"

#include <optional>
#include <string>
#include <unordered_map>

class ChangeableConfig : public Manager<ChangeableConfig> {
public:
    // ---- Values
    // Remembers `value` as the default of the key, and answers with the value from afar when there is one. None when either is
    // empty.
    std::optional<std::string> AddChangeableConfig(const std::string& key, const std::string& value);
    std::optional<std::string> GetRemoteStringValue(const std::string& key) const;   // or the default

    // Asks for new values, but at most every 12 hours unless it is to be now. False when there is nobody to ask; else `finished`
    // runs in a later frame, whatever came.
    bool FetchDataAsync(bool fetchImmediately, std::function<void()> finished = {});
    bool HasNewRemoteData = false;                               // since some have come in this run
    bool EnableDefaultConfig() const { return true; }

    // ---- The group
    std::string GetGroups() const;                               // the server's, else the one from afar; empty for none
    void SetGroupId(const std::string& groupId);                 // as the server says; empty: no group any more
    bool IsTargetPlayer() const;                                 // whether the server gave one, now or in the last run
    void ForgetPlayer();                                         // another one has logged in

private:
    void OnFetchSuccess();
    void AskForGroup();

    std::string m_groupId;
    bool m_isTarget = false;
    std::unordered_map<std::string, std::string> defaults;
};
