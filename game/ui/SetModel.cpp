/*
 * Keeps the music and effects switches in the player's save; each setter writes the save first,
 * then has Init pass both switches to Sound.
 */
#include "game/ui/SetModel.h"

#include "engine/sound/Sound.h"
#include "game/save/StorageCook.h"

void SetModel::Init() {
    // The save tells what is off, Sound what is on, hence the negation.
    Sound::Instance().SetMusicOn(!MusicClose());
    Sound::Instance().SetEffectsOn(!SoundClose());
}

bool SetModel::MusicClose() const { return PlayerSave().MusicClose; }
bool SetModel::SoundClose() const { return PlayerSave().SoundEffectClose; }

void SetModel::SetMusicClose(bool close) {
    PlayerSave().MusicClose = close;
    Init();
}

void SetModel::SetSoundClose(bool close) {
    PlayerSave().SoundEffectClose = close;
    Init();
    if (!close) Sound::Instance().PlayEffect("sfx_button_s");   // the tap itself came while effects were off
}
