#include "engine/sound/SoundSource.h"

COMPONENT(SoundSource)
COLUMNS(SoundSource, clip, loop, volume)

void SoundSource::OnEnabled() { track = Sound::Instance().Play(clip, {.loop = loop, .volume = volume}); }

void SoundSource::OnDisabled() {
    if (track) track->Stop(0);
}
