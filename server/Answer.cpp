#include "server/Answer.h"

#include <ctime>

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

static std::tm LocalTime(const Visit& visit, uint64_t at) {
    auto seconds = static_cast<std::time_t>(at / 1000);
    std::tm time{};
    if (visit.settings.utc) gmtime_r(&seconds, &time);
    else localtime_r(&seconds, &time);
    return time;
}

float Visit::LocalHour(uint64_t at) const {
    std::tm time = LocalTime(*this, at);
    return static_cast<float>(time.tm_hour) + static_cast<float>(time.tm_min) / 60;
}

std::string Visit::LocalDate(uint64_t at) const {
    std::tm time = LocalTime(*this, at);
    return fmt::format("{:04}-{:02}-{:02}", time.tm_year + 1900, time.tm_mon + 1, time.tm_mday);
}
