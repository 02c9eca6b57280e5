// The player's switches for music and sounds.
#pragma once

#include "engine/core/Manager.h"

class SetModel : public Manager<SetModel> {
public:
    void Init();                                            // as the save says
    bool MusicClose() const;
    bool SoundClose() const;
    void SetMusicClose(bool close);
    void SetSoundClose(bool close);
};
