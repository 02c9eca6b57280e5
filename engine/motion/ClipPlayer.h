// Moves the nodes below one node as a clip says. What a clip has changed is set back before the next one begins.
#pragma once

#include "engine/core/Node.h"
#include "engine/motion/ClipSet.h"

// An interface for components that get the events of the animator or clip on their node.
struct ClipListener {
    virtual ~ClipListener() = default;
    virtual void OnClipEvent(const std::string& event) = 0;
};

class ClipPlayer {
public:
    // Shows the clip's pose at `from` seconds. Null: only sets back what the last clip has changed.
    void Start(Node& root, std::shared_ptr<const ClipSet> set, const ClipSet::State* clip, float from = 0);
    // Returns true if that reached the end of the clip, or of a round of its loop.
    bool Advance(double seconds);

    const ClipSet::State* Playing() const { return clip; }
    double Time() const { return time; }             // seconds since the start; of a loop, all rounds together
    bool Done() const { return !clip || (!clip->loop && time >= clip->length); }

private:
    struct Moved {
        Ref<Node> node;
        const ClipSet::Track* track;
        float before;
        std::string spriteBefore;
    };
    void Show();
    void RaiseEvents(double before);

    Ref<Node> root;
    std::shared_ptr<const ClipSet> set;              // keeps `clip` in memory
    const ClipSet::State* clip = nullptr;
    std::vector<Moved> moved;
    double time = 0;
};
