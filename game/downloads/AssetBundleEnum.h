/*
 * Gives each resource group its server name by position, so both lists must keep the same order.
 */
#pragma once

#include <array>

enum class GroupEnum { Common, Config, Map, World };

namespace AssetBundleEnum {

inline constexpr std::array GroupNames = {"CommonRes", "ConfigRes", "MapRes", "WorldRes"};   // on the resource server
inline constexpr const char* NameOf(GroupEnum group) { return GroupNames[static_cast<size_t>(group)]; }

}  // namespace AssetBundleEnum
