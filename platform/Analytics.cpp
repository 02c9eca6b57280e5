#include "platform/Analytics.h"

#include "engine/core/Json.h"
#include "engine/data/Files.h"
#include "platform/PluginsInfoManager.h"

namespace {

class FileAnalytics : public Analytics {
public:
    bool Ready() override { return ready; }
    void SetUser(const std::string& id) override { Add(JsonWriter().Object().Key("user").Value(id).End().Text()); }
    void TrackEvent(const std::string& event, const std::string& value) override {
        Add(JsonWriter().Object().Key("event").Value(event).Key("param").Value(value).End().Text());
    }

private:
    void Add(const std::string& line) const { Files::Append(path, line + "\n"); }

    const std::string path = Files::DataFolder() + "/analytics.log";
    const bool ready = Files::Exists(path) && PluginsInfoManager::Instance().Allows("FireBase");
};

}  // namespace

std::unique_ptr<Analytics> Analytics::Desktop() { return std::make_unique<FileAnalytics>(); }
