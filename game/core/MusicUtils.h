// What plays where: each place has its music, and a window may have its own for as long as it is open.
#pragma once

#include "engine/core/PerRun.h"
#include "engine/sound/Sound.h"

#include <string>

namespace CommonUtils {

inline PerRun<std::string> placeMusic;   // what PlayMusic has started last; empty where it is silent

// The music of a place, as tables name it: a track in a folder of "Audios/BGM". Where they name none, what plays goes on.
inline void PlayMusic(const std::string& folder, const std::string& track) {
    if (folder.empty()) return;
    *placeMusic = "Audios/BGM/" + folder + "/" + track;
    Sound::Instance().PlayMusic(*placeMusic);
}
inline void PlayMusic(const std::string& name) { PlayMusic(name, name); }

// Such as that of a won level: it ends by itself.
inline void PlayMusicOnce(const std::string& path) { Sound::Instance().PlayMusic(path, {.fadeIn = 1, .fadeOut = 1}); }

// The place falls silent.
inline void StopMusic() {
    placeMusic->clear();
    Sound::Instance().StopMusic();
}

// A window's own music, from its opening on. Its OnCloseWindow gives the place its own back with PlayPlaceMusic.
inline void PlayWindowMusic(const std::string& name) { Sound::Instance().PlayMusic("Audios/BGM/" + name + "/" + name); }
inline void PlayPlaceMusic() {
    if (placeMusic->empty()) Sound::Instance().StopMusic();
    else Sound::Instance().PlayMusic(*placeMusic);
}

}  // namespace CommonUtils
