// What other areas tell the lobby (EventDispatcher). Nothing happens while it isn't open.
#pragma once

enum class GuideStepEnum;

struct RefreshLobbyEvent {};                     // something has changed that its buttons show
struct PlayNextLevelEvent {};                    // as if the player had tapped its start button
struct BackFromGuideEvent {                      // a guide that began there has led the player back
    GuideStepEnum Step;
};
