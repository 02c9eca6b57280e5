#include "tools/pack/Converter.h"

#include "engine/data/Bundle.h"
#include "engine/data/Digests.h"
#include "engine/data/Files.h"
#include "engine/motion/ClipSet.h"
#include "engine/motion/Skeleton.h"
#include "engine/ui/TemplateSource.h"
#include "tools/pack/Pages.h"
#include "tools/pack/Synth.h"
#include "tools/pack/Tables.h"

#include <filesystem>

namespace {

constexpr std::string_view joinedKinds[] = {"table", "texts", "atlas", "pictures", "sounds", "figure", "animator"};

bool IsJoined(std::string_view kind) { return std::ranges::find(joinedKinds, kind) != std::end(joinedKinds); }

// "a/Notice.xml" -> "a/Notice" and "xml"
std::pair<std::string_view, std::string_view> SplitKind(std::string_view path) {
    size_t dot = path.rfind('.'), slash = path.rfind('/');
    if (dot == path.npos || (slash != path.npos && dot < slash)) return {path, {}};
    return {path.substr(0, dot), path.substr(dot + 1)};
}

AssetRef Make(std::string name, AssetKind kind, std::vector<std::pair<std::string, std::string>> parts) {
    return std::make_shared<Asset>(Asset{std::move(name), kind, std::move(parts)});
}

// The game reads its texts as [{"Key":"world_name_1","Value":"Main Street"}, ...].
std::string Rows(const Members& texts, Faults& faults) {
    JsonWriter writer;
    writer.List();
    for (const Member& text : texts) {
        if (!text.value.IsText()) faults.Add(text.place, fmt::format("\"{}\" is not text", text.name));
        writer.Object().Key("Key").Value(text.name).Key("Value").Value(text.value.Text()).End();
    }
    return writer.End().Take();
}

}  // namespace

bool Converter::IsAssetFolder(std::string_view folder) { return IsJoined(SplitKind(folder).second); }

bool Converter::TakesLong(std::string_view path) {
    if (path.ends_with(".json")) path.remove_suffix(5);
    return path.ends_with(".atlas") || path.ends_with(".pictures") || path.ends_with(".sounds");
}

std::vector<AssetRef> Converter::Convert(const std::string& path) {
    auto [stem, kind] = SplitKind(path);
    if (kind == "json")
        if (auto [shorter, joined] = SplitKind(stem); IsJoined(joined)) std::tie(stem, kind) = std::pair(shorter, joined);
    std::string name(stem.substr(stem.rfind('/') + 1));
    if (IsJoined(kind)) return ConvertJoined(path, name, kind);

    std::optional<Parts> parts;
    if (kind == "xml") parts = ReadTemplate(path);
    else if (kind == "json") parts = ReadJson(path);
    else if (kind == "txt") parts = Parts{{"txt", Files::Read(root + "/" + path).value_or("")}};
    else faults.Add({path}, "unknown kind of file");
    if (!parts) return {};
    return {Make(name, kind == "xml" ? AssetKind::Template : AssetKind::Text, std::move(*parts))};
}

std::optional<Converter::Parts> Converter::ReadTemplate(const std::string& path) {
    std::string whole(SplitKind(path).first);
    auto load = [&](const std::string& name) -> std::optional<TemplateSource::File> {
        std::string file = (name == whole ? name : "Export/" + name) + ".xml";   // the game names pieces without "Export/"
        auto text = Files::Read(root + "/" + file);
        if (!text) return {};
        return TemplateSource::File{file, std::move(*text)};
    };
    TemplateSource source(load, false, [this](const std::string& atlas) { return PicturesOf(atlas); });
    auto xml = source.Expand(whole);
    for (const std::string& problem : source.Problems()) faults.Add(problem);
    if (!xml) return {};
    return Parts{{"xml", std::move(*xml)}};
}

std::optional<Converter::Parts> Converter::ReadJson(const std::string& path) {
    std::string problem;
    auto document = JsonDocument::Parse(Files::Read(root + "/" + path).value_or(""), &problem);
    if (document) return Parts{{"json", document->Root().Write()}};
    faults.AddJson(path, problem);
    return {};
}

// Follows a reference to another file or folder: {"from":"..."}
Members Converter::ReadJoined(const std::string& path) {
    Members members = Members::Read(root, path, faults);
    const Member* other = members.Find("from");
    if (!other || !other->value.IsText()) return members;
    std::string source(other->value.Text());
    if (Files::Exists(root + "/" + source)) return Members::Read(root, source, faults);
    faults.Add(other->place, fmt::format("there is no {}", source));
    return {};
}

const std::set<std::string>* Converter::PicturesOf(const std::string& atlas) {
    if (auto known = pictures.find(atlas); known != pictures.end()) return &known->second;
    std::string path = "Export/SpriteAtlas/" + (atlas.find('/') == atlas.npos ? atlas + "/" + atlas : atlas) + ".atlas";
    if (!Files::Exists(root + "/" + path)) path += ".json";
    if (!Files::Exists(root + "/" + path)) return nullptr;
    std::set<std::string>& names = pictures[atlas];
    for (const Member& picture : ReadJoined(path))
        if (!picture.value["part"]) names.insert(picture.name);
    return &names;
}

// Digest of the code that draws and plays, without its comments; if it changes, all pictures and sounds are made again. Builds run in the
// source folder; without sources, the digest is that of the program.
static std::string CodeDigest() {
    std::string parts;
    for (std::string folder : {"tools/pack", "engine/core", "engine/data", "engine/draw", "engine/sound"})
        for (const FileEntry& file : Files::ListTree(folder)) {
            std::string text = Files::Read(folder + "/" + file.name).value_or("");
            for (size_t note; (note = text.find("//")) != text.npos;) text.erase(note, text.find('\n', note) - note);
            parts += Md5Of(text);
        }
    return Md5Of(parts.empty() ? Files::Read("/proc/self/exe").value_or("") : parts);
}

std::vector<AssetRef> Converter::ConvertJoined(const std::string& path, const std::string& name, std::string_view kind) {
    Members members = ReadJoined(path);
    std::vector<AssetRef> assets;
    if (kind == "table") assets.push_back(Make(name, AssetKind::Text, {{"json", WriteTables(members, faults)}}));
    else if (kind == "texts") assets.push_back(Make(name, AssetKind::Text, {{"json", Rows(members, faults)}}));
    else if (kind == "figure") {
        std::string json = members.Write(), problem;
        if (members.begin() != members.end() && !Skeleton::Read(json, &problem)) faults.Add({path}, problem);
        assets.push_back(Make(name, AssetKind::Skeleton, {{"json", std::move(json)}}));
    } else if (kind == "animator") {
        std::string json = members.Write(), problem;
        if (!ClipSet::Read(json, &problem)) faults.Add({path}, problem);
        assets.push_back(Make(name, AssetKind::Animator, {{"controller", std::move(json)}}));
    } else {
        if (cacheFolder.empty()) return RenderAssets(members, name, kind);
        static const std::string codeDigest = CodeDigest();
        std::string path = cacheFolder + "/" + Md5Of(fmt::format("{} {} {} {}", codeDigest, name, kind, members.Write()));
        if (BundleRef before = Files::Exists(path) ? Bundle::Open(path) : nullptr) {
            std::error_code ignored;
            std::filesystem::last_write_time(path, std::filesystem::file_time_type::clock::now(), ignored);
            return before->All();
        }
        assets = RenderAssets(members, name, kind);
        if (faults.None() && Files::MakeFolders(cacheFolder)) Files::Replace(path, Bundle::Pack(name, assets));
    }
    return assets;
}

std::vector<AssetRef> Converter::RenderAssets(const Members& members, const std::string& name, std::string_view kind) {
    std::vector<AssetRef> assets;
    if (kind == "atlas") assets.push_back(Make(name, AssetKind::Atlas, PackPages(painter.DrawAll(members))));
    else if (kind == "pictures") {
        for (const Picture& picture : painter.DrawAll(members))
            assets.push_back(Make(picture.name, AssetKind::Image, PackPicture(picture)));
    } else {
        for (PlayedSound& sound : PlaySounds(members, faults))
            assets.push_back(Make(sound.name, AssetKind::Audio, {{sound.ending, std::move(sound.file)}}));
    }
    return assets;
}
