// Decodes music from an Ogg Vorbis file piece by piece while it plays, since a whole decoded track would take too much memory.
#pragma once

#include "engine/data/Assets.h"

#include <memory>

struct SDL_AudioSpec;

class SoundStream {
public:
    static bool CanDecode(std::string_view file) { return file.starts_with("OggS"); }
    // Null if the file can't be read. `device` is the format that Read returns; a higher pitch also means faster.
    static std::shared_ptr<SoundStream> Open(AssetRef asset, const SDL_AudioSpec& device, float pitch, bool loop);
    ~SoundStream();

    float Length() const;                       // in seconds, without repeats
    void Read(uint8_t* out, int size);          // fills `out`, with silence after the end; called on the device's thread

private:
    struct Decoder;
    explicit SoundStream(std::unique_ptr<Decoder> decoder);

    std::unique_ptr<Decoder> decoder;
};
