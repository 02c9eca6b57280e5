/*
 * Turns an Ogg Vorbis asset held in memory into sound in the device's format. Open sets up the
 * codec and an SDL conversion stream. From then on Read pulls: it decodes pieces into the
 * conversion stream until that holds enough bytes, and then takes them out. The codec reaches the
 * asset through callbacks that share one position in the file.
 */
#include "engine/sound/SoundStream.h"

#include <SDL.h>
#include <vorbis/vorbisfile.h>

// Must stay at one address once opened, since the codec keeps a pointer to it for the callbacks.
// So it lives on the heap, and only the unique_ptr moves.
struct SoundStream::Decoder {
    AssetRef asset;
    size_t at = 0;                              // position in the file
    OggVorbis_File vorbis{};
    SDL_AudioStream* converted = nullptr;       // to the device's format
    float length = 0;
    bool loop = false, ended = false;
    bool heard = false;                         // whether anything was decoded since the last start

    std::string_view File() const { return asset->First(); }
    // Also runs when Open gives up half way, so `converted` can still be null. The asset is
    // released after this body, when the codec no longer needs it.
    ~Decoder() {
        if (converted) SDL_FreeAudioStream(converted);
        ov_clear(&vorbis);
    }

    // Works as fread does: copies no more than is left and returns the number of items, so 0 tells
    // the codec that the file is over.
    static size_t ReadFile(void* out, size_t size, size_t count, void* self) {
        auto& decoder = *static_cast<Decoder*>(self);
        size_t length = std::min(size * count, decoder.File().size() - decoder.at);
        std::memcpy(out, decoder.File().data() + decoder.at, length);
        decoder.at += length;
        return size == 0 ? 0 : length / size;
    }
    static int SeekFile(void* self, ogg_int64_t offset, int whence) {
        auto& decoder = *static_cast<Decoder*>(self);
        auto size = static_cast<ogg_int64_t>(decoder.File().size());
        ogg_int64_t target = offset + (whence == SEEK_SET ? 0 : whence == SEEK_CUR ? static_cast<ogg_int64_t>(decoder.at) : size);
        // The end itself is a valid target, since the codec seeks there to learn the file's size.
        if (target < 0 || target > size) return -1;
        decoder.at = static_cast<size_t>(target);
        return 0;
    }
    static long TellFile(void* self) { return static_cast<long>(static_cast<Decoder*>(self)->at); }

    // Decodes the next piece of the file; false if there is none.
    bool Decode() {
        std::array<char, 8192> piece;
        auto read = [&] { return ov_read(&vorbis, piece.data(), piece.size(), SDL_BYTEORDER == SDL_BIG_ENDIAN, 2, 1, nullptr); };
        // Gives bytes, 0 at the end or a negative error. `heard` is cleared at each restart and
        // set only by decoded bytes, so a looping file that yields nothing ends instead of
        // restarting forever.
        long size = read();
        // The codec changes both ends a little, which would click where they meet. So the end is blended into the beginning.
        if (size == 0 && loop && std::exchange(heard, false) && ov_pcm_seek_lap(&vorbis, 0) == 0) size = read();
        // True without new data makes Read try again. Other errors are negative too, but give
        // false below and end the stream.
        if (size == OV_HOLE) return true;       // skips a damaged piece
        heard = heard || size > 0;
        return size > 0 && SDL_AudioStreamPut(converted, piece.data(), static_cast<int>(size)) == 0;
    }
};

SoundStream::SoundStream(std::unique_ptr<Decoder> decoder) : decoder(std::move(decoder)) {}
SoundStream::~SoundStream() = default;

std::shared_ptr<SoundStream> SoundStream::Open(AssetRef asset, const SDL_AudioSpec& device, float pitch, bool loop) {
    auto decoder = std::make_unique<Decoder>();
    decoder->asset = std::move(asset);
    decoder->loop = loop;
    if (ov_open_callbacks(decoder.get(), &decoder->vorbis, nullptr, 0,
                          {Decoder::ReadFile, Decoder::SeekFile, nullptr, Decoder::TellFile}) != 0)
        return nullptr;
    const vorbis_info& info = *ov_info(&decoder->vorbis, -1);
    // For a higher pitch, the same samples are played at a higher rate.
    int played = std::max(1, static_cast<int>(std::lround(static_cast<float>(info.rate) * pitch)));
    // Uses the rate at which it is played: 441000 samples at 44100 Hz last 10 seconds, but 5 at
    // pitch 2.
    decoder->length = static_cast<float>(ov_pcm_total(&decoder->vorbis, -1)) / static_cast<float>(played);
    decoder->converted = SDL_NewAudioStream(AUDIO_S16SYS, static_cast<Uint8>(info.channels), played, device.format, device.channels, device.freq);
    if (!decoder->converted || decoder->length <= 0) return nullptr;
    return std::shared_ptr<SoundStream>(new SoundStream(std::move(decoder)));
}

float SoundStream::Length() const { return decoder->length; }

void SoundStream::Read(uint8_t* out, int size) {
    while (!decoder->ended && SDL_AudioStreamAvailable(decoder->converted) < size) {
        decoder->ended = !decoder->Decode();
        // The converter holds back some samples while it waits for more; flushing releases them
        // for the last reads.
        if (decoder->ended) SDL_AudioStreamFlush(decoder->converted);
    }
    // A failure gives -1, which counts as nothing read, so the whole buffer becomes silent.
    int read = std::max(0, SDL_AudioStreamGet(decoder->converted, out, size));
    std::memset(out + read, 0, size - read);
}
