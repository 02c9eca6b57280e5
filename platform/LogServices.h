// Services that collect error reports. The desktop has none: errors only go to this machine's logs (engine/core/CrashReports.h).
#pragma once

#include "engine/core/PerRun.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

enum class UrgentLevel { Crash = 1, Error, Warning, Defect };

struct ErrorReport {
    std::string reason, description, logFilePath, gameVersion, userId, userContact;
    std::vector<std::string> stackTrace;
    UrgentLevel urgentLevel = UrgentLevel::Error;
    int64_t utcTimeInSeconds = 0;
};

class LogProvider {
public:
    virtual ~LogProvider() = default;
    virtual void SendLog(const std::string& file) = 0;
    virtual void SendErrorReport(const ErrorReport& report) = 0;
};

// All registered services. Each gets everything.
class LogServices : public Service<LogServices> {
public:
    void AddService(std::shared_ptr<LogProvider> provider);    // adding one again has no effect
    void DisposePlugin() { providers.clear(); }
    void SendLog(const std::string& file);
    void SendErrorReport(const ErrorReport& report);

private:
    std::vector<std::shared_ptr<LogProvider>> providers;
};
