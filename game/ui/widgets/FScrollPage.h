// Pages beside each other, of which one is in the middle, larger than the others. They follow the finger and come to rest on the
// nearest one:
//
//     auto& pages = view.PagesTransform->Add<FScrollPage>();
//     pages.Content = view.ContentTransform;
//     pages.ScrollSize = {200, 300};
//     pages.Init(0, {&first, &second}, [this](int page) { ShowName(page); });
//
// The finger gets hold of them wherever something in the node takes taps. Buttons on the pages work.
#pragma once

#include "engine/motion/Tween.h"
#include "engine/ui/Pointer.h"

class FScrollPage;

// What a page can have to hear of its fate.
class FScrollItem : public Component, public PointerHandler {
public:
    virtual void OnScrollInit(FScrollPage& page, int id);
    virtual void OnScrollClick() {}
    virtual void OnScrollPitch() {}                  // it has come to the middle

    bool Handles(PointerKind kind) const override { return kind == PointerKind::Click; }
    void OnPointer(PointerKind, PointerEvent&) override { OnScrollClick(); }

protected:
    Ref<FScrollPage> scrollPage;
    int ItemID = 0;
};

enum class FSlideType { Horizontal, Vertical };

class FScrollPage : public Component, public PointerHandler {
public:
    ColumnList Columns() const override;

    Ref<Node> Content;                               // its middle is where the page in front stands
    Vec2 Margin, ScrollSize;                         // between the pages, and of each
    FSlideType SlideType = FSlideType::Horizontal;
    float SlideCoefficient = 0.2f;                   // the higher, the less they follow the finger
    float PitchScale = 0.108f;                       // how much larger the middle one is
    bool IsAutoInit = false;                         // takes the content's children when it starts

    // Shows these pages, whose numbers are their places, and goes to one. `act` hears of each that comes to rest.
    void Init(int defaultID, const std::vector<Node*>& pages, std::function<void(int)> act = {});
    void Init(int defaultID);                        // the content's children
    void MoveItem(int value);                        // on or back by so many; nothing happens beyond the ends
    void MoveToItemID(int id);
    int NowItemID() const { return now; }            // -1 until the first one has come to rest

    bool Handles(PointerKind kind) const override;
    void OnPointer(PointerKind kind, PointerEvent& event) override;

private:
    void Started() override;
    void Step() override;
    void OnDisabled() override;

    float Distance() const;                          // from page to page
    void Place(float to);
    void Follow(float way);
    void Release();
    Routine Coast();
    void Arrive(int id);

    std::vector<Ref<Node>> pages;
    std::function<void(int)> mAction;
    int now = -1;
    float at = 0;                                    // how far the pages have moved from the first one
    float speed = 0;                                 // units in a frame, while a finger holds them and shortly after
    bool isScroll = false;                           // a finger holds them
    Tween moving;
};
