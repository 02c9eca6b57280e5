// Tells the game of each link that leads into it, and keeps the last one: what it promises may have to wait for the next start.
#pragma once

#include "engine/core/Manager.h"

class DeepLinkPlugin : public Manager<DeepLinkPlugin> {
public:
    static constexpr const char* lastQuery = "DeepLinkRawQueryString";   // preference: its names and values

private:
    void Created() override;
    void Step() override;
    static void LinkActivated(const std::string& link);
};
