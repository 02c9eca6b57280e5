#include "server/Players.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"

#include <algorithm>
#include <charconv>

COLUMNS(StoredProfile, version, force, json)
COLUMNS(Player, id, logins, devices, facebookId, appleId, profile)

Players::Players(std::string folder) : folder(std::move(folder)) {
    if (this->folder.empty()) return;
    Files::MakeFolders(this->folder);
    for (const FileEntry& file : Files::List(this->folder)) {
        if (!file.name.ends_with(".json")) continue;
        auto text = Files::Read(this->folder + "/" + file.name);
        auto document = JsonDocument::Parse(text.value_or(""));
        Player player;
        ReadContext context;
        if (document && ReadRecord(player, document->Root(), context) && player.id && !Find(player.id)) players.push_back(player);
        else Log::Error("{} is no player {}", file.name, context.problem);
    }
}

template <class Is>
Player* Players::First(Is is) {
    auto found = std::ranges::find_if(players, is);
    return found == players.end() ? nullptr : &*found;
}

Player* Players::Find(uint64_t id) {
    return First([&](const Player& player) { return player.id == id; });
}

Player* Players::FindByDevice(std::string_view device) {
    return First([&](const Player& player) { return std::ranges::count(player.devices, device) > 0; });
}

Player* Players::Find(std::string Player::*link, std::string_view id) {
    return First([&](const Player& player) { return player.*link == id; });
}

Player* Players::FindByToken(std::string_view token, char kind, bool newestOnly) {
    return First([&](const Player& player) {
        std::string start = fmt::format("{}-{}-", kind, player.id);
        if (!token.starts_with(start)) return false;
        uint64_t login = 0;
        auto [rest, error] = std::from_chars(token.data() + start.size(), token.data() + token.size(), login);
        if (error != std::errc() || rest != token.data() + token.size()) return false;
        return newestOnly ? login == player.logins : login > 0 && login <= player.logins;
    });
}

Player& Players::Add() {
    uint64_t last = 0;
    for (const Player& player : players) last = std::max(last, player.id);
    players.emplace_back().id = last + 1;
    return players.back();
}

void Players::GiveDevice(Player& player, const std::string& device) {
    Player* before = FindByDevice(device);
    if (before == &player) return;
    if (before) {
        std::erase(before->devices, device);
        Save(*before);
    }
    player.devices.push_back(device);
}

void Players::Save(const Player& player) const {
    if (folder.empty()) return;
    std::string text;
    WriteRecord(player, text);
    Files::Replace(fmt::format("{}/{}.json", folder, player.id), text, {.secret = true});
}
