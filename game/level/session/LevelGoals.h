// What wins a level, and what loses it.
#pragma once

enum class GamePassTypeEnum { E_ComboCoin = -3, E_Happy, E_Dish, E_Coin, E_Customer, E_Heart };

enum class GameFailedTypeEnum {
    E_None,
    E_Drop,              // food was thrown away
    E_Burnt,
    E_Leave,             // a guest left
    E_Angry,
    E_VerySatisfied,     // too few guests were very satisfied
    E_All = 99,          // only as a level's rule: any of the first four
};

// Whether a level with this LevelFailType is lost by that mistake.
constexpr bool IsLostBy(int levelFailType, GameFailedTypeEnum mistake) {
    return levelFailType == static_cast<int>(mistake) || levelFailType == static_cast<int>(GameFailedTypeEnum::E_All);
}

// What has run out at the end of a level.
enum class GlobalLimitType { None = -1, PeopleNum, TimeOut };
