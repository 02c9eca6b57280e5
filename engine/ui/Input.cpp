#include "engine/ui/Input.h"

#include "engine/draw/Renderer.h"
#include "engine/ui/Pointer.h"

#include <SDL.h>

bool Input::KeyWentDown(Key key) const { return std::ranges::count(keysNow, key, &KeyPress::key) > 0; }

void Input::SetTyping(bool on) {
    // Without the screen keyboard the window may grow, and what the player is just pressing would move away from the finger.
    hidesKeyboard = !on && held && unfinished.empty();
    if (!unfinished.empty()) left = std::exchange(unfinished, {});
    behind.clear();
    if (hidesKeyboard || !Screen::Instance().HasWindow()) return;
    if (on) SDL_StartTextInput();
    else SDL_StopTextInput();
}

void Input::SetTypingPlace(Vec2 top, Vec2 bottom) {
    Screen& screen = Screen::Instance();
    if (!screen.HasWindow()) return;
    int width = 0, height = 0;
    SDL_GetWindowSize(Renderer::Get().window, &width, &height);
    Vec2 corner = screen.FromWindow({0, 0}), all = screen.FromWindow({1, 1}) - corner;
    float point = static_cast<float>(height) / all.y;   // the window counts in points, which may be several pixels
    top = (top - corner) * point;
    bottom = (bottom - corner) * point;
    SDL_Rect caret{static_cast<int>(top.x), static_cast<int>(top.y), 1, static_cast<int>(bottom.y - top.y)};
    SDL_SetTextInputRect(&caret);
}

// With Alt, a letter can be meant, as "ą" on a remote desktop.
static bool IsShortcut(const SDL_Keysym& key) { return (key.mod & KMOD_CTRL) && !(key.mod & (KMOD_ALT | KMOD_MODE)); }

static std::optional<Key> KeyOf(const SDL_Keysym& key) {
    const bool control = IsShortcut(key);
    SDL_Keycode code = key.sym;
    // A layout without Latin letters, as the Russian one, has the shortcuts where an English one has their letters.
    constexpr SDL_Keycode firstGreek = 0x370;
    if (control && code >= firstGreek && key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z)
        code = SDLK_a + (key.scancode - SDL_SCANCODE_A);
    switch (code) {
    case SDLK_ESCAPE: case SDLK_AC_BACK: return Key::Escape;
    case SDLK_RETURN: case SDLK_KP_ENTER: return Key::Submit;
    case SDLK_BACKSPACE: return Key::Backspace;
    case SDLK_DELETE: return Key::Delete;
    case SDLK_LEFT: return Key::Left;
    case SDLK_RIGHT: return Key::Right;
    case SDLK_UP: return Key::Up;
    case SDLK_DOWN: return Key::Down;
    case SDLK_HOME: return Key::Home;
    case SDLK_END: return Key::End;
    case SDLK_v: return control ? std::optional(Key::Paste) : std::nullopt;
    case SDLK_c: return control ? std::optional(Key::Copy) : std::nullopt;
    case SDLK_x: return control ? std::optional(Key::Cut) : std::nullopt;
    case SDLK_a: return control ? std::optional(Key::SelectAll) : std::nullopt;
    default: return {};
    }
}

static SDL_Event NextEvent() {
    SDL_Event next{};
    SDL_PeepEvents(&next, 1, SDL_PEEKEVENT, SDL_FIRSTEVENT, SDL_LASTEVENT);
    return next;
}

static bool IsTextNext() {
    uint32_t type = NextEvent().type;
    return type == SDL_TEXTINPUT || type == SDL_TEXTEDITING || type == SDL_TEXTEDITING_EXT;
}

void Input::OnKeyDown(const SDL_Keysym& pressed, bool repeated) {
    const bool shortcut = IsShortcut(pressed);
    // Held down, the back key goes only one step back, and doesn't close everything that is open.
    if (auto key = KeyOf(pressed); key && (*key != Key::Escape || !repeated)) AddKey({*key, (pressed.mod & KMOD_SHIFT) != 0, shortcut});
    left.clear();
    // What the key itself has typed comes next. But any key can also finish what is being composed, which then comes next.
    SDL_Event next = NextEvent();
    if (next.type != SDL_TEXTINPUT || next.text.text == unfinished || (!shortcut && unfinished.empty())) return;
    SDL_PollEvent(&next);
    // Without Latin letters, a shortcut also types its letter. A blank after a Korean word comes before the finished word.
    if (!shortcut) behind += next.text.text;
}

bool Input::TapWaits() {
    SDL_PumpEvents();
    return SDL_HasEvents(SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP) || SDL_HasEvents(SDL_FINGERDOWN, SDL_FINGERUP);
}

void Input::Poll(const std::function<void(const SDL_Event&)>& others) {
    Screen& screen = Screen::Instance();
    if (!screen.HasWindow()) return;
    SDL_Window* window = Renderer::Get().window;
    auto pixels = [&](int x, int y) {   // the window counts in points, which may be several pixels
        int width = 1, height = 1;
        SDL_GetWindowSize(window, &width, &height);
        return screen.FromWindow({static_cast<float>(x) / std::max(width, 1), static_cast<float>(y) / std::max(height, 1)});
    };
    auto compose = [this](const char* text) {
        unfinished = text;
        if (!unfinished.empty()) left.clear();
        AddText(unfinished, true);
    };
    SDL_Event event;
    // Step delivers a frame's text before its keys. So text that was typed after a key waits for the next frame. It doesn't wait if earlier
    // keys are still here: then the game is paused, and must hear when it is shown again.
    const bool waits = keys.empty();
    while (!(waits && !keys.empty() && IsTextNext()) && SDL_PollEvent(&event)) {
        switch (event.type) {
        case SDL_MOUSEMOTION:
            if (event.motion.which != SDL_TOUCH_MOUSEID) Add({Action::Move, 0, pixels(event.motion.x, event.motion.y), {}});
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT)
                Add({event.type == SDL_MOUSEBUTTONDOWN ? Action::Down : Action::Up, 0, pixels(event.button.x, event.button.y), {}});
            break;
        case SDL_MOUSEWHEEL:
            Add({Action::Wheel, 0, pixels(event.wheel.mouseX, event.wheel.mouseY), {event.wheel.preciseX, event.wheel.preciseY}});
            break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: {
            Vec2 at = screen.FromWindow({event.tfinger.x, event.tfinger.y});
            Action action = event.type == SDL_FINGERDOWN ? Action::Down : event.type == SDL_FINGERUP ? Action::Up : Action::Move;
            Add({action, 1 + static_cast<int>(event.tfinger.fingerId & 0xffff), at, {}});
            break;
        }
        case SDL_KEYDOWN: OnKeyDown(event.key.keysym, event.key.repeat != 0); break;
        case SDL_TEXTINPUT:
            unfinished.clear();
            if (std::exchange(left, {}) != event.text.text) AddText(event.text.text + std::exchange(behind, {}));
            break;
        case SDL_TEXTEDITING: compose(event.edit.text); break;
        case SDL_TEXTEDITING_EXT:   // a longer one
            compose(event.editExt.text);
            SDL_free(event.editExt.text);
            break;
        default: others(event);
        }
    }
}

void Input::Step() {
    std::vector<Event> now = std::exchange(events, {});
    wentDown = released = wheelTurned = false;
    std::erase_if(touches, [](const Touch& touch) { return touch.phase == Phase::Ended; });
    for (Touch& touch : touches) {
        touch.phase = Phase::Still;
        touch.movement = {};
    }
    for (size_t i = 0; i < now.size(); ++i) {
        const Event& event = now[i];
        auto touch = std::find_if(touches.begin(), touches.end(), [&](const Touch& each) { return each.finger == event.finger; });
        // A finger goes down or up only once a frame, or code that checks its phase would miss quick taps. Later events wait.
        if (touch != touches.end() && touch->phase == (event.action == Action::Up ? Phase::Began : Phase::Ended)) {
            events.assign(now.begin() + static_cast<ptrdiff_t>(i), now.end());
            now.resize(i);
            break;
        }
        bool first = touches.empty() || touch == touches.begin();
        wheelTurned |= event.action == Action::Wheel;
        if (event.action == Action::Down && touch == touches.end()) {
            touches.insert(touches.begin(), {event.finger, event.position, {}, Phase::Began});
            first = wentDown = held = true;
        } else if (touch != touches.end()) {
            touch->movement += event.position - touch->position;
            touch->position = event.position;
            if (touch->phase == Phase::Still) touch->phase = Phase::Moved;
            if (event.action == Action::Up) {
                touch->phase = Phase::Ended;
                if (first) {
                    released = true;
                    held = false;
                }
            }
        }
        if (first) position = event.position;
    }
    keysNow = std::exchange(keys, {});
    std::vector<Text> typed = std::exchange(texts, {});

    Pointers::Instance().Step(now);
    if (hidesKeyboard && !held) SetTyping(false);
    if (Covered) return;
    for (const Text& each : typed) (each.composed ? Composed : Typed)(each.text);
    for (KeyPress press : std::vector<KeyPress>(keysNow)) {
        bool writes = !Pressed.Empty();              // the back key then only ends the writing
        Pressed(press);
        if (press.key == Key::Escape && !writes) Back();
    }
}
