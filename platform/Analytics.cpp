#include "platform/Analytics.h"

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "platform/PluginsInfoManager.h"

namespace {

class FileAnalytics : public Analytics {
public:
    bool Ready() override { return ready; }
    void TrackEvent(const std::string& event, const std::string& value) override {
        JsonWriter line;
        line.Object().Key("event").Value(event).Key("param").Value(value).End();
        Files::Append(path, line.Text() + "\n");
    }

private:
    const std::string path = Files::DataFolder() + "/analytics.log";
    const bool ready = Files::Exists(path) && PluginsInfoManager::Instance().Allows("FireBase");
};

}  // namespace

std::unique_ptr<Analytics> Analytics::Desktop() { return std::make_unique<FileAnalytics>(); }
