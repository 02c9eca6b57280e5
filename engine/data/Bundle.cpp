#include "engine/data/Bundle.h"

#include "engine/core/Ascii.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/data/Ciphers.h"
#include "engine/data/Digests.h"
#include "engine/data/Files.h"

namespace {

constexpr std::string_view mark = "PAK1";
constexpr size_t sealSize = 16, headSize = 4 + 4 + sealSize;
constexpr uint32_t enciphered = 1;

PerRun<std::string> secretOfRun;

void AppendSize(std::string& out, size_t number) {
    for (int shift = 0; shift < 32; shift += 8) out += static_cast<char>(number >> shift & 255);
}

uint32_t NumberAt(std::string_view bytes, size_t at) {
    uint32_t number = 0;
    for (size_t i = 4; i-- > 0;) number = number << 8 | static_cast<uint8_t>(bytes[at + i]);
    return number;
}

// A digest of the content, so that the same assets give the same file. It is also the cipher's first vector.
std::string SealOf(const std::string& key, std::string_view payload) { return Sha256Bytes(key, payload).substr(0, sealSize); }

}  // namespace

std::string Bundle::Pack(std::string_view name, std::vector<AssetRef> assets, std::string_view secret) {
    auto order = [](const AssetRef& asset) { return std::pair(LowerCase(asset->name), AssetKindName(asset->kind)); };
    std::ranges::sort(assets, {}, order);
    std::string contents;
    JsonWriter index;
    index.Object().Key("name").Value(name).Key("assets").List();
    for (const AssetRef& asset : assets) {
        index.Object().Key("name").Value(LowerCase(asset->name)).Key("object").Value(asset->name);
        index.Key("kind").Value(AssetKindName(asset->kind)).Key("parts").List();
        for (const auto& [extension, content] : asset->parts) {
            index.List().Value(extension).Value(contents.size()).Value(content.size()).End();
            contents += content;
        }
        index.End().End();
    }
    index.End().End();

    std::string payload;
    AppendSize(payload, index.Text().size());
    payload += index.Text();
    payload += contents;
    std::string out(mark);
    AppendSize(out, secret.empty() ? 0 : enciphered);
    std::string key = secret.empty() ? "" : Sha256Bytes(secret);
    std::string seal = SealOf(key, payload);
    return out + seal + (secret.empty() ? payload : EncryptAes256Cbc(payload, key, seal).value());
}

void Bundle::SetSecret(std::string secret) { *secretOfRun = std::move(secret); }

BundleRef Bundle::Open(const std::string& path) {
    std::optional<std::string> bytes = Files::Read(path);
    if (bytes) return Read(std::move(*bytes), path);
    if (!Files::Exists(path)) Log::Error("Bundle {}: there is no such file", path);
    return nullptr;
}

BundleRef Bundle::Read(std::string bytes, std::string_view source) {
    auto fail = [source](std::string_view what) {
        Log::Error("Bundle {}: {}", source, what);
        return nullptr;
    };
    if (bytes.size() < headSize || !bytes.starts_with(mark)) return fail("it is not a bundle");
    std::string_view seal = std::string_view(bytes).substr(headSize - sealSize, sealSize), payload = std::string_view(bytes).substr(headSize);
    std::optional<std::string> plain;
    std::string key;
    if (NumberAt(bytes, mark.size()) & enciphered) {
        key = Sha256Bytes(*secretOfRun);
        plain = DecryptAes256Cbc(payload, key, seal);
        if (!plain) return fail("it was encrypted with another secret");
        payload = *plain;
    }
    if (SealOf(key, payload) != seal) return fail("it is damaged");
    if (payload.size() < 4 || payload.size() - 4 < NumberAt(payload, 0)) return fail("it is truncated");
    std::string_view contents = payload.substr(4 + NumberAt(payload, 0));
    std::string problem;
    auto index = JsonDocument::Parse(payload.substr(4, NumberAt(payload, 0)), &problem);
    if (!index) return fail(problem);

    auto bundle = std::make_shared<Bundle>();
    bundle->name = (*index)["name"].Text();
    size_t left = contents.size();   // limits all parts together, so a small file never becomes a large one
    for (Json entry : (*index)["assets"]) {
        std::optional<AssetKind> kind = AssetKindFromName(entry["kind"].Text());
        if (!kind) continue;   // made for a newer version of the game
        auto asset = std::make_shared<Asset>(Asset{std::string(entry["object"].Text()), *kind, {}});
        for (Json part : entry["parts"]) {
            uint64_t offset = part[1].Unsigned(), size = part[2].Unsigned();
            if (offset > contents.size() || size > std::min(left, contents.size() - offset)) return fail("it is truncated");
            left -= size;
            asset->parts.emplace_back(part[0].Text(), contents.substr(offset, size));
        }
        bundle->assets[{std::string(entry["name"].Text()), *kind}] = std::move(asset);
    }
    return bundle;
}

AssetRef Bundle::Find(const std::string& lowerCaseName, AssetKind kind) const {
    auto found = assets.find({lowerCaseName, kind});
    return found == assets.end() ? nullptr : found->second;
}

std::vector<AssetRef> Bundle::All() const {
    std::vector<AssetRef> all;
    for (const auto& [key, asset] : assets) all.push_back(asset);
    return all;
}
