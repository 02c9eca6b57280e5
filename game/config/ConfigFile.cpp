#include "game/config/ConfigFile.h"

#include "engine/core/Log.h"
#include "game/net/ChangeableConfig.h"

// What is wrong with the text; empty if `fill` could read it. `ignored` gets what has no effect.
static std::string Fault(std::string_view text, const std::function<void(TableReader&)>& fill, std::string* ignored = nullptr) {
    std::string problem;
    std::optional<JsonDocument> document = JsonDocument::Parse(text, &problem);
    if (!document) return problem;
    TableReader file(document->Root());
    fill(file);
    if (ignored) *ignored = file.Ignored();
    return file.Problem();
}

ConfigFile::ConfigFile(const std::string& path, const std::string& remoteKey)
    : path(path), remoteKey(remoteKey), asset(Assets::Instance().Find(path, AssetKind::Text)) {
    if (remoteKey.empty()) return;
    std::string packed(PackedText());
    remote = ChangeableConfig::Instance().AddChangeableConfig(remoteKey, packed).value_or("");
    if (remote == packed) remote.clear();
}

ConfigFile ConfigFile::BuiltIn(const std::string& path) {
    return ConfigFile(path, Assets::Instance().FindBuiltIn(path, AssetKind::Text));
}

ConfigFile ConfigFile::FromText(const std::string& name, std::string text) {
    ConfigFile file("", AssetRef());
    file.remoteKey = name;
    file.remote = std::move(text);
    return file;
}

bool ConfigFile::ReadRemote(const Fill& fill) const {
    if (remote.empty() && !path.empty()) return false;
    std::string ignored;
    std::string fault = Fault(remote, fill, &ignored);
    if (!fault.empty()) Log::Warning("The remote config \"{}\" is not used: {}", remoteKey, fault);
    else if (!ignored.empty()) Log::Info("Part of the remote config \"{}\" is ignored: {}", remoteKey, ignored);
    return fault.empty();
}

// The built-in text, even if a newer one has been downloaded.
static std::string BuiltInText(const std::string& path) {
    Assets installed;                                // its own, because this may be any thread
    AssetRef asset = installed.FindBuiltIn(path, AssetKind::Text);
    if (!asset) asset = installed.FindInstalled(path, AssetKind::Text);
    return asset ? std::string(asset->First()) : "";
}

bool ConfigFile::ReadPacked(const Fill& fill) const {
    if (path.empty()) return false;
    std::string ignored;
    std::string fault = PackedText().empty() ? "it is missing or empty" : Fault(PackedText(), fill, &ignored);
    if (!fault.empty()) Log::Error("The tables \"{}\" cannot be read: {}", path, fault);
    else if (!ignored.empty()) Log::Warning("Part of the tables \"{}\" is ignored: {}", path, ignored);
    if (fault.empty()) return true;
    // If downloaded tables are faulty, the built-in ones are used.
    std::string first = BuiltInText(path);
    return !first.empty() && first != PackedText() && Fault(first, fill).empty();
}
