// What the parts of a sound come to together: one side, or two when it has a room or places, up to the file.
#pragma once

#include <array>
#include <string>
#include <vector>

class Recording {
public:
    static constexpr double music = 10;   // seconds from which on a sound is music

    Recording(double seconds, bool loop, bool stereo);

    size_t Size() const { return sides[0].size(); }
    void Add(const std::vector<float>& part, double volume, double place);   // between the speakers: -1 to 1
    // The walls answer for so many seconds, and so much of what they hear. In a loop the end is heard at the beginning.
    void AddRoom(double seconds, double part);

    void SetLoudest(double volume);     // 1 is all a speaker has
    // In LUFS: loops and music as a whole, other sounds in their loudest 0.4 s. The few moments that would pass 0.6 of what a speaker
    // has are rounded off.
    void SetLoudness(double wanted);
    double Loudness() const;
    std::string Wav() const;
    std::string Ogg() const;            // Vorbis: a tenth as long

private:
    std::vector<float> Samples() const;   // as they are written: side by side, up to the silence at the end
    double Loudest() const;
    void Scale(double factor);

    std::array<std::vector<float>, 2> sides;
    bool loop, stereo;
};
