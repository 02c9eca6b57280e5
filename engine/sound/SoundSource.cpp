/*
 * Starts a track when the component is enabled and stops it when disabled, with one fade time for
 * both ends.
 */
#include "engine/sound/SoundSource.h"

COMPONENT(SoundSource)
COLUMNS(SoundSource, clip, loop, volume, fade, music)

void SoundSource::OnEnabled() {
    TrackOptions options{.loop = loop, .volume = volume, .fadeIn = fade, .fadeOut = fade};
    track = music ? Sound::Instance().PlayMusic(clip, options) : Sound::Instance().Play(clip, options);
}

void SoundSource::OnDisabled() {
    if (track) track->Stop();
}
