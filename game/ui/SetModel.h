// The player's switches for music and sounds.
#pragma once

#include "engine/core/Manager.h"

class SetModel : public Manager<SetModel> {
public:
    void Init();                                            // applies the saved settings
    bool MusicClose() const;
    bool SoundClose() const;
    void SetMusicClose(bool close);
    void SetSoundClose(bool close);
};
