// Events in a guild that count for achievements.
#pragma once

struct GuildHelpOtherEvent {};                               // the player has helped a member

struct GuildHelpSelfEvent {
    int Count = 0;                                           // how many more members have helped the player
};
