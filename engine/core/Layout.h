// Makes sizes follow from content. What has changed is arranged once a frame, before drawing; everything else costs nothing.
#pragma once

#include "engine/core/Component.h"
#include "engine/core/PerRun.h"

#include <vector>

enum class Align { Left, Center, Right };
enum class VerticalAlign { Top, Middle, Bottom };
enum class Axes { None, Width, Height, Both };
enum class Axis { Width, Height };

template <>
struct ColumnWords<Align> {
    static constexpr std::string_view words[] = {"left", "center", "right"};
};
template <>
struct ColumnWords<VerticalAlign> {
    static constexpr std::string_view words[] = {"top", "middle", "bottom"};
};
template <>
struct ColumnWords<Axes> {
    static constexpr std::string_view words[] = {"none", "width", "height", "both"};
};

constexpr bool Has(Axes axes, Axis axis) { return (static_cast<int>(axes) & (axis == Axis::Width ? 1 : 2)) != 0; }

class LayoutGroup;

// A component that can size its node by what it holds: a label by its text, a group by its children.
class LayoutPart {
public:
    virtual ~LayoutPart() = default;

    // Which of the node's width and height follow from its content.
    Axes Fit() const { return fit; }

protected:
    friend class Layout;
    friend class LayoutGroup;

    virtual Component& Self() = 0;
    virtual float Content(Axis axis) = 0;        // its size; the width is final before the height is asked for
    virtual void Arrange(Axis) {}                // places what is inside, by the node's size

    void Changed();                                  // has the content measured and arranged again, in this frame
    bool BeingSized() const { return beingSized; }   // true while the layout sets its size

    Axes fit = Axes::None;

private:
    float Wanted(Axis axis);                     // Content, cached
    void SetSize(Axis axis, float size);
    void ArrangeOnce(Axis axis);
    void Settle();                               // its own size first, then what is inside
    void Forget();

    float wanted[2] = {};
    float measuredAt = 0;                        // the width for which the height was measured
    bool measured[2] = {}, arranged[2] = {};
    bool waiting = false, beingSized = false;
    uint32_t round = 0;                          // the last Layout::round in which it was visited
};

class Layout : public Service<Layout> {
public:
    // Arranges everything that has changed, texts included; sizes and places are then final. Each frame calls it. Call it
    // yourself to read them in the frame in which the nodes were made.
    static void Now();

private:
    friend class LayoutPart;
    struct Entry {
        Ref<Component> component;
        LayoutPart* part;
    };
    void Run();
    void Climb(LayoutPart* part, std::vector<Entry>& tops);

    std::vector<Entry> changed;
    uint32_t round = 0;
};
