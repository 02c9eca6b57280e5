#include "server/Player.h"

#include <charconv>
#include <random>

COLUMNS(Invited, id, since, finished)
COLUMNS(Player, id, logins, secret, devices, facebookId, appleId, groups, iapTotal, lastRequest, lastVisit, profile, mails, since,
        letters, coupons, gifts, support, supportAnswered, invited)

void Player::NoteRequest(uint64_t now) {
    constexpr uint64_t minute = 60 * 1000;
    if (now < lastRequest + 5 * minute && lastRequest < now + 5 * minute) return;   // avoids rewriting the player's file at every request
    // If this machine's clock was wrong, that must not look like a long absence.
    if (now > lastRequest + 30 * minute) lastVisit = lastVisit > now ? lastRequest : std::max(lastVisit, lastRequest);
    lastRequest = now;
}

std::string TokenOf(Player& player, char kind) {
    std::random_device chance;
    if (player.secret.empty())
        for (int part = 0; part < 4; ++part) player.secret += fmt::format("{:08x}", chance());
    return fmt::format("{}-{}-{}-{}", kind, player.id, player.logins, player.secret);
}

Player* FindByToken(Store<Player>& players, std::string_view token, char kind, bool newestOnly) {
    return players.First([&](const Player& player) {
        std::string start = fmt::format("{}-{}-", kind, player.id), end = "-" + player.secret;
        if (player.secret.empty() || !token.starts_with(start) || !token.ends_with(end) || token.size() <= start.size() + end.size()) return false;
        std::string_view number = token.substr(start.size(), token.size() - start.size() - end.size());
        uint64_t login = 0;
        auto [rest, error] = std::from_chars(number.data(), number.data() + number.size(), login);
        if (error != std::errc() || rest != number.data() + number.size()) return false;
        return newestOnly ? login == player.logins : login > 0 && login <= player.logins;
    });
}
