// Text on a node, brown by default.
#pragma once

#include "engine/core/Layout.h"
#include "engine/draw/Graphic.h"
#include "engine/ui/TextLines.h"

#include <functional>
#include <string>

// Texts may contain <color=#RRGGBB>..</color> and <a href="..">..</a>; everything else is shown as it is.
class Label : public Graphic, public LayoutPart {
public:
    Label();
    ColumnList Columns() const override;

    // Replaces the term, if there is one.
    virtual void SetText(std::string value);
    // For what other players wrote: tags have no effect.
    void SetPlainText(std::string value);
    virtual const std::string& Text() const;

    // A term stands for a text in the player's language, which the game looks up. An unknown term is shown itself.
    void SetTerm(std::string value);
    const std::string& Term() const { return term; }
    using Translator = std::function<std::string(const std::string& term)>;
    static void SetTranslator(Translator translator);
    static void LanguageChanged();                   // labels look their terms up again when they are next enabled

    void SetFontSize(float value);                   // in units
    float FontSize() const { return fontSize; }
    float ShownFontSize() const { return shownSize; }   // smaller if the text didn't fit; known once it was drawn

    // Shows only the first characters, for texts that appear letter by letter; -1 = all. Markup doesn't count.
    void SetVisibleCharacters(int count) { visible = count; }
    int CharacterCount() const;
    std::string LinkAt(Vec2 point) const;            // the href under a point of the node; empty when there is none

    float PreferredWidth() override;                 // without wrapping
    float PreferredHeight(float width) override;
    void Build(Batches& batches, const Matrix& toPixels, Color color) override;
    Rect Bounds() const override;

protected:
    void Created() override;
    void OnEnabled() override;
    void Resized() override;
    void Copied(const Component& source) override;
    Component& Self() override { return *this; }
    float Content(Axis axis) override;
    Font& Face() const;
    virtual Rect Area() const { return Owner().Rect(); }   // the rectangle for the text
    void BreakLines(Vec2 room) const;                // breaks the text into lines for that room
    void BreakEvenLines(Vec2 room) const;            // the same, without a last line that is much shorter
    float HeightOf(size_t lines, float size) const;
    Vec2 LineStart(const Rect& box, size_t line) const;   // the left end of its baseline

    mutable std::string text;
    std::string term, font;
    float fontSize = 26, minSize = 0;                // if minSize is set, text that doesn't fit gets smaller
    float lineSpacing = 1;
    Align align = Align::Left;
    VerticalAlign valign = VerticalAlign::Middle;
    bool wrap = false;
    bool markup = true;
    bool fillsLines = false;                         // keeps BreakEvenLines from making lines shorter
    float outline = 0, shadow = 0;                   // the outline's width and the shadow's distance, in units
    Color outlineColor, shadowColor{0.24f, 0.13f, 0.07f, 0.45f};

    // Computed from the members above when needed.
    mutable std::vector<Font::Letter> letters;
    mutable TextLines lines;
    mutable float shownSize = 0;                     // font size after shrinking

private:
    struct Style {
        Color color;
        bool colored = false;
        int link = -1;
    };
    struct Pass;

    void Say(std::string value, bool plain);
    void TextChanged();
    void LookUp() const;
    void Shape() const;
    void ReadMarkup(std::string_view markup) const;
    float Sharpness(float pixelSize);
    void Draw(Batches& batches, const Matrix& toPixels, Font::Pictures& pictures, const Pass& pass);

    mutable Font* face = nullptr;                    // set when it is first needed
    bool literal = false;
    mutable bool pending = false;                    // the term must still be looked up
    mutable bool shaped = false, broken = false, even = false;
    uint32_t language = 0;
    int visible = -1;
    mutable std::vector<Style> styles;
    mutable std::vector<std::string> links;
    mutable Vec2 brokenFor;
    // From the last drawing: its scale, the scale for which its letters' pictures were made, and its position.
    float seenScale = 0, sharpScale = 0;
    Vec2 seenAt;
};
