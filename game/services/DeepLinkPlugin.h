// Tells the game of each link with a query that opens it, and stores the last query: what it offers may have to wait for the next start.
#pragma once

#include "engine/core/Manager.h"

class DeepLinkPlugin : public Manager<DeepLinkPlugin> {
public:
    static constexpr const char* lastQuery = "DeepLinkRawQueryString";   // preference: the query of the last link

private:
    void Created() override;
    void Step() override;
    static void LinkActivated(const std::string& link);
};
