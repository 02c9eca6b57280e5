/*
 * Feeds made-up SDL events to Input and checks what a focused text field makes of them, and when
 * text input is switched off. The two SDL functions defined here take the place of the library's
 * own and serve events from a queue that the tests fill. The fixture restarts the engine with an
 * offscreen window. A test appends events to the queue and then calls Hear, which polls them and
 * runs the frames in which the field takes them in.
 */
#include "engine/ui/Input.h"

#include "engine/draw/Renderer.h"
#include "engine/ui/InputField.h"
#include "tests/Fixture.h"

#include <SDL.h>

#include <cstring>
#include <deque>

// What comes from the keyboard. A program can't put texts into SDL's own queue where SDL 3 stands in for SDL 2: it crashes.
static std::deque<SDL_Event> typed;
// Shows the first event without removing it, whatever action, count or range of types is asked
// for.
extern "C" int SDL_PeepEvents(SDL_Event* next, int, SDL_eventaction, Uint32, Uint32) {
    if (typed.empty()) return 0;
    *next = typed.front();
    return 1;
}
extern "C" int SDL_PollEvent(SDL_Event* next) {
    int count = SDL_PeepEvents(next, 1, SDL_PEEKEVENT, SDL_FIRSTEVENT, SDL_LASTEVENT);
    // Taking from an empty deque is undefined, so this happens only if there was an event.
    if (count) typed.pop_front();
    return count;
}

namespace {

// The events of a window that nobody sees.
struct InputTest : Fixture {
    InputTest() {
        Renderer::Get();                             // for the pictures of later tests, which need the first renderer
        // SDL reads this when video starts, so it has to be set before the new engine is made.
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        // The old engine must be gone first: the assignment below alone would build the new one
        // while the old still exists.
        engine.reset();
        engine = std::make_unique<Engine>(EngineOptions{.window = true, .sound = false, .data = folder});
    }
    // Runs before the destructor of Fixture, and keeps later tests from inheriting the driver.
    ~InputTest() override { unsetenv("SDL_VIDEODRIVER"); }

    void Hear() {
        for (int frame = 0; frame < 3; ++frame) {
            Input::Instance().Poll([](const SDL_Event&) {});
            Frames();
        }
    }
    static SDL_Event Press(SDL_Keycode code, SDL_Scancode scancode, int modifiers = 0) {
        SDL_Event event{.type = SDL_KEYDOWN};
        // SDL's struct has the scancode before the key code, the other way round than the
        // parameters.
        event.key.keysym = {scancode, code, static_cast<uint16_t>(modifiers), 0};
        return event;
    }
    static SDL_Event Typed(const char* text) {
        SDL_Event event{.type = SDL_TEXTINPUT};
        // The event has room for 32 bytes with the closing zero, so texts must be short.
        std::strcpy(event.text.text, text);
        return event;
    }
    static SDL_Event Composed(const char* text) {
        SDL_Event event{.type = SDL_TEXTEDITING};
        std::strcpy(event.edit.text, text);
        return event;
    }
};

TEST_F(InputTest, NoTextIsLostOrDoubled) {
    FromXml(R"(<canvas name="Root"><input name="Field" size="300 56"/></canvas>)");
    auto& field = *At("Root/Field").Get<InputField>();
    struct Case {
        const char* what;
        std::vector<SDL_Event> events;
        const char* expected;
    };
    const SDL_Event blank = Press(SDLK_SPACE, SDL_SCANCODE_SPACE), left = Press(SDLK_LEFT, SDL_SCANCODE_LEFT);
    // The same finished text can mean two things. After the caret has left a composed word, a text
    // without a new key press is that word, already in place: "-한". With a key press before it, it
    // is another letter: "nn". The Russian key has no Latin key code, so its place on the keyboard
    // makes it "select all", and the b replaces the a. Control with Alt types a letter and is no
    // shortcut.
    const Case cases[] = {
        {"a blank finishes a word", {Composed("한"), blank, Typed(" "), Typed("한"), Composed("")}, "한 "},
        {"the same with another input method", {Composed("한"), blank, Typed(" "), Composed(""), Typed("한")}, "한 "},
        {"so does a key that types nothing", {Composed("한"), Press(SDLK_TAB, SDL_SCANCODE_TAB), Typed("한"), Composed("")}, "한"},
        {"and one for shortcuts", {Composed("한"), Press(SDLK_LCTRL, SDL_SCANCODE_LCTRL, KMOD_LCTRL), Typed("한"), Composed("")}, "한"},
        {"the caret leaves it", {Composed("한"), left, Typed("한"), Composed(""), Press(SDLK_MINUS, SDL_SCANCODE_MINUS), Typed("-")}, "-한"},
        {"and the same letter follows", {Composed("n"), left, Press(SDLK_n, SDL_SCANCODE_N), Typed("n")}, "nn"},
        {"a Russian shortcut", {Typed("a"), Press(0x444, SDL_SCANCODE_A, KMOD_LCTRL), Typed("ф"), Typed("b")}, "b"},
        {"Shift selects", {Typed("a"), Press(SDLK_LEFT, SDL_SCANCODE_LEFT, KMOD_LSHIFT), Typed("b")}, "b"},
        {"a Polish letter on a remote desktop", {Typed("a"), Press(SDLK_a, SDL_SCANCODE_A, KMOD_LCTRL | KMOD_LALT), Typed("ą")}, "aą"},
    };
    for (const Case& each : cases) {
        field.SetText("");
        field.Focus();
        for (const SDL_Event& event : each.events) {
            // What came before a key is handled first, while the key and the texts that follow it
            // arrive together.
            if (event.type == SDL_KEYDOWN) Hear();       // a finger takes longer than a frame
            typed.push_back(event);
        }
        Hear();
        EXPECT_EQ(field.Text(), each.expected) << each.what;
    }
}

// Else the window could grow under the finger, and the button that it presses would not hear the tap.
TEST_F(InputTest, TheScreenKeyboardStaysUntilTheFingerIsLifted) {
    FromXml(R"(<canvas name="Root"><input name="Field" size="300 56"/></canvas>)");
    At("Root/Field").Get<InputField>()->Focus();
    EXPECT_TRUE(SDL_IsTextInputActive());
    using enum Input::Action;
    // The press and the move leave text input on, and lifting the finger ends it.
    for (auto [action, stays] : {std::pair(Down, true), {Move, true}, {Up, false}}) {
        Input::Instance().Add({action, 1, {2, 2}, {}});
        Frames();
        EXPECT_EQ(SDL_IsTextInputActive() == SDL_TRUE, stays);
    }
}

}  // namespace
