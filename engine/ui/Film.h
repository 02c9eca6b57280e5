// A film that is drawn live: its pictures are templates, in which figures go on moving while a camera travels over them. Where
// shots overlap, one fades into the other. The script is a text asset:
//
//     {"length":27, "shots":[{"from":0, "to":7.4, "picture":"CG/Intro1", "start":[0,0,1], "end":[0,84,1.3]}, ...]}
//
// with times in seconds, and x, y and zoom of the picture when its shot begins and ends.
#pragma once

#include "engine/core/Node.h"

class Film : public Component {
public:
    ColumnList Columns() const override;

    // Makes all pictures, so that they can be loaded before Play. Returns false if something is missing, which is logged.
    bool Prepare();
    void Play();                                     // from its beginning; call Prepare first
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
