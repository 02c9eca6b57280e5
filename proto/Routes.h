// Where each request goes on the game server: one table, read by the game and by the stand-in server. A new request is
//
//     message CListMail {}  message SListMail { ... }                         in proto/mail.proto
//     {.request = "CListMail", .uri = "/api/mail", .method = "GET"},          in proto/Routes.cpp
//     ANSWER(ListMail) { ... }                                                in server/answers/Mail.cpp (see server/Answer.h)
//
// and the game asks it with APIManager::Send<CListMail, SListMail>(...).
#pragma once

#include <string_view>

struct APIEntry {
    std::string_view request;           // the name of its message; the reply's begins with "S" instead
    std::string_view uri;
    std::string_view method = "POST";   // only told to the server: every request travels as a POST
    int timeout = 10;                   // seconds, unless the settings give more
    bool gzip = false;                  // a long message is packed
    bool ignoreAuth = false;            // needs no login
};

// Null when there is none. They live as long as the program.
const APIEntry* FindRoute(std::string_view request);                        // "CListMail"
const APIEntry* FindRoute(std::string_view method, std::string_view uri);   // "GET", "/api/mail"
