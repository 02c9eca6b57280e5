#include "server/Player.h"

#include <charconv>

COLUMNS(StoredProfile, version, force, json)
COLUMNS(Player, id, logins, devices, facebookId, appleId, profile, mails)

Player* FindByToken(Store<Player>& players, std::string_view token, char kind, bool newestOnly) {
    return players.First([&](const Player& player) {
        std::string start = fmt::format("{}-{}-", kind, player.id);
        if (!token.starts_with(start)) return false;
        uint64_t login = 0;
        auto [rest, error] = std::from_chars(token.data() + start.size(), token.data() + token.size(), login);
        if (error != std::errc() || rest != token.data() + token.size()) return false;
        return newestOnly ? login == player.logins : login > 0 && login <= player.logins;
    });
}
