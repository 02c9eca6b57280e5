// How the server answers a request. An answer registers itself and is defined with the others of its area, in server/answers:
//
//     ANSWER(ClaimMail) {                            // CClaimMail, SClaimMail and their route are in proto/
//         auto mail = std::ranges::find(visit.player->mails, request.mail_id(), &Mail::mail_id);
//         if (mail == visit.player->mails.end()) return PARAMETER_ERROR;
//         mail->set_mail_status(Mail::CLAIMED);
//         reply.set_mail_id(mail->mail_id());
//         return SUCCESS;
//     }
//
// Changes to the player, or to any record of the stores, are written before the reply is sent: an answer needn't save anything. If writing
// fails, the changes are undone and the game gets an error. If an answer returns an error, what it has filled in is sent all the same. A
// request without an answer of its own gets an empty reply.
#pragma once

#include "proto/Routes.h"
#include "proto/error_code.pb.h"
#include "server/Player.h"
#include "server/ServerSettings.h"

// Times are milliseconds.
constexpr uint64_t second = 1000, minute = 60 * second, hour = 60 * minute, day = 24 * hour;
// How long a claimed item can be claimed again. A game that missed the reply repeats the claim; its save knows what it has received.
constexpr uint64_t claimRetryTime = 14 * day;

struct Visit {
    Player* player = nullptr;          // who sent the request; null only where no login is needed
    Stores& stores;                    // everything that belongs to no single player: visit.stores.Of<Guild>()
    const ServerSettings& settings;
    uint64_t now = 0;                  // milliseconds since 1970, UTC

    // By the player's clock, for all that comes once a day or at an hour: in UTC, a new day begins in the middle of New York's evenings.
    uint64_t LocalTime(uint64_t at) const;      // what it shows, in the same unit: LocalTime(at) / day is that day's number
    uint64_t Midnight(uint64_t at) const;       // when that day began
    float LocalHour(uint64_t at) const;         // with its minutes as a fraction
    std::string LocalDate(uint64_t at) const;   // "2027-03-26"
};

class Answers {
public:
    using Error = Tessaly::Network::API::Protocol::ErrorCode;
    using Run = Error (*)(const std::string& message, std::string& reply, Visit& visit);
    struct Entry {
        Entry(const char* request, Run run);
    };
    static Run Find(std::string_view request);   // "CListMail"; null if it has no answer

    template <class Request, class Reply, Error (*Answer)(const Request&, Reply&, Visit&)>
    static Error ParseAndRun(const std::string& message, std::string& out, Visit& visit) {
        Request request;
        if (!request.ParseFromString(message)) return Error::PARAMETER_ERROR;
        Reply reply;
        Error error = Answer(request, reply, visit);
        out = reply.SerializeAsString();
        return error;
    }
};

#define ANSWER(Name)                                                                                               \
    static_assert(std::ranges::count(APIEntries, std::string_view("C" #Name), &APIEntry::request) == 1,            \
                  "this request has no route: see proto/Routes.h");                                                \
    Answers::Error Answer##Name(const C##Name&, S##Name&, Visit&);                                                 \
    static const Answers::Entry registered##Name("C" #Name, Answers::ParseAndRun<C##Name, S##Name, Answer##Name>); \
    Answers::Error Answer##Name([[maybe_unused]] const C##Name& request, [[maybe_unused]] S##Name& reply,          \
                                [[maybe_unused]] Visit& visit)
