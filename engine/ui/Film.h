// A film that is played live: its pictures are templates, whose figures go on breathing while a camera travels over them. Where two
// shots overlap, one fades into the other. The script, a text of the packed content:
//
//     {"length":27, "shots":[{"from":0, "to":7.4, "picture":"CG/Intro1", "start":[0,0,1], "end":[0,84,1.3]}, ...]}
//
// with times in seconds, and x, y and zoom of the picture when its shot begins and ends.
#pragma once

#include "engine/core/Node.h"

class Film : public Component {
public:
    ColumnList Columns() const override;

    // Makes all pictures, so that they can be read meanwhile. False, and a log line, when something is missing.
    bool Prepare();
    void Play();                                     // from its beginning, once it is prepared
    bool Playing() const { return playing; }
    float Time() const { return time; }

protected:
    void Step() override;

private:
    struct Frame {
        Vec2 at;
        float zoom;
    };
    struct Shot {
        float from, to;
        Frame start, end;
        Ref<Node> picture;
    };
    void Show(size_t shot);
    void FadeOver(float seconds);

    std::string script;
    std::vector<Shot> shots;
    size_t shown = 0;
    float length = 0, time = 0;
    bool playing = false;
};
