#pragma once

#include "engine/core/Component.h"
#include "engine/sound/Sound.h"

// Plays a clip from its beginning each time that it is enabled or its node activated, and stops when either ends.
class SoundSource : public Component {
public:
    std::string clip;
    bool loop = false;
    float volume = 1;
    float fade = 0;                        // seconds in which it begins, and ends
    bool music = false;                    // replaces other music, and obeys the player's switch for music instead of the one for effects
    Ref<Track> track;

    ColumnList Columns() const override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};
