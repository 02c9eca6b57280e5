#include "engine/data/Assets.h"

namespace {

constexpr std::string_view kindNames[] = {"template", "image", "text", "audio", "atlas", "material", "animator", "font", "skeleton"};

}  // namespace

std::string_view AssetKindName(AssetKind kind) { return kindNames[static_cast<size_t>(kind)]; }

std::optional<AssetKind> AssetKindNamed(std::string_view name) {
    auto found = std::ranges::find(kindNames, name);
    if (found == std::end(kindNames)) return {};
    return static_cast<AssetKind>(found - std::begin(kindNames));
}

Assets::Assets() = default;

std::string_view Asset::Part(std::string_view extension) const {
    for (const auto& [name, content] : parts)
        if (name == extension) return content;
    return {};
}
