// How the server answers a request. An answer registers itself and stands with those of its area, in server/answers:
//
//     ANSWER(ClaimMail) {                            // CClaimMail, SClaimMail and their route stand in proto/
//         auto mail = std::ranges::find(visit.player->mails, request.mail_id(), &Mail::mail_id);
//         if (mail == visit.player->mails.end()) return PARAMETER_ERROR;
//         mail->set_mail_status(Mail::CLAIMED);
//         reply.set_mail_id(mail->mail_id());
//         return SUCCESS;
//     }
//
// What it changes in the player, or in any record of the stores, is written before the reply leaves: nothing needs to be
// saved. When it cannot be written, the change is undone and the game gets an error. A reply also leaves with an error, when
// it was filled. A request without an answer of its own gets an empty reply.
#pragma once

#include "proto/Routes.h"
#include "proto/error_code.pb.h"
#include "server/Player.h"
#include "server/ServerSettings.h"

// Times are milliseconds.
constexpr uint64_t second = 1000, minute = 60 * second, hour = 60 * minute, day = 24 * hour;
// Who did not hear that he has got something asks for it again, and his save knows what it has received: so it is remembered for so long.
constexpr uint64_t asksAgain = 14 * day;

struct Visit {
    Player* player = nullptr;          // who asks; none only where the route needs no login
    Stores& stores;                    // what belongs to no single player: visit.stores.Of<Guild>()
    const ServerSettings& settings;
    uint64_t now = 0;                  // milliseconds since 1970, UTC

    // As the clock on the wall shows it, for those who live here.
    float LocalHour(uint64_t at) const;
    std::string LocalDate(uint64_t at) const;   // "2027-03-26"
};

class Answers {
public:
    using Error = Tessaly::Network::API::Protocol::ErrorCode;
    using Run = Error (*)(const std::string& message, std::string& reply, Visit& visit);
    struct Entry {
        Entry(const char* request, Run run);
    };
    static Run Find(std::string_view request);   // "CListMail"; null when it has none

    template <class Request, class Reply, Error (*Answer)(const Request&, Reply&, Visit&)>
    static Error Parsed(const std::string& message, std::string& out, Visit& visit) {
        Request request;
        if (!request.ParseFromString(message)) return Error::PARAMETER_ERROR;
        Reply reply;
        Error error = Answer(request, reply, visit);
        out = reply.SerializeAsString();
        return error;
    }
};

#define ANSWER(Name)                                                                                          \
    static_assert(std::ranges::count(APIEntries, std::string_view("C" #Name), &APIEntry::request) == 1,       \
                  "this request has no route: see proto/Routes.h");                                           \
    Answers::Error Answer##Name(const C##Name&, S##Name&, Visit&);                                            \
    static const Answers::Entry registered##Name("C" #Name, Answers::Parsed<C##Name, S##Name, Answer##Name>); \
    Answers::Error Answer##Name([[maybe_unused]] const C##Name& request, [[maybe_unused]] S##Name& reply,     \
                                [[maybe_unused]] Visit& visit)
