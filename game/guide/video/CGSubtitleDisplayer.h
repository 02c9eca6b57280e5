// The subtitles of a film: two labels take turns, so that one line fades into the next.
#pragma once

#include "engine/ui/Label.h"

class CGSubtitleDisplayer : public Component {
public:
    ColumnList Columns() const override;

    Routine Begin();   // with the film's first picture; to be run on this

private:
    void Fade(Label& label, float alpha) const;

    std::string file;          // in the SubRip layout; its texts are terms
    Ref<Label> Text, Text2;
    float FadeTime = 0.3f;
};
