#include "engine/data/Assets.h"

Assets::Assets() = default;

std::string_view Asset::Part(std::string_view extension) const {
    for (const auto& [name, content] : parts)
        if (name == extension) return content;
    return {};
}
