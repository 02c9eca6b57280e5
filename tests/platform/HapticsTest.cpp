#include "platform/Haptics.h"

#include "tests/Fixture.h"

#include <SDL.h>

struct HapticsTest : Fixture {};

TEST_F(HapticsTest, AGamePadVibratesAsTheTypeSays) {
    HapticsManager::Play(HapticTypes::Heavy);            // not felt: haptics are still off
    std::vector<std::string> felt;
    SDL_VirtualJoystickDesc pad{};
    pad.version = SDL_VIRTUAL_JOYSTICK_DESC_VERSION;
    pad.type = SDL_JOYSTICK_TYPE_GAMECONTROLLER;
    pad.naxes = 2;
    pad.userdata = &felt;
    pad.Rumble = [](void* to, uint16_t low, uint16_t) {
        if (low) static_cast<std::vector<std::string>*>(to)->push_back(std::to_string(low / 257));   // not every SDL reports the pauses
        return 0;
    };
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_JOYSTICK), 0);
    int index = SDL_JoystickAttachVirtualEx(&pad);
    ASSERT_GE(index, 0) << SDL_GetError();
    HapticsManager::Init();
    HapticsManager::Play(HapticTypes::Success);
    Play(1);
    EXPECT_THAT(felt, testing::ElementsAre("40", "255"));
    HapticsManager::Release();
    Haptics::Use(nullptr);
    SDL_JoystickDetachVirtual(index);
    SDL_QuitSubSystem(SDL_INIT_JOYSTICK);
}
