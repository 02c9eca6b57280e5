// Background music: each place has its own, and a window may have its own while it is open.
#pragma once

#include "engine/core/PerRun.h"
#include "engine/sound/Sound.h"

#include <string>

namespace CommonUtils {

inline PerRun<std::string> placeMusic;   // the place's track, set by PlayMusic; empty if it is silent

// Starts a place's music: a track in a folder of "Audios/BGM", as tables name them. Without a folder the current music goes on.
inline void PlayMusic(const std::string& folder, const std::string& track) {
    if (folder.empty()) return;
    *placeMusic = "Audios/BGM/" + folder + "/" + track;
    Sound::Instance().PlayMusic(*placeMusic);
}
inline void PlayMusic(const std::string& name) { PlayMusic(name, name); }

// For music that isn't repeated, such as a won level's.
inline void PlayMusicOnce(const std::string& path) { Sound::Instance().PlayMusic(path, {.fadeIn = 1, .fadeOut = 1}); }

// The place falls silent.
inline void StopMusic() {
    placeMusic->clear();
    Sound::Instance().StopMusic();
}

// A window that has its own music calls PlayWindowMusic when it opens, and PlayPlaceMusic in its OnCloseWindow.
inline void PlayWindowMusic(const std::string& name) { Sound::Instance().PlayMusic("Audios/BGM/" + name + "/" + name); }
inline void PlayPlaceMusic() {
    if (placeMusic->empty()) Sound::Instance().StopMusic();
    else Sound::Instance().PlayMusic(*placeMusic);
}

}  // namespace CommonUtils
