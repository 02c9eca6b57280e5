// Remote configuration values set by a test: RemoteValues::Use()["game"] = text;
#pragma once

#include "platform/RemoteConfiguration.h"

#include <map>

struct RemoteValues : RemoteConfiguration {
    using Values = std::map<std::string, std::string>;

    static Values& Use() {
        if (auto* used = dynamic_cast<RemoteValues*>(&RemoteConfiguration::Instance())) return used->values;
        auto service = std::make_unique<RemoteValues>();
        Values& values = service->values;
        RemoteConfiguration::Use(std::move(service));
        return values;
    }

    bool Ready() override { return true; }
    std::string Text(const std::string& key) override { return values[key]; }

    Values values;
};
