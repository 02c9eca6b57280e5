#include "platform/Attribution.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/MainLoop.h"
#include "platform/PluginsInfoManager.h"

namespace {

struct AttributionSettings {
    std::map<std::string, std::string> Events;
    std::string Tracker, ClickLabel, TrackerAddress;
};

class FileAttribution : public Attribution {
public:
    FileAttribution() {
        const PluginsInfoManager& plugins = PluginsInfoManager::Instance();
        account = plugins.GetPluginConfig("Adjust");
        ready = static_cast<bool>(account);
        if (!plugins.Allows("Adjust")) return;
        std::optional<std::string> text = Files::Read(Files::DataFolder() + "/attribution.json");
        if (!text) return;
        std::string fault;
        std::optional<JsonDocument> file = JsonDocument::Parse(*text, &fault);
        if (!file) {
            Log::Warning("attribution.json: {}", fault);
            return;
        }
        Json root = file->Root(), events = root["Events"];
        for (size_t i = 0; i < events.Size(); ++i) {
            auto [name, token] = events.At(i);
            settings.Events[std::string(name)] = token.Text();
        }
        settings.Tracker = root["Tracker"].Text();
        settings.ClickLabel = root["ClickLabel"].Text();
        settings.TrackerAddress = root["TrackerAddress"].Text();
        ready = true;
    }

    bool Ready() override { return ready; }
    void Start(std::function<void(const AdjustAttribution&)> known) override {
        if (settings.Tracker.empty()) return;
        MainLoop::Instance().Post([this, known = std::move(known)] { known({.trackerName = settings.Tracker, .clickLabel = settings.ClickLabel}); });
    }
    std::string Token(const std::string& event) override {
        auto found = settings.Events.find(event);
        return found == settings.Events.end() ? PluginsInfoManager::ValueOf(account["events"], event) : found->second;
    }
    std::string TrackerUrl(const std::string& tracker) override {
        return settings.TrackerAddress.empty() ? "" : settings.TrackerAddress + PluginsInfoManager::ValueOf(account["trackers"], tracker);
    }
    void Send(const AttributionEvent& event) override {
        JsonWriter line;
        line.Object().Key("token").Value(event.Token);
        if (!event.Currency.empty()) {
            line.Key("price").Value(event.Price).Key("currency").Value(event.Currency);
            line.Key("transaction").Value(event.TransactionId);
        }
        auto all = event.Parameters;
        all.insert(parameters.begin(), parameters.end());
        line.Key("parameters").Object();
        for (const auto& [key, value] : all) line.Key(key).Value(value);
        line.End().End();
        Files::Append(Files::DataFolder() + "/attribution.log", line.Text() + "\n");
    }
    void SetParameter(const std::string& key, const std::string& value) override { parameters[key] = value; }
    void SetPushToken(const std::string&) override {}
    std::string DeviceId() override { return {}; }

private:
    bool ready = false;
    Json account;                                    // from PluginsConfig.txt, if that lists the service
    AttributionSettings settings;
    std::map<std::string, std::string> parameters;
};

}  // namespace

std::unique_ptr<Attribution> Attribution::Desktop() { return std::make_unique<FileAttribution>(); }
