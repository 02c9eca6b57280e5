/*
 * Mixes parts into one or two buffers of floats, gives them reverb, sets how loud they are and
 * encodes them as WAV or Ogg Vorbis. Parts and reverb are added onto what the buffers already
 * hold, so reverb covers just the parts added before it. The level comes last, because what is
 * added later is neither scaled nor rounded off. Both encoders take their input from Samples(),
 * which cuts the silent end, fades and interleaves but leaves the buffers as they are. A mono
 * sound uses the first buffer and leaves the second one empty.
 */
#include "tools/pack/Recording.h"

#include "tools/pack/Instruments.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <cmath>
#include <numbers>

// Stands in for zero where a level is divided by or goes into a logarithm. Complete silence thus
// measures 10 * log10(1e-9) - 0.691 = -90.691 instead of minus infinity.
static constexpr double nothing = 1e-9;

Recording::Recording(double seconds, bool loop, bool stereo) : loop(loop), stereo(stereo) {
    // In mono the second side keeps length 0, so loops over both sides pass it by without asking
    // for `stereo`.
    for (size_t side = 0; side < (stereo ? 2 : 1); ++side) sides[side].resize(static_cast<size_t>(std::lround(seconds * sampleRate)));
}

// Needs at least Size() samples in `part`, as it is read up to the length of the sides.
void Recording::Add(const std::vector<float>& part, double volume, double place) {
    double angle = (place + 1) * std::numbers::pi / 4;   // equal power at every place
    // In the middle both shares are 0.707, whose squares add up to 1; at -1 they are 1 and 0. Mono
    // takes the part at full volume, whatever its place.
    std::array<double, 2> share{stereo ? std::cos(angle) : 1, std::sin(angle)};
    for (size_t side = 0; side < sides.size(); ++side)
        for (size_t i = 0; i < sides[side].size(); ++i) sides[side][i] += static_cast<float>(part[i] * volume * share[side]);
}

namespace {

// What is written to Now() comes back there `seconds` later, if Advance() is called after each sample.
struct DelayLine {
    // The length is rounded down to whole samples and must come to at least one, or Now() has
    // nothing to refer to. The line starts with zeros, so the first round gives back silence.
    explicit DelayLine(double seconds) : heard(static_cast<size_t>(seconds * sampleRate)) {}
    float& Now() { return heard[at]; }
    void Advance() { at = at + 1 < heard.size() ? at + 1 : 0; }
    std::vector<float> heard;
    size_t at = 0;
};

// The reverb that one ear hears.
class Reverb {
public:
    Reverb(double seconds, double later) {
        for (double length : {0.0251, 0.0269, 0.0286, 0.0302, 0.0319, 0.0337, 0.0352, 0.0369}) {
            // What a loop keeps on each round, chosen so that it falls to a thousandth, or by 60
            // dB, after `seconds`. A loop of 0.025 s in a reverb of 1 s keeps 0.001^0.025 = 0.84
            // and makes 40 rounds in that time. Longer loops keep less per round, so that they die
            // away together.
            double each = std::pow(0.001, (length + later) / seconds);
            loops.push_back({DelayLine(length + later), static_cast<float>(each), 0});
            // The echoes of one click are 1, each, each² and so on, and their squares add up to
            // this. Process() divides by the root of the total.
            energy += 1 / (1 - each * each);
        }
    }
    float Process(float sound) {
        float sum = 0;
        for (Loop& loop : loops) {
            // This must be read before the same slot is overwritten below: it still holds what
            // went in one round ago. The sound itself is not in the sum, only its echoes.
            float back = loop.line.Now();
            sum += back;
            // Smooths what goes round again, so high tones die away sooner than low ones, as they
            // do in a room.
            loop.dull += 0.75f * (back - loop.dull);
            loop.line.Now() = sound + loop.dull * loop.keep;
            loop.line.Advance();
        }
        sum /= static_cast<float>(std::sqrt(energy));   // as loud as the sound itself, whatever the length
        // Two all-pass filters in a row. They spread each echo into a dense series of smaller ones
        // and leave the strength of every tone unchanged.
        for (DelayLine& line : blur) {
            float back = line.Now(), in = sum + 0.5f * back;
            line.Now() = in;
            line.Advance();
            sum = back - 0.5f * in;
        }
        return sum;
    }

private:
    struct Loop {
        DelayLine line;
        float keep, dull;
    };
    std::vector<Loop> loops;
    std::array<DelayLine, 2> blur{DelayLine(0.0051), DelayLine(0.0127)};
    double energy = 0;
};

}  // namespace

// Needs a stereo sound, since it reads and writes both sides. The mix is first copied to `heard`,
// so the reverb written to the left side cannot feed that of the right one.
void Recording::AddReverb(double seconds, double part) {
    // The lowest tones would only drone.
    std::vector<float> heard(Size());
    float deep = 0;
    for (size_t i = 0; i < Size(); ++i) {
        // A part in the middle has 0.707 on each side, and (0.707 + 0.707) * 0.707 gives back 1,
        // its own volume.
        float both = (sides[0][i] + sides[1][i]) * std::numbers::sqrt2_v<float> / 2;
        deep += 0.03f * (both - deep);
        heard[i] = both - deep;
    }
    for (size_t side = 0; side < 2; ++side) {
        // Each ear starts with empty delay lines. Those of the right ear are 0.7 ms longer, so the
        // two differ and the reverb sounds wide.
        Reverb reverb(seconds, static_cast<double>(side) * 0.0007);
        // For a loop, run 0 only fills the delay lines and its answers are dropped. Run 1 then
        // starts with the end still sounding, which makes the seam smooth.
        for (int run = loop ? 0 : 1; run < 2; ++run)
            for (size_t i = 0; i < Size(); ++i) {
                float answer = reverb.Process(heard[i]);
                if (run == 1) sides[side][i] += static_cast<float>(part) * answer / std::numbers::sqrt2_v<float>;
            }
    }
}

// ---- Loudness, as BS.1770 measures it

namespace {

class Filter {
public:
    Filter(double b0, double b1, double b2, double a1, double a2) : b0(b0), b1(b1), b2(b2), a1(a1), a2(a2) {}
    double operator()(double in) {
        double out = b0 * in + z1;
        // `z1` needs the `z2` of the previous sample, so these two lines cannot change places. As
        // the state carries over, each side needs a filter of its own.
        z1 = b1 * in - a1 * out + z2;
        z2 = b2 * in - a2 * out;
        return out;
    }

private:
    double b0, b1, b2, a1, a2, z1 = 0, z2 = 0;
};

// High tones sound louder because of the head.
Filter Head() {
    double k = std::tan(std::numbers::pi * 1681.974450955533 / sampleRate), q = 0.7071752369554196;
    // `high` is about 1.58, the gain for the highest tones; the lowest pass with a gain of 1. `k`
    // depends on the sample rate, so the curve stays at the same pitch if that changes.
    double high = std::pow(10, 3.999843853973347 / 20), band = std::pow(high, 0.4996667741545416), all = 1 + k / q + k * k;
    return {(high + band * k / q + k * k) / all, 2 * (k * k - high) / all, (high - band * k / q + k * k) / all, 2 * (k * k - 1) / all,
            (1 - k / q + k * k) / all};
}

// Very low tones are hardly heard.
Filter Ear() {
    double k = std::tan(std::numbers::pi * 38.13547087602444 / sampleRate), q = 0.5003270373238773, all = 1 + k / q + k * k;
    // The factors 1, -2, 1 add up to 0, so a constant offset does not count as loudness.
    return {1, -2, 1, 2 * (k * k - 1) / all, (1 - k / q + k * k) / all};
}

}  // namespace

// Number of samples without the silence at the end.
static size_t HeardUntil(const std::array<std::vector<float>, 2>& sides, double loudest) {
    // Each side is searched from its back and only down to the end found so far, so the later of
    // the two ends wins. The limit lies 54 dB below the loudest sample. Silence gives 0.
    size_t end = 0;
    for (const std::vector<float>& side : sides)
        for (size_t i = side.size(); i > end; --i)
            if (std::abs(side[i - 1]) > loudest * 0.002) end = i;
    return end;
}

double Recording::Loudness() const {
    std::vector<double> power(Size());
    for (const std::vector<float>& side : sides) {
        Filter head = Head(), ear = Ear();
        for (size_t i = 0; i < side.size(); ++i) {
            double heard = ear(head(side[i]));
            power[i] += heard * heard * (stereo ? 1 : 2);   // one side comes from both speakers
        }
    }
    size_t whole = loop ? Size() : HeardUntil(sides, Peak());
    // Music is measured without its silent end, which would make it seem quieter than it is.
    size_t window = loop || static_cast<double>(whole) >= minMusicLength * sampleRate ? whole : static_cast<size_t>(0.4 * sampleRate);
    double sum = 0, most = 0;
    for (size_t i = 0; i < Size(); ++i) {
        sum += power[i];
        // Keeps `sum` at the last `window` samples. A sound shorter than the window is still
        // divided by all of it: 0.1 s of steady tone measures 6 dB less than 0.4 s of it.
        if (i >= window) sum -= power[i - window];
        most = std::max(most, sum);
    }
    return 10 * std::log10(std::max(most / static_cast<double>(std::max<size_t>(window, 1)), nothing)) - 0.691;
}

double Recording::Peak() const {
    float most = 0;
    for (const std::vector<float>& side : sides)
        for (float sample : side) most = std::max(most, std::abs(sample));
    return std::max<double>(most, nothing);
}

void Recording::Scale(double factor) {
    for (std::vector<float>& side : sides)
        for (float& sample : side) sample *= static_cast<float>(factor);
}

void Recording::SetPeak(double volume) { Scale(volume / Peak()); }

void Recording::SetLoudness(double wanted) {
    constexpr float straight = 0.35f, bend = 0.6f - straight;
    // From -22 to -16 the factor is 10^(6/20) = 2. It is limited so that the peak does not pass 1,
    // which can leave a sound with sharp peaks quieter than wanted.
    Scale(std::min(std::pow(10, (wanted - Loudness()) / 20), 1 / Peak()));
    // Up to 0.35 nothing changes, and the curve goes on from there without a kink: 0.6 becomes
    // 0.54 and 1 becomes 0.597.
    for (std::vector<float>& side : sides)
        for (float& sample : side)
            if (float size = std::abs(sample); size > straight) sample = std::copysign(straight + bend * std::tanh((size - straight) / bend), sample);
}

// ---- The file

std::vector<float> Recording::Samples() const {
    // A loop keeps its full length, since a cut would shift its repeat.
    size_t count = loop ? Size() : HeardUntil(sides, Peak());
    size_t last = loop ? 0 : std::min<size_t>(count, 400);
    std::vector<float> samples;
    for (size_t i = 0; i < count; ++i) {
        // With 1000 samples, number 600 gets 399/400 and number 999 gets 0, so the cut makes no
        // click.
        double fade = i + last < count ? 1 : static_cast<double>(count - 1 - i) / static_cast<double>(std::max<size_t>(last, 1));
        for (size_t side = 0; side < (stereo ? 2 : 1); ++side) samples.push_back(static_cast<float>(std::clamp(sides[side][i] * fade, -1.0, 1.0)));
    }
    return samples;
}

std::string Recording::Wav() const {
    std::vector<float> samples = Samples();
    size_t both = stereo ? 2 : 1;
    auto number = [](std::string& out, size_t value, int bytes) {
        for (; bytes > 0; --bytes, value >>= 8) out += static_cast<char>(value & 255);
    };
    std::string out = "RIFF";
    // The 36 bytes are the rest of the header after this field; each sample adds two.
    number(out, 36 + samples.size() * 2, 4);
    out += "WAVEfmt ";
    constexpr auto each = static_cast<size_t>(sampleRate);
    // Size of this header, PCM, channels, samples per second, bytes per second, bytes per frame, bits per sample.
    for (auto [value, bytes] : {std::pair<size_t, int>{16, 4}, {1, 2}, {both, 2}, {each, 4}, {each * 2 * both, 4}, {2 * both, 2}, {16, 2}})
        number(out, value, bytes);
    out += "data";
    number(out, samples.size() * 2, 4);
    // A negative value wraps around in size_t, and its low two bytes are the 16-bit number wanted:
    // -32767 is written as 01 80.
    for (float sample : samples) number(out, static_cast<size_t>(std::lround(sample * 32767)), 2);
    return out;
}

std::string Recording::Ogg() const {
    constexpr float quality = 0.4f;
    constexpr int block = 4096;
    std::vector<float> samples = Samples();
    int both = stereo ? 2 : 1;
    vorbis_info info;
    vorbis_info_init(&info);
    vorbis_encode_init_vbr(&info, both, static_cast<long>(sampleRate), quality);
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state state;
    vorbis_analysis_init(&state, &info);
    vorbis_block work;
    vorbis_block_init(&state, &work);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);   // a fixed serial number, so that the same notes give the same file

    std::string out;
    ogg_page page;
    // The page points into memory of the stream that the next call may reuse, so it is copied at
    // once.
    auto write = [&] { out.append(reinterpret_cast<char*>(page.header), page.header_len).append(reinterpret_cast<char*>(page.body), page.body_len); };
    std::array<ogg_packet, 3> heads{};
    vorbis_analysis_headerout(&state, &comment, &heads[0], &heads[1], &heads[2]);
    // Players need these three packets before any sound. The flush after them makes the sound
    // begin on a new page.
    for (ogg_packet& head : heads) ogg_stream_packetin(&stream, &head);
    while (ogg_stream_flush(&stream, &page)) write();

    // Has to run after each vorbis_analysis_wrote(), until no block is ready. The encoder holds
    // back samples that do not fill a block yet.
    auto encode = [&] {
        ogg_packet packet;
        while (vorbis_analysis_blockout(&state, &work) == 1) {
            vorbis_analysis(&work, nullptr);
            vorbis_bitrate_addblock(&work);
            while (vorbis_bitrate_flushpacket(&state, &packet)) {
                ogg_stream_packetin(&stream, &packet);
                while (ogg_stream_pageout(&stream, &page)) write();
            }
        }
    };
    int count = static_cast<int>(samples.size()) / both;
    for (int begin = 0; begin < count; begin += block) {
        int length = std::min(block, count - begin);
        float** room = vorbis_analysis_buffer(&state, length);
        for (int i = 0; i < length; ++i)
            for (int side = 0; side < both; ++side) room[side][i] = samples[(begin + i) * both + side];
        vorbis_analysis_wrote(&state, length);
        encode();
    }
    vorbis_analysis_wrote(&state, 0);   // marks the end
    encode();
    while (ogg_stream_flush(&stream, &page)) write();

    // Cleared in the reverse order of their setup, as the block refers to the state and the state
    // to `info`.
    ogg_stream_clear(&stream);
    vorbis_block_clear(&work);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    return out;
}
