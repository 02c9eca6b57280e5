/*
 * Shows the privacy notice in a blocking message box and passes on the player's decision. Show
 * only posts the work to the main loop; the posted function pauses the engine, asks until the
 * choice is something other than Read, resumes the engine and then calls `answer` once.
 */
#include "platform/PrivacyDialog.h"

#include "engine/Engine.h"
#include "engine/core/Device.h"
#include "engine/data/MainLoop.h"

#include <SDL.h>

namespace {

enum Choice { Cancel, Agree, Read };

// Only the agree button gives Agree. SDL reports -1 when the box is closed without a button, and
// that counts as Cancel, just like a box that can't be shown.
Choice Ask(const PrivacyNotice& notice) {
    const SDL_MessageBoxButtonData buttons[] = {{SDL_MESSAGEBOX_BUTTON_ESCAPEKEY_DEFAULT, Cancel, notice.cancelTitle.c_str()},
                                                {0, Read, notice.linkTitle.c_str()},
                                                {SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT, Agree, notice.agreeTitle.c_str()}};
    SDL_MessageBoxData box{};
    box.title = notice.title.c_str();
    box.message = notice.message.c_str();
    box.numbuttons = std::size(buttons);
    box.buttons = buttons;
    int chosen = Cancel;
    return SDL_ShowMessageBox(&box, &chosen) == 0 && chosen >= 0 ? static_cast<Choice>(chosen) : Cancel;
}

struct DesktopPrivacyDialog : PrivacyDialog {
    void Show(const PrivacyNotice& notice, std::function<void(bool)> answer) override {
        // The notice is copied, as the caller's one may no longer exist when this runs.
        MainLoop::Instance().Post([notice, answer = std::move(answer)] {
            Choice choice = Cancel;
            if (EngineOptions::Current().window) {
                Engine::Current().Pause(true);   // the message box blocks everything until it is answered
                while ((choice = Ask(notice)) == Read) Device::Instance().OpenPage(notice.linkUrl);
                Engine::Current().Pause(false);
            }
            answer(choice == Agree);
        });
    }
};

}  // namespace

std::unique_ptr<PrivacyDialog> PrivacyDialog::Desktop() { return std::make_unique<DesktopPrivacyDialog>(); }
