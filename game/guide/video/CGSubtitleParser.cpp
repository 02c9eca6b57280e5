/*
 * Turns a subtitle file into blocks and hands out the one that is due. Load splits the text into
 * lines and goes through number, time and text for each block, skipping lines that don't fit while
 * it waits for a number or a time. GetForTime then walks through the blocks with `next` and never
 * goes back.
 */
#include "game/guide/video/CGSubtitleParser.h"

#include "game/core/TextUtils.h"

const SubtitleBlock SubtitleBlock::Blank;

// "00:00:01,500" or "00:00:01.500"
static std::optional<double> ReadTime(std::string text) {
    std::ranges::replace(text, ',', '.');
    double seconds = 0;
    int parts = 0;
    for (std::string_view rest = text; !rest.empty(); ++parts) {
        size_t colon = std::min(rest.find(':'), rest.size());
        auto number = ParseNumber<double>(Trimmed(rest.substr(0, colon)));
        if (!number || *number < 0) return std::nullopt;
        // Each colon moves what came before up by a factor of 60: "00:01:02,500" gives 0, then 1,
        // then 62.5.
        seconds = seconds * 60 + *number;
        // The last part has no colon, and removing more than is left would be undefined.
        rest.remove_prefix(std::min(colon + 1, rest.size()));
    }
    return parts == 3 ? std::optional(seconds) : std::nullopt;
}

// Lines end with CR LF, CR or LF, and editors may put a byte order mark before the first.
static std::vector<std::string_view> LinesOf(std::string_view file) {
    if (file.starts_with("\xEF\xBB\xBF")) file.remove_prefix(3);
    std::vector<std::string_view> lines;
    while (!file.empty()) {
        size_t end = std::min(file.find_first_of("\r\n"), file.size());
        lines.push_back(file.substr(0, end));
        file.remove_prefix(end);
        // CR LF must count as one line end, or an empty line would follow each line and end a
        // block after its first line of text.
        file.remove_prefix(file.starts_with("\r\n") ? 2 : std::min<size_t>(1, file.size()));
    }
    return lines;
}

std::vector<SubtitleBlock> CGSubtitleParser::Load(std::string_view file) {
    enum class ReadState { Index, Time, Text } state = ReadState::Index;
    std::vector<SubtitleBlock> blocks;
    SubtitleBlock block;
    std::vector<std::string_view> lines = LinesOf(file);
    for (size_t i = 0; i < lines.size(); ++i) {
        std::string_view line = lines[i];
        if (state == ReadState::Index) {
            auto index = ParseNumber<int>(Trimmed(line));
            if (!index) continue;
            // Starts from a fresh block, since the previous one has been moved from.
            block = {.Index = *index};
            state = ReadState::Time;
        } else if (state == ReadState::Time) {
            size_t arrow = line.find("-->");
            if (arrow == line.npos) continue;
            auto from = ReadTime(std::string(line.substr(0, arrow))), to = ReadTime(std::string(line.substr(arrow + 3)));
            if (!from || !to) continue;
            block.From = *from;
            block.To = *to;
            state = ReadState::Text;
        } else {
            if (!block.Text.empty()) block.Text += "\r\n";
            block.Text += line;
            // The last line of the file ends a block too, so no empty line is needed there.
            if (!line.empty() && i + 1 < lines.size()) continue;
            blocks.push_back(std::move(block));
            state = ReadState::Index;
        }
    }
    return blocks;
}

const SubtitleBlock* CGSubtitleParser::GetForTime(double seconds) {
    // `To` is exclusive and `From` inclusive: a block from 1 to 6.5 shows at 1 and is over at 6.5.
    if (next < subtitles.size() && subtitles[next].To <= seconds) ++next;
    if (next == subtitles.size()) return nullptr;
    return seconds < subtitles[next].From ? &SubtitleBlock::Blank : &subtitles[next];
}
