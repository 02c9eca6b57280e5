/*
 * Edits UTF-8 text that Label shapes, breaks and draws. Positions in it (caret, anchor) count
 * characters and become bytes only where the string is cut. While the field is focused, Input's
 * signals bring text, unfinished text and keys; changes to the text go through Insert, which
 * replaces what lies between anchor and caret, shows the result, moves the caret and then raises
 * Changed. Places turns Label's letters and lines into one place per character, and the caret,
 * taps, selection and scrolling are worked out from it. Scrolling is only `shift`, which Area adds
 * to the box where the text lies.
 */
#include "engine/ui/InputField.h"

#include "engine/core/Clock.h"
#include "engine/core/Device.h"
#include "engine/data/Utf8.h"
#include "engine/draw/Batches.h"
#include "engine/draw/Canvas.h"

#include <numbers>

COMPONENT(InputField)
COLUMNS(InputField, typed, hint, color, font, fontSize, align, valign, lineSpacing, limit, several, padding, selection)

static int Count(std::string_view text) {
    int count = 0;
    for (size_t at = 0; at < text.size(); ++count) NextCharacter(text, at);
    return count;
}

// Zero or a negative number gives 0, and a number beyond the end gives the size: in "aé",
// character 2 and character 5 are both byte 3.
static size_t ByteOf(std::string_view text, int character) {
    size_t at = 0;
    while (character-- > 0 && at < text.size()) NextCharacter(text, at);
    return at;
}

// How many of the first characters can be shown without those behind them: a flag or a family is several characters, and isn't cut.
static int CountWhole(Font& font, std::string_view text, int characters) {
    std::vector<Font::Letter> letters;
    font.Shape(text, letters);
    int whole = 0;
    // With letters of 1, 1 and 4 characters and room for 3, the third letter doesn't fit, so 2 are
    // whole. A letter with the trait Word may be cut between its characters, which gives 3.
    for (const Font::Letter& letter : letters) {
        if (whole + letter.characters > characters) return letter.traits & Font::Word ? characters : whole;
        whole += letter.characters;
    }
    return characters;
}

InputField::InputField() {
    taps = true;
    fillsLines = true;   // words would jump to other lines while the player types
}

// Show comes first because SetText raises and shows nothing when the text stays empty, and then
// the hint would be missing. `typed` is emptied before it is inserted again, so that the limit
// applies to it and nothing is doubled.
void InputField::Created() {
    Label::Created();
    wrap = several;
    if (several) valign = VerticalAlign::Top;
    Show();
    SetText(std::exchange(typed, {}));
}

// Raises no EndEdit: the code that hides a field knows that it ends.
void InputField::OnDisabled() { Leave(); }

// ---- Focus

void InputField::Focus() {
    if (focused || !Running()) return;
    Pointers::Instance().Select(&Owner());
    focused = true;
    Input& input = Input::Instance();
    listening = {input.Typed.Add([this](const std::string& more) { Insert(more); }),
                 input.Composed.Add([this](const std::string& more) { Compose(more); }),
                 input.Pressed.Add([this](KeyPress press) { OnKey(press); })};
    input.SetTyping(true);
    // Only after `focused` is set, since MoveTo scrolls to the caret only in a focused field.
    MoveTo(Count(typed));
}

// `focused` is cleared before anything else, so if deselecting the node leads back here, the
// second call returns false and EndEdit isn't raised twice. Raising it is left to the callers.
bool InputField::Leave() {
    if (!std::exchange(focused, false)) return false;
    listening = {};
    // The beginning of a long text is shown again.
    shift = {};
    Input::Instance().SetTyping(false);
    if (Pointers::Instance().Selected() == &Owner()) Pointers::Instance().Select(nullptr);
    return true;
}

bool InputField::Handles(PointerKind kind) const {
    switch (kind) {
    case PointerKind::Down: case PointerKind::Click: case PointerKind::Select: case PointerKind::Deselect: return true;
    // While the field isn't focused, dragging it moves the list that it is in.
    case PointerKind::Drag: return focused;
    default: return false;
    }
}

void InputField::OnPointer(PointerKind kind, PointerEvent& event) {
    if (kind == PointerKind::Deselect) {
        if (Leave()) EndEdit(typed);
        return;
    }
    // A press alone doesn't focus the field, only a finished click, since the press may be the
    // start of dragging the list around it.
    bool begins = kind == PointerKind::Click && !focused && CanvasGroup::InteractableAt(Owner());
    if (begins) Focus();
    Vec2 point;
    if (!focused || !Screen::Instance().ToNode(Owner(), event.position, point)) return;
    // Before MoveTo, which clears `composing`: afterwards this would do nothing, and the input
    // method would go on with its old text.
    EndComposing();
    // A press sets caret and anchor, and dragging moves only the caret, so what lies between is
    // selected. A click in a field that was already focused moves neither, or it would undo that
    // selection.
    if (begins || kind == PointerKind::Down || kind == PointerKind::Drag) MoveTo(CharacterAt(point), kind == PointerKind::Drag);
    if (kind != PointerKind::Click || event.dragging) return;
    double now = Clock::Instance().RealTime();
    // Clicks at 10.0 and 10.3 seconds are 0.3 apart and select a word. `tappedAt` begins at -1 so
    // that a first click just after the clock's start isn't taken for a second one.
    if (now - std::exchange(tappedAt, now) < 0.4) SelectWord();
}

void InputField::OnKey(KeyPress press) {
    EndComposing();
    int first = std::min(caret, anchor), last = std::max(caret, anchor);
    bool selected = first < last;
    // In the order of KeyPress's fields: `selecting` is shift, `far` is control.
    auto [key, selecting, far] = press;
    switch (key) {
    case Key::Submit:
        if (several) Insert("\n");
        else if (Leave()) {
            EndEdit(typed);
            if (Alive()) Submitted();   // even if EndEdit has hidden the field
        }
        break;
    case Key::Escape:
        if (Leave()) EndEdit(typed);
        break;
    case Key::Backspace: case Key::Delete:
        // With nothing selected, the neighbouring character, or with control the word, is selected
        // first, and Insert then removes it. At the edge of the text the selection stays empty and
        // nothing changes.
        if (!selected) MoveBy(key == Key::Delete ? 1 : -1, far, true);
        Insert("");
        break;
    // With 2 to 5 selected, left goes to 2 and right goes to 5, not one step further.
    case Key::Left: selected && !selecting ? MoveTo(first) : MoveBy(-1, far, selecting); break;
    case Key::Right: selected && !selecting ? MoveTo(last) : MoveBy(1, far, selecting); break;
    case Key::Up: case Key::Down: {
        Vec2 at = Caret();
        // The distance between two lines, with lineSpacing. In the node's space y points up, so
        // Key::Up adds it. Beyond the first or last line, CharacterAt takes the nearest one, so
        // the caret stays in its line.
        float line = HeightOf(2, shownSize) - HeightOf(1, shownSize);
        MoveTo(CharacterAt(at + Vec2{0, key == Key::Up ? line : -line}), selecting);
        break;
    }
    // The point lies far outside the text, so the nearest place in the caret's line is the one at
    // its edge.
    case Key::Home: MoveTo(far ? 0 : CharacterAt({-1e6f, Caret().y}), selecting); break;
    case Key::End: MoveTo(far ? Count(typed) : CharacterAt({1e6f, Caret().y}), selecting); break;
    case Key::SelectAll:
        MoveTo(0);
        MoveTo(Count(typed), true);
        break;
    case Key::Copy: case Key::Cut:
        if (!selected) break;
        Device::Instance().SetClipboard(Selected());
        if (key == Key::Cut) Insert("");
        break;
    case Key::Paste: Insert(Device::Instance().Clipboard()); break;
    default: break;
    }
}

// ---- The text

void InputField::SetText(std::string value) {
    // Selects the whole old text so that Insert replaces it. The caret ends behind the new text,
    // and Changed is raised only if the text differs.
    anchor = 0;
    caret = Count(typed);
    Insert(value);
}

void InputField::Insert(std::string_view more) {
    size_t first = ByteOf(typed, std::min(caret, anchor)), last = ByteOf(typed, std::max(caret, anchor));
    std::string before = typed.substr(0, first), after = typed.substr(last);
    // Counted with the text behind the selection, as the limit is for the whole text, but without
    // what is being replaced.
    size_t length = Utf16Length(before) + Utf16Length(after);
    bool refused = false;
    for (size_t at = 0; at < more.size();) {
        std::string_view rest = more.substr(at);
        char32_t character = NextCharacter(more, at);
        if (character == '\t' || (character == '\n' && !several)) character = ' ';
        // This also drops '\r', so a pasted "a\r\nb" becomes "a\nb" in a field with several lines
        // and "a b" in one with a single line.
        bool unseen = (character < ' ' && character != '\n') || character == 0x7F || character == 0xFEFF;
        // What joins an emoji with the next one, or colours it, goes with it: alone, it would make the letters beside it invisible.
        bool joins = character == 0x200D || character == 0xFE0F;
        // `refused` still holds the answer for the previous character here, so a joiner behind a
        // refused character goes too, as do further joiners behind that one.
        refused = unseen || (filter && !filter(character)) || (refused && joins);
        if (refused) continue;
        length += character > 0xFFFF ? 2 : 1;
        if (limit > 0 && length > static_cast<size_t>(limit)) {
            // `rest` is shaped along with the text so far, to see whether the limit cuts through a
            // letter. With a limit of 3, a flag of two characters with 2 units each reaches 4 at
            // its second; if the font makes one letter of it, the first is taken back too. Text
            // before the selection is never cut, hence `first`.
            before.resize(std::max(first, ByteOf(before, CountWhole(Face(), before + std::string(rest), Count(before)))));
            break;
        }
        AppendCharacter(before, character);
    }
    int behind = Count(before);
    before += after;
    bool changed = before != typed;
    typed = std::move(before);
    // Before MoveTo, which looks up the caret in places made from the letters shown: with the old,
    // shorter text, the index could lie beyond them.
    if (changed) Show();
    MoveTo(behind);
    // Last, since a listener may change the text or the focus itself.
    if (changed) Changed(typed);
}

void InputField::Compose(const std::string& more) {
    // Without this, an empty message would delete what the player has selected.
    if (more.empty() && !composing) return;
    int first = std::min(caret, anchor);
    Insert(more);
    // Selects the unfinished text so that the next text replaces it: begun at 2, "ni" leaves the
    // anchor at 2 and the caret at 4. The caret can be before `first` if a listener has shortened
    // the text.
    anchor = std::min(first, caret);
    // After Insert, because MoveTo clears it.
    composing = !more.empty();
}

// It stays as it is. The input method must not go on with it at another place.
void InputField::EndComposing() {
    if (!composing) return;
    Input::Instance().SetTyping(false);
    Input::Instance().SetTyping(true);
    // Drops the selection around the unfinished text, or the next character typed would replace
    // it.
    MoveTo(caret);
}

void InputField::Show() {
    if (typed.empty() && !hint.empty()) return SetTerm(hint);
    // In an empty field, a blank puts the caret where a text would begin.
    SetPlainText(typed.empty() ? " " : typed);
}

std::string InputField::Selected() const {
    size_t first = ByteOf(typed, std::min(caret, anchor));
    return typed.substr(first, ByteOf(typed, std::max(caret, anchor)) - first);
}

// ---- The caret

void InputField::MoveTo(int character, bool selecting) {
    // The text may have become shorter, and MoveBy may step one beyond either end, so the number
    // is clamped here. A new `movedAt` makes the caret fully visible right after it has moved.
    caret = std::clamp(character, 0, Count(typed));
    if (!selecting) anchor = caret;
    composing = false;
    movedAt = Clock::Instance().RealTime();
    if (focused) ShowCaret();
}

// `word`: also over blanks, and then to the word's other end.
void InputField::MoveBy(int step, bool word, bool selecting) {
    std::vector<Place> places = Places();
    int to = caret, count = Count(typed);
    auto passesLetter = [&] { return InWord(step > 0 ? to : to - 1); };
    bool reached = false;
    // Goes at least one step, then on while a caret can't stand there. By words in "ab  cd", 0
    // leads to 2, where the word ends, and 2 leads over both blanks to 6. `to` is strictly between
    // 0 and `count` when places[to] is read.
    do {
        reached = reached || passesLetter();
        to += step;
    } while (to > 0 && to < count && (places[to].inside || (word && (!reached || passesLetter()))));
    MoveTo(to, selecting);
}

// One byte is enough to compare, since in UTF-8 the bytes of a blank or a new line don't occur
// within other characters. Punctuation counts as part of a word.
bool InputField::InWord(int character) const {
    size_t at = ByteOf(typed, character);
    return character >= 0 && at < typed.size() && typed[at] != ' ' && typed[at] != '\n';
}

void InputField::SelectWord() {
    int first = caret, last = caret;
    while (InWord(first - 1)) --first;
    while (InWord(last)) ++last;
    MoveTo(first);
    MoveTo(last, true);
}

std::vector<InputField::Place> InputField::Places() const {
    // Must come first: Area has the text shaped and broken, which sets `letters`, `lines` and
    // `shownSize` for the rest of this method.
    Rect box = Area();
    std::vector<Place> places;
    std::vector<const TextLines::Placed*> seen;          // by character; null unless a placed letter begins there
    for (const Font::Letter& letter : letters) seen.resize(seen.size() + letter.characters);
    places.resize(seen.size());
    for (size_t i = 0; i < lines.Lines().size(); ++i) {
        const TextLines::Line& line = lines.Lines()[i];
        for (int k = line.begin; k < line.end; ++k) {
            const TextLines::Placed& letter = lines.Letters()[k];
            // A letter reaches to where the next one begins, so neighbours share exactly the same
            // edge. DrawSelection relies on that.
            float end = k + 1 < line.end ? lines.Letters()[k + 1].x : line.width;
            float start = LineStart(box, i).x;
            places[letter.character] = {start + letter.x * shownSize, start + end * shownSize, static_cast<int>(i)};
            seen[letter.character] = &letter;
        }
    }
    // Blanks at the end of a line have no place in `lines`: they follow what is before them.
    Place pen;
    pen.left = pen.right = LineStart(box, 0).x;
    size_t at = 0;
    for (const Font::Letter& letter : letters) {
        Place whole = places[at];
        if (!seen[at]) {
            // The pen has no width, so the blank begins where the last letter ended and grows by
            // its advance in the direction of the text before it.
            whole = pen;
            (pen.leftwards ? whole.left : whole.right) += (pen.leftwards ? -letter.advance : letter.advance) * shownSize;
        }
        whole.leftwards = seen[at] ? (letter.traits & Font::RightToLeft) != 0 : pen.leftwards;
        float part = (whole.right - whole.left) / static_cast<float>(letter.characters);
        for (int i = 0; i < letter.characters; ++i) {
            Place& place = places[at + i] = whole;
            place.inside = i > 0 && !(letter.traits & Font::Word);
            if (!(letter.traits & Font::Word)) continue;
            // A letter of 3 characters from 0 to 30 gives its first character 0 to 10, or 20 to 30
            // if it is read leftwards.
            place.left = whole.left + part * static_cast<float>(whole.leftwards ? letter.characters - 1 - i : i);
            place.right = place.left + part;
        }
        at += letter.characters;
        pen = whole;
        pen.left = pen.right = whole.leftwards ? whole.left : whole.right;
        if (!(letter.traits & Font::NewLine)) continue;
        pen = {};
        pen.line = whole.line + 1;
        pen.left = pen.right = LineStart(box, pen.line).x;
    }
    // The place behind the last character, so the result is never empty and a caret at the end has
    // an entry.
    places.push_back(pen);
    return places;
}

// The caret stands where the character before it ends, or, at the start of a line, where its own
// character begins. The two can differ where the direction of writing changes.
float InputField::CaretBefore(const std::vector<Place>& places, int character) {
    const Place& at = places[character];
    if (character > 0 && places[character - 1].line == at.line) {
        const Place& before = places[character - 1];
        return before.leftwards ? before.left : before.right;
    }
    return at.leftwards ? at.right : at.left;
}

float InputField::MiddleOf(int line) const {
    return LineStart(Area(), static_cast<size_t>(line)).y + Face().CapHeight() / 2 * shownSize;
}

Vec2 InputField::Caret() const {
    std::vector<Place> places = Places();
    return {CaretBefore(places, caret), MiddleOf(places[caret].line)};
}

int InputField::CharacterAt(Vec2 point) const {
    std::vector<Place> places = Places();
    int line = 0, best = 0;
    for (int i = 1; i <= places.back().line; ++i)
        if (std::abs(MiddleOf(i) - point.y) < std::abs(MiddleOf(line) - point.y)) line = i;
    float nearest = std::numeric_limits<float>::infinity();
    // Counts the characters of `typed`, not the places: in an empty field those belong to the
    // hint, and only 0 may be returned.
    for (int i = 0, count = Count(typed); i <= count; ++i) {
        float away = std::abs(CaretBefore(places, i) - point.x);
        if (places[i].line != line || places[i].inside || away >= nearest) continue;
        nearest = away;
        best = i;
    }
    return best;
}

// ---- Drawing

Rect InputField::Room() const {
    Rect box = Owner().Rect();
    return {box.low + padding, box.high - padding};
}

// Where the text is: the room, enlarged if the text needs more, and moved so that the caret is seen.
Rect InputField::Area() const {
    Rect box = Room();
    // Breaks for the room itself, before the box is enlarged. The box then grows downwards or to
    // the right, so that a text too large for it starts at its edge: 420 units centred in 300
    // would otherwise begin 60 units left of the room.
    BreakLines(box.Size());
    if (several) box.low.y = std::min(box.low.y, box.high.y - HeightOf(lines.Lines().size(), shownSize));
    else box.high.x = std::max(box.high.x, box.low.x + lines.Width() * shownSize);
    return {box.low + shift, box.high + shift};
}

void InputField::ShowCaret() {
    Rect room = Room();
    Vec2 at = Caret();
    std::vector<Place> places = Places();
    // Moves the text only as far as needed, and back if it has become shorter.
    if (several) {
        float half = HeightOf(1, shownSize) / 2, end = MiddleOf(places.back().line) - half;
        // Positive if the caret's line is below the room, as the text must then move up, and
        // negative if it is above.
        float move = std::max(room.low.y - (at.y - half), 0.0f) - std::max(at.y + half - room.high.y, 0.0f);
        // If the text would end above the room's lower edge, the gap is taken back, but the first
        // line never sinks below its usual place: `shift.y` is at least 0.
        shift.y = std::max(0.0f, shift.y + move - std::max(end + move - room.low.y, 0.0f));
    } else {
        float end = CaretBefore(places, Count(typed));
        float move = std::max(room.low.x - at.x, 0.0f) - std::max(at.x - room.high.x, 0.0f);
        // The same sideways, with `shift.x` at most 0. In a room up to 300, a text shifted by -120
        // that now ends at 250 goes back by 50, to -70.
        shift.x = std::min(0.0f, shift.x + move + std::max(room.high.x - (end + move), 0.0f));
    }
    Screen& screen = Screen::Instance();
    // Measured again, since `shift` has changed and `at` is where the caret was before.
    Vec2 now = Caret(), half{0, HeightOf(1, shownSize) / 2};
    Input::Instance().SetTypingPlace(screen.FromNode(Owner(), now + half), screen.FromNode(Owner(), now - half));
}

static constexpr Rect plain{{0, 0}, {1, 1}};

void InputField::DrawSelection(Batches& batches, const Matrix& toPixels, float alpha) const {
    std::vector<Place> places = Places();
    float half = HeightOf(1, shownSize) / 2;
    Color color = selection.WithAlpha(selection.a * alpha);
    for (int i = std::min(caret, anchor), last = std::max(caret, anchor); i < last;) {
        Place run = places[i];
        // Neighbours are marked together, since seams would be visible, and an emoji of several characters only once.
        auto continues = [&run](const Place& next) {
            // A character inside a letter has the same place as its first one. Others join only if
            // they touch in the same line; at a new line or a jump between directions, another box
            // begins.
            return next.inside || (next.line == run.line && (next.left == run.right || next.right == run.left));
        };
        for (++i; i < last && continues(places[i]); ++i) {
            run.left = std::min(run.left, places[i].left);
            run.right = std::max(run.right, places[i].right);
        }
        float middle = MiddleOf(run.line);
        batches.Box(nullptr, toPixels, {{run.left, middle - half}, {run.right, middle + half}}, plain, color);
    }
}

void InputField::Build(Batches& batches, const Matrix& toPixels, Color tint) {
    constexpr float over = 4;   // units that letters and caret may reach beyond the room
    Rect room = Room(), before = batches.Clip();
    batches.SetClip(before.Intersection(toPixels.MapBounds({room.low - Vec2{over, over}, room.high + Vec2{over, over}})));
    // The selection has its own colour, so it takes only the factor between the two: a tint of 0.4
    // for a colour of 0.8 halves it.
    float alpha = color.a > 0 ? tint.a / color.a : 0;
    // Before the letters, so that it lies behind them.
    if (focused) DrawSelection(batches, toPixels, alpha);
    Label::Build(batches, toPixels, tint.WithAlpha(tint.a * (typed.empty() ? 0.5f : 1)));
    // A selection hides the caret, except around unfinished text, where the player is still
    // writing.
    if (focused && (caret == anchor || composing)) {
        float since = static_cast<float>(Clock::Instance().RealTime() - movedAt);
        // Blinks every 1.2 seconds. It starts at 0.5 + 0.8 = 1.3 and is at -0.3 after 0.6 seconds;
        // clamping makes it rest at full and at none, with a short fade between.
        float seen = std::clamp(0.5f + 0.8f * std::cos(since * 2 * std::numbers::pi_v<float> / 1.2f), 0.0f, 1.0f);
        float half = shownSize * 0.55f;
        Vec2 at = Caret();
        Rect line{{at.x - 1.25f, at.y - half}, {at.x + 1.25f, at.y + half}};
        batches.Box(nullptr, toPixels, line, plain, tint.WithAlpha(tint.a * seen));
    }
    batches.SetClip(before);
}
