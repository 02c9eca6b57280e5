#include "engine/sound/SoundSource.h"

COMPONENT(SoundSource)
COLUMNS(SoundSource, clip, loop, volume, fade)

void SoundSource::OnEnabled() { track = Sound::Instance().Play(clip, {.loop = loop, .volume = volume, .fadeIn = fade, .fadeOut = fade}); }

void SoundSource::OnDisabled() {
    if (track) track->Stop();
}
