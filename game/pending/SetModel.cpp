/*
 * Keeps music and sound on; the setters do not alter that.
 */
#include "game/lobby/SetModel.h"

void SetModel::Init() {}

bool SetModel::MusicClose() const { return false; }

bool SetModel::SoundClose() const { return false; }

void SetModel::SetMusicClose(bool) {}

void SetModel::SetSoundClose(bool) {}
