/*
 * Hands logs and error reports to the registered providers, in the order in which they were added.
 */
#include "platform/LogServices.h"

void LogServices::AddService(std::shared_ptr<LogProvider> provider) {
    if (provider && std::ranges::find(providers, provider) == providers.end()) providers.push_back(std::move(provider));
}

void LogServices::SendLog(const std::string& file) {
    // Goes through a copy, as a provider may change the list during the call.
    for (auto& provider : std::vector(providers)) provider->SendLog(file);
}

void LogServices::SendErrorReport(const ErrorReport& report) {
    for (auto& provider : std::vector(providers)) provider->SendErrorReport(report);
}
