// The subtitles of a film: two labels take turns, so that one line fades into the next.
#pragma once

#include "engine/ui/Label.h"

class CGSubtitleDisplayer : public Component {
public:
    ColumnList Columns() const override;

    Routine Begin();   // to be started with the film, and run on this component

private:
    void Fade(Label& label, float alpha) const;

    std::string file;          // in SubRip format, with text keys instead of texts
    Ref<Label> Text, Text2;
    float FadeTime = 0.3f;
};
