// Mixes the parts of a sound and writes the file. Stereo if the sound has a room or its parts have places, otherwise mono.
#pragma once

#include <array>
#include <string>
#include <vector>

class Recording {
public:
    static constexpr double minMusicLength = 10;   // sounds of at least this many seconds count as music

    Recording(double seconds, bool loop, bool stereo);

    size_t Size() const { return sides[0].size(); }
    void Add(const std::vector<float>& part, double volume, double place);   // `place`: -1 (left) to 1 (right)
    // Adds reverb that lasts `seconds`, as loud as this `part` of the sound. In a loop, the end's reverb goes on at the beginning.
    void AddReverb(double seconds, double part);

    void SetPeak(double volume);        // 1 is full scale
    // In LUFS: for loops and music over the whole length, for other sounds over their loudest 0.4 s. Peaks are rounded
    // off so that none passes 0.6 of full scale.
    void SetLoudness(double wanted);
    double Loudness() const;
    std::string Wav() const;
    std::string Ogg() const;            // Vorbis, a tenth of the size

private:
    std::vector<float> Samples() const;   // as written to the file: both sides interleaved, without the silence at the end
    double Peak() const;
    void Scale(double factor);

    std::array<std::vector<float>, 2> sides;
    bool loop, stereo;
};
