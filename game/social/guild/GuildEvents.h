// What achievements hear of a guild: the totals of help.
#pragma once

struct GuildHelpOtherEvent {
    int Count = 0;
};

struct GuildHelpSelfEvent {
    int Count = 0;
};
