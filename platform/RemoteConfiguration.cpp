/*
 * Supplies configuration texts by key, on the desktop from "remote.json" in the player's data
 * folder. If the file exists, the constructor reads it and logs any fault; Fetch reads it again
 * from the main loop and passes the fault to `done`, empty on success. Read fills a new map and
 * puts it in place only at the end, so a failed read keeps the old values.
 */
#include "platform/RemoteConfiguration.h"

#include "engine/core/Ascii.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/MainLoop.h"

#include <unordered_map>

// Ignores case, so "TRUE" and "Yes" count. Any other text is false, including the empty one that
// the file version returns for an unknown key.
bool RemoteConfiguration::IsTrue(const std::string& key) {
    std::string text = LowerCase(Text(key));
    return text == "true" || text == "1" || text == "yes" || text == "on";
}

// By default there is nothing to fetch, so this reports success.
void RemoteConfiguration::Fetch(float, std::function<void(const std::string&)> done) {
    MainLoop::Instance().Post([done = std::move(done)] { done(""); });
}

namespace {

class FileRemoteConfiguration : public RemoteConfiguration {
public:
    FileRemoteConfiguration() : folder(Files::DataFolder() + "/"), ready(Files::Exists(folder + "remote.json")) {
        if (!ready) return;
        std::string fault = Read();
        if (!fault.empty()) Log::Warning("remote.json: {}", fault);
    }

    bool Ready() override { return ready; }
    std::string Text(const std::string& key) override {
        auto value = values.find(key);
        return value == values.end() ? "" : value->second;
    }
    void Fetch(float, std::function<void(const std::string&)> done) override {   // always reads the file again
        MainLoop::Instance().Post([this, done = std::move(done)] { done(Read()); });
    }
    int Revision() override { return revision; }

private:
    std::string Read() {
        std::string fault;
        std::optional<JsonDocument> file = JsonDocument::Parse(Files::Read(folder + "remote.json").value_or(""), &fault);
        if (!file) return fault;
        std::unordered_map<std::string, std::string> read;
        for (size_t i = 0; i < file->Root().Size(); ++i) {
            auto [key, value] = file->Root().At(i);
            // An entry such as {"file": "levels.json"} takes its text from that file in the same
            // folder, or is empty if it can't be read. A name like "sub/levels.json" is refused,
            // and one refused name rejects the whole read.
            std::string_view beside = value["file"].Text();
            if (!beside.empty() && (beside.find('/') != beside.npos || !IsSafeRelativePath(beside)))
                return fmt::format("{} is not a file name", beside);
            read[std::string(key)] = beside.empty() ? value.AsPlainText() : Files::Read(folder + std::string(beside)).value_or("");
        }
        // Compared before the new map moves in; reading the same content again leaves the revision
        // as it is.
        if (read != values) ++revision;
        values = std::move(read);
        return {};
    }

    std::string folder;
    bool ready;
    std::unordered_map<std::string, std::string> values;
    int revision = 0;
};

}  // namespace

std::unique_ptr<RemoteConfiguration> RemoteConfiguration::Desktop() { return std::make_unique<FileRemoteConfiguration>(); }
