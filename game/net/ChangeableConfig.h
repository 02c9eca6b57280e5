// What can be changed remotely, without a new version of the game: texts that replace the packed ones, and the test group to which this
// player belongs.
#pragma once

#include "engine/core/Manager.h"

#include <optional>
#include <string>
#include <unordered_map>

class ChangeableConfig : public Manager<ChangeableConfig> {
public:
    // ---- Values
    // Remembers `value` as the default for the key. Returns the remote value, or else the default; nothing if `key` or `value` is empty.
    std::optional<std::string> AddChangeableConfig(const std::string& key, const std::string& value);
    std::optional<std::string> GetRemoteStringValue(const std::string& key) const;   // or the default

    // Asks for new values, but at most every 12 hours unless `fetchImmediately` or in a development build. Returns false if there is no
    // remote service; otherwise `finished` runs in a later frame, whatever the result.
    bool FetchDataAsync(bool fetchImmediately, std::function<void()> finished = {});
    bool HasNewRemoteData = false;                               // new ones have come in this run
    bool EnableDefaultConfig() const { return true; }

    // ---- The group
    std::string GetGroups() const;                               // the one that the server has named, else the remote one; may be empty
    // Called with the server's answer. Empty: not a target player any more, but the last group is reported until the game ends.
    void SetGroupId(const std::string& groupId);
    bool IsTargetPlayer() const;                                 // whether the server has given one, in this run or an earlier one
    void ForgetPlayer();                                         // called when another player has logged in

private:
    void OnFetchSuccess();
    void AskForGroup();

    std::string currentGroupId;
    bool isTarget = false;
    std::unordered_map<std::string, std::string> defaults;
};
