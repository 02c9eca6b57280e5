/*
 * Lists, for each record about restaurants, the members that are stored with it, including those
 * that the game no longer uses. Level is stored as "Exp", so a search of a save must use that
 * name.
 */
#include "game/save/StorageMaps.h"

COLUMNS(StorageCookLevelResult, Success, Score, BonusDiamond, FragmentCollected, Time)
COLUMNS(StorageCookUpgradeData, Mapid, UpgradeLevels, NewUpgradeIntroduce, UpgradingLevels, LevelResults, LevelEnterTime,
        FoodCount, Usable, FoodGuide, UpgradingId, FailTime, OpenUpgrade, FailLevelId, FailCount)
COLUMNS(StorageStageReward, MapId, GetInfo)
COLUMNS(StorageCookUpgrade, MapUpgradeData, MapUnlockOrder, VavorevSmile, StorageStage)
COLUMNS(StorageCookReputationData, Mapid, StoredAs(Level, "Exp"), StartTime, GetTime, Reward)
COLUMNS(StorageFurniture, FurnitureId, Advertising)
COLUMNS(StorageFurnitureData, Buys, Advertising, UseFurnitures, CategoryFurniture, AddPrestige)
