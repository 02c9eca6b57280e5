#include "game/lobby/SetModel.h"

#include "engine/sound/Sound.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"

static StorageCook& Save() { return StorageManager::Instance().GetStorage<StorageCook>(); }

void SetModel::Init() {
    Sound::Instance().SetMusicOn(!MusicClose());
    Sound::Instance().SetEffectsOn(!SoundClose());
}

bool SetModel::MusicClose() const { return Save().MusicClose; }
bool SetModel::SoundClose() const { return Save().SoundEffectClose; }

void SetModel::SetMusicClose(bool close) {
    Save().MusicClose = close;
    Init();
}

void SetModel::SetSoundClose(bool close) {
    Save().SoundEffectClose = close;
    Init();
}
