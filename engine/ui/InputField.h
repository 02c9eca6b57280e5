// A field in which the player writes text.
#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Pointer.h"

// It draws its text itself, over its node's image:
//     <input name="NameInput" size="360 56" sprite="UICommon:input" hint="UI_Name_Hint" limit="16"/>
class InputField : public Label, public PointerHandler {
public:
    InputField();
    ColumnList Columns() const override;

    const std::string& Text() const override { return typed; }
    void SetText(std::string value) override;            // limit and filter apply, as for pasted text
    void SetLimit(int units) { limit = units; }          // counted as in Utf16Length; 0 = none
    void SetFilter(std::function<bool(char32_t)> value) { filter = std::move(value); }   // which characters it accepts

    void Focus();                                        // what the player types now goes here
    bool Focused() const { return focused; }

    Signal<const std::string&> Changed;                  // by the player or by code
    Signal<const std::string&> EndEdit;                  // by enter (in a field with one line), the back key or a press elsewhere
    Signal<> Submitted;                                  // after EndEdit, if it was enter

    bool Handles(PointerKind kind) const override;
    void OnPointer(PointerKind kind, PointerEvent& event) override;
    void Build(Batches& batches, const Matrix& toPixels, Color tint) override;
    Rect Bounds() const override { return Owner().Rect(); }

protected:
    void Created() override;
    void OnDisabled() override;
    Rect Area() const override;

private:
    struct Place {                                       // where a character is shown, in the node's space
        float left = 0, right = 0;
        int line = 0;
        bool leftwards = false, inside = false;          // inside: no caret before it, as in the middle of an emoji
    };
    std::vector<Place> Places() const;                   // of all characters, and one more behind the last
    static float CaretBefore(const std::vector<Place>& places, int character);
    float MiddleOf(int line) const;
    Vec2 Caret() const;
    int CharacterAt(Vec2 point) const;

    bool Leave();                                        // false if it wasn't focused
    void OnKey(KeyPress press);
    void Insert(std::string_view more);                  // replaces what is selected
    void Compose(const std::string& more);
    void EndComposing();
    void Show();
    void MoveTo(int character, bool selecting = false);
    void MoveBy(int step, bool word, bool selecting);
    bool InWord(int character) const;
    void SelectWord();
    std::string Selected() const;
    Rect Room() const;
    void ShowCaret();
    void DrawSelection(Batches& batches, const Matrix& toPixels, float alpha) const;

    std::string typed, hint;
    int limit = 0;
    bool several = false;                                // whether the text can have several lines
    Vec2 padding{16, 8};                                 // between the node's edges and the text
    Color selection{0.969f, 0.718f, 0.192f, 0.45f};

    std::function<bool(char32_t)> filter;
    bool focused = false;
    bool composing = false;                              // what is selected isn't finished: see Input::Composed
    int caret = 0, anchor = 0;                           // number of characters before them; text between them is selected
    Vec2 shift;                                          // of a text that is larger than the field, to show the caret
    double movedAt = 0, tappedAt = -1;
    std::array<Subscription, 3> listening;               // to what the player types, while it is focused
};
