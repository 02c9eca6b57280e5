// Music as it plays: decoded from its Ogg Vorbis file piece by piece, since whole it would fill more memory than a kitchen.
#pragma once

#include "engine/data/Assets.h"

#include <memory>

struct SDL_AudioSpec;

class SoundStream {
public:
    static bool Knows(std::string_view file) { return file.starts_with("OggS"); }
    // None when the file cannot be read. `device` is the form in which Read gives it; a higher pitch is faster and higher.
    static std::shared_ptr<SoundStream> Open(AssetRef asset, const SDL_AudioSpec& device, float pitch, bool loop);
    ~SoundStream();

    float Length() const;                       // in seconds, once through
    void Read(uint8_t* out, int size);          // silence after its end; on the device's thread

private:
    struct Decoder;
    explicit SoundStream(std::unique_ptr<Decoder> decoder);

    std::unique_ptr<Decoder> decoder;
};
