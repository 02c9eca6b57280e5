#include "server/Answer.h"

#include "engine/core/Log.h"
#include "proto/Routes.h"

static std::vector<std::pair<std::string_view, Answers::Run>>& Registered() {
    static auto* all = new std::vector<std::pair<std::string_view, Answers::Run>>;
    return *all;
}

Answers::Entry::Entry(const char* request, Run run) { Registered().emplace_back(request, run); }

Answers::Run Answers::Find(std::string_view request) {
    static const auto byName = [] {
        std::map<std::string_view, Run> made;
        for (auto& [name, run] : Registered()) {
            if (!FindRoute(name)) Log::Error("{} has an answer, but no route", name);
            if (!made.emplace(name, run).second) Log::Error("{} has two answers", name);
        }
        return made;
    }();
    auto found = byName.find(request);
    return found == byName.end() ? nullptr : found->second;
}
