// The support. It answers after ten seconds, from server/people/support.json, and says that it is made up.
#include "server/Answer.h"

#include "engine/core/Ascii.h"
#include "engine/data/Utf8.h"
#include "proto/user_complain.pb.h"
#include "server/Guild.h"
#include "server/PlayerCard.h"
#include "server/Townsfolk.h"

using namespace Tessaly::Network::API::Protocol;

static constexpr uint64_t replyDelay = 10'000;
static constexpr size_t maxMessages = 200;                // messages of both sides
static constexpr size_t longest = 2000;                   // characters in a message, as in the game

static bool Mentions(const std::string& letter, const People::SupportAnswer& answer) {
    return std::ranges::any_of(answer.words, [&](const std::string& word) {
        for (size_t at = letter.find(word); at != letter.npos; at = letter.find(word, at + 1))
            if (at == 0 || !std::isalnum(static_cast<unsigned char>(letter[at - 1]))) return true;   // "bot" is not in "robot"
        return false;
    });
}

static std::string AnswerTo(const Visit& visit, const std::string& letter, bool first) {
    const auto& support = visit.settings.people.Of<People::Support>();
    if (support.answers.empty()) return {};
    std::string words = LowerCase(letter);
    const People::Answer* inGuild = FindAnswer(visit.settings.people.Of<People::Talk>(), letter);
    auto fits = [&](const People::SupportAnswer& each) {   // who is in danger is recognised by the same words as in a guild
        return each.about == "care" ? inGuild && inGuild->about == "care" : Mentions(words, each);
    };
    auto found = std::ranges::find_if(support.answers, fits);
    const People::SupportAnswer& answer = found == support.answers.end() ? support.answers.back() : *found;
    const std::string locale = LocaleOf(*visit.player);
    std::string text = TextIn({{"en", answer.en}, {"de", answer.de}}, locale);
    constexpr std::string_view folders = "{folders}";
    if (size_t at = text.find(folders); at != text.npos) text.replace(at, folders.size(), visit.settings.folders);
    return first ? TextIn(support.first, locale) + "\n\n" + text : text;
}

// One answer for all messages since the last reply.
static void ReplyIfDue(Visit& visit) {
    auto& talk = visit.player->support;
    if (talk.empty() || talk.back().message_type() != UserComplainMessage::COMPLAIN) return;
    if (visit.now - talk.back().created_at() < replyDelay) return;   // large if the clock was ahead when the message was sent
    std::string letters;
    bool first = true;
    for (const UserComplainMessage& message : talk) {
        bool fromPlayer = message.message_type() == UserComplainMessage::COMPLAIN;
        letters = fromPlayer ? letters + message.message() + "\n" : "";
        first = first && fromPlayer;
    }
    std::string text = AnswerTo(visit, letters, first);
    if (text.empty()) return;
    UserComplainMessage& answer = talk.emplace_back();
    answer.set_message_type(UserComplainMessage::REPLY);
    answer.set_message(text);
    answer.set_created_at(visit.now);
    visit.player->supportAnswered = true;
}

ANSWER(SendUserComplainMessage) {
    auto& talk = visit.player->support;
    const UserComplainMessage& letter = request.message();
    if (letter.message().empty() || Utf16Length(letter.message()) > longest) return PARAMETER_ERROR;
    // A repeated message means that the game missed the reply to the first.
    if (!talk.empty() && talk.back().message() == letter.message() && talk.back().message_type() == UserComplainMessage::COMPLAIN) return SUCCESS;
    talk.push_back(letter);
    talk.back().set_message_type(UserComplainMessage::COMPLAIN);
    talk.back().set_created_at(visit.now);
    if (talk.size() > maxMessages) talk.erase(talk.begin(), talk.end() - maxMessages);
    return SUCCESS;
}

ANSWER(ListUserComplainMessage) {
    ReplyIfDue(visit);
    visit.player->supportAnswered = false;
    for (const UserComplainMessage& message : visit.player->support) *reply.add_messages() = message;
    return SUCCESS;
}

ANSWER(CheckUserComplainMessage) {
    ReplyIfDue(visit);
    reply.set_result(visit.player->supportAnswered);
    return SUCCESS;
}
