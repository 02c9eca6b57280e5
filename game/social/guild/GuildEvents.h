// What achievements hear of a guild.
#pragma once

struct GuildHelpOtherEvent {};                               // he has helped a member

struct GuildHelpSelfEvent {
    int Count = 0;                                           // so many more have helped him
};
