// The routes of proto/Routes.h, as far as this game's settings allow them.
#pragma once

#include "proto/Routes.h"

class APIConfig {
public:
    // By the name of the request's message, such as "CGetProfile"; null when it has no route.
    static const APIEntry* Find(std::string_view request);
};
