#pragma once

#include "engine/sound/Sound.h"

#include <string>

namespace CommonUtils {

// The music of a place, as tables name it: a track in a folder of "Audios/BGM". Where they name none, what plays goes on.
inline void PlayMusic(const std::string& folder, const std::string& track) {
    if (!folder.empty()) Sound::Instance().PlayMusic("Audios/BGM/" + folder + "/" + track);
}
inline void PlayMusic(const std::string& name) { PlayMusic(name, name); }

}  // namespace CommonUtils
