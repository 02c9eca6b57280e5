#include "server/Answer.h"

#include <fmt/chrono.h>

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

uint64_t Visit::LocalTime(uint64_t at) const {
    auto seconds = static_cast<std::time_t>(at / second);
    std::tm time{};
    if (!settings.utc) localtime_r(&seconds, &time);
    return at + static_cast<uint64_t>(time.tm_gmtoff) * second;
}

uint64_t Visit::Midnight(uint64_t at) const { return at - LocalTime(at) % day; }

float Visit::LocalHour(uint64_t at) const { return static_cast<float>(LocalTime(at) % day) / hour; }

std::string Visit::LocalDate(uint64_t at) const {
    return fmt::format("{:%F}", fmt::gmtime(static_cast<std::time_t>(LocalTime(at) / second)));
}
