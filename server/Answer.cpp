#include "server/Answer.h"

static std::vector<std::pair<std::string_view, Answers::Run>>& Registered() {
    static auto* all = new std::vector<std::pair<std::string_view, Answers::Run>>;
    return *all;
}

Answers::Entry::Entry(const char* request, Run run) { Registered().emplace_back(request, run); }

Answers::Run Answers::Find(std::string_view request) {
    static const std::map<std::string_view, Run> byName(Registered().begin(), Registered().end());
    auto found = byName.find(request);
    return found == byName.end() ? nullptr : found->second;
}
