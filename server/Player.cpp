#include "server/Player.h"

#include <charconv>

COLUMNS(StoredProfile, version, force, json)
COLUMNS(HelperChef, id, name, look)
COLUMNS(TownLife, opened, left, invitedBy, refused, helped, likes, chefs)
COLUMNS(Player, id, logins, devices, facebookId, appleId, groups, iapTotal, lastRequest, lastVisit, profile, mails, town)

void Player::Seen(uint64_t now) {
    constexpr uint64_t minute = 60 * 1000;
    if (now < lastRequest + 5 * minute) return;   // not every request is worth a new file
    if (now > lastRequest + 30 * minute) lastVisit = lastRequest;
    lastRequest = now;
}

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
