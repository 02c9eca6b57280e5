// Pages in a row, the middle one larger than the others. They follow the finger and then settle with the nearest one in the
// middle:
//
//     auto& pages = view.PagesTransform->Add<FScrollPage>();
//     pages.Content = view.ContentTransform;
//     pages.ScrollSize = {200, 300};
//     pages.Init(0, {&first, &second}, [this](int page) { ShowName(page); });
//
// A drag can start anywhere in the node where something takes taps. Buttons on the pages work.
#pragma once

#include "engine/motion/Tween.h"
#include "engine/ui/Pointer.h"

class FScrollPage;

// Optional component of a page, told when the page is set up, clicked or in the middle.
class FScrollItem : public Component, public PointerHandler {
public:
    virtual void OnScrollInit(FScrollPage& page, int id);
    virtual void OnScrollClick() {}
    virtual void OnScrollPitch() {}                  // the page has come to the middle

    bool Handles(PointerKind kind) const override { return kind == PointerKind::Click; }
    void OnPointer(PointerKind, PointerEvent&) override { OnScrollClick(); }

protected:
    Ref<FScrollPage> scrollPage;
    int itemId = 0;
};

enum class FSlideType { Horizontal, Vertical };

class FScrollPage : public Component, public PointerHandler {
public:
    ColumnList Columns() const override;

    Ref<Node> Content;                               // the parent of the pages; the current one is at its centre
    Vec2 Margin, ScrollSize;                         // the gap between pages, and the size of each
    FSlideType SlideType = FSlideType::Horizontal;
    float SlideCoefficient = 0.2f;                   // the higher, the less the pages follow the finger
    float PitchScale = 0.108f;                       // by which part the middle page is larger
    bool IsAutoInit = false;                         // uses the content's children as pages from the start

    // Shows these pages and goes to one; a page's id is its index. `act` is called with each page that comes to rest in the middle.
    void Init(int defaultID, const std::vector<Node*>& pages, std::function<void(int)> act = {});
    void Init(int defaultID);                        // with the content's children as pages
    void MoveItem(int value);                        // forward or back by `value` pages; does nothing beyond the ends
    void MoveToItemID(int id);
    int NowItemID() const { return now; }            // -1 until the first page has come to rest

    bool Handles(PointerKind kind) const override;
    void OnPointer(PointerKind kind, PointerEvent& event) override;

private:
    void Started() override;
    void Step() override;
    void OnDisabled() override;

    float Distance() const;                          // from page to page
    void Place(float to);
    void Follow(float movement);
    void Release();
    Routine Coast();
    void Arrive(int id);

    std::vector<Ref<Node>> pages;
    std::function<void(int)> action;
    int now = -1;
    float at = 0;                                    // the scroll position; 0 = the first page is in the middle
    float speed = 0;                                 // units per frame, during a drag and shortly after
    bool isScroll = false;                           // during a drag
    int finger = 0;                                  // the one that drags
    Tween moving;
};
