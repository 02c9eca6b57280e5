#include "game/boot/ClientMgr.h"

#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"

int ClientMgr::CurrWorldId() const { return 1; }

int ClientMgr::WorldIdMax() const { return 1; }

int ClientMgr::CurrMapId() const { return 1; }

bool ClientMgr::IsInGameing() const { return false; }

int ClientMgr::CurrGameInId() const { return 1; }

int ClientMgr::CurrGameOutId() const { return 1; }

int ClientMgr::LastMapId() const { return 1; }

void ClientMgr::SetCurrMapId(int) {}

void ClientMgr::SetGameIds(int, int) {}

void ClientMgr::SetInGameing(bool) {}

WorldModel* ClientMgr::GetWorldModel() { return nullptr; }

int ClientMgr::MaxLevel() const { return 0; }

int ClientMgr::MaxRoundId() const { return 0; }

int ClientMgr::LastFightLevelId() const { return 1001; }

void ClientMgr::SetLastFightLevelId(int) {}

int ClientMgr::GetCurrLevelIdByMapId(int mapId) const { return mapId * 1000 + 1; }

int ClientMgr::GetCurrLevelIdInCurMap() const { return GetCurrLevelIdByMapId(CurrMapId()); }

int ClientMgr::GetCurMapPassLevelCount(int) const { return 0; }

int ClientMgr::GetCurWorldMaxUnlockMap(int) const { return 1; }

bool ClientMgr::IsUnlock(int mapId) const { return mapId == 1; }

StorageCookUpgradeData& ClientMgr::GetStorageCookUpgradeData(int mapId) {
    return StorageManager::Instance().GetStorage<StorageCook>().UpgradeData.MapUpgradeData.GetOrAdd(std::to_string(mapId));
}

void ClientMgr::FinishLevel(int, std::function<void()> done) { if (done) done(); }

bool ClientMgr::UnlockRoundByLevelId(int, int, bool) { return false; }

void ClientMgr::CheckNewRestaurant(int) {}

bool ClientMgr::UnlockRestaurant(int) { return false; }

bool ClientMgr::UnlockNewWorld(int) { return false; }

void ClientMgr::BeforeEnterWorld(const EnterWorldParm&) {}

void ClientMgr::EnterGameScene(int, int, std::function<void(LevelCollection&)>) {}

void ClientMgr::EnterCurGameScene(std::function<void(LevelCollection&)>) {}

void ClientMgr::EnterAfterLogin(bool) {}

void ClientMgr::EnterMap99GameScene() {}

void ClientMgr::EnterWorld(int) {}

void ClientMgr::ExitWorld() {}

void ClientMgr::ExitGameScene() {}

bool ClientMgr::IsFinishMap99() const { return false; }

int64_t ClientMgr::GetMap99CD() const { return 0; }
