// Letters to the player: from people of the town and friends (server/people), and those that everybody gets for a limited time
// (server/seasons/mails, where "config" is the Mail). The latter disappear with their season unless they have "stays", and "after" delays
// them until the player has been here for that many days.
#include "server/Answer.h"

#include "proto/mail.pb.h"
#include "server/Seasons.h"

#include <ranges>

using namespace Tessaly::Network::API::Protocol;

// Sends each letter once to each player, and at most one of each kind a day.
static void SendOnce(Visit& visit, const std::string& kind, const std::string& name, Mail mail) {
    Player& player = *visit.player;
    for (const auto& [other, sent] : player.letters)
        if (other == kind + name || (other.starts_with(kind) && visit.LocalDate(sent) == visit.LocalDate(visit.now))) return;
    player.letters[kind + name] = visit.now;
    mail.set_mail_id(fmt::format("{}-{}", name, visit.now));
    mail.set_player_id(player.id);
    player.mails.push_back(std::move(mail));
}

static void SendDueLetters(Visit& visit) {
    Player& player = *visit.player;
    if (!player.since || player.since > visit.now) player.since = visit.now;   // the clock may have been ahead on the first day
    const int days = static_cast<int>(visit.LocalTime(visit.now) / day - visit.LocalTime(player.since) / day);
    const std::string today = visit.LocalDate(visit.now);
    for (const RunningSeason& season : FindSeasons(visit, "mails")) {
        Mail mail;
        if (days < season.file["after"].Int() || !ReadConfig(season, mail)) continue;
        if (!season.file["stays"].Bool()) mail.set_expire(season.end);
        SendOnce(visit, "season" + season.id + "/", season.id, std::move(mail));
    }

    const People::Tables& people = visit.settings.people;
    auto runs = [&](const std::string& feast) {
        return std::ranges::any_of(people.Of<People::Talk>().feasts, [&](const People::Feast& each) { return each.say == feast && each.Runs(today); });
    };
    for (const People::Letter& letter : people.Of<People::Letters>().letters) {
        if (letter.day && *letter.day <= days) SendOnce(visit, "day/", letter.name, letter.mail);
        if (!letter.feast.empty() && runs(letter.feast)) SendOnce(visit, "feast/", letter.name + today.substr(0, 4), letter.mail);
    }
    const SocialAccount* account = visit.settings.FindAccount(&SocialAccount::id, player.facebookId);
    if (!account) return;
    for (const People::Friend& from : people.Of<People::Friends>().friends) {
        if (!std::ranges::count(account->friends, from.id)) continue;
        for (const People::Letter& card : from.cards)
            if (card.day && *card.day <= days) SendOnce(visit, "card/", fmt::format("{}-{}", from.id, *card.day), card.mail);
    }
}

// Newest first.
ANSWER(ListMail) {
    SendDueLetters(visit);
    auto& mails = visit.player->mails;
    // The player may have an expired letter open and claim it. An unclaimed one is kept longer, in case this machine's clock is only ahead.
    auto kept = [](const Mail& mail) { return mail.mail_status() == Mail::SENT ? 1000 * day : day; };
    std::erase_if(mails, [&](const Mail& mail) { return mail.expire() && mail.expire() + kept(mail) < visit.now; });
    for (const Mail& mail : std::views::reverse(mails))
        if (!mail.expire() || visit.now < mail.expire()) *reply.add_mails() = mail;
    return SUCCESS;
}

// The game pays out the letter's rewards when the reply names it.
ANSWER(ClaimMail) {
    auto mail = std::ranges::find(visit.player->mails, request.mail_id(), &Mail::mail_id);
    if (mail == visit.player->mails.end()) return PARAMETER_ERROR;
    if (mail->mail_status() == Mail::SENT) mail->set_expire(visit.now + claimRetryTime);
    mail->set_mail_status(Mail::CLAIMED);
    reply.set_mail_id(mail->mail_id());
    return SUCCESS;
}
