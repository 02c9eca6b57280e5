// News from the server: a picture with a line of text, for the players whom it concerns.
#pragma once

#include "engine/core/Json.h"
#include "engine/core/Manager.h"
#include "engine/draw/Sprite.h"

#include <map>

struct NewEvent {
    enum Type { Customize, NewRestaurant, Event, NewFeature };   // the first has a text of its own

    Type MsgType = Customize;
    std::string MsgText;
    std::map<std::string, std::string> LocaleMsgInfos;   // the same by language
    std::string ImgUrl;
    int64_t CdSeconds = 0;                           // least time between two showings
    std::optional<JsonDocument> PlayerCondition;     // empty: for everybody
};

class NewEventModel : public Manager<NewEventModel> {
public:
    void GetUpdateInfo();                            // asks the server for news, unless it did so recently
    bool GetOpenState() const;                       // there is one for this player, its picture is loaded, and its pause is over
    SpriteRef GetImage() const;                      // null until it is loaded, or if it can't be read
    std::string GetText() const;                     // in the player's language
    void MarkShown();                                // starts the pause of CdSeconds; a restart of the game ends it

private:
    void Choose(std::vector<NewEvent> news);
    static bool Applies(const NewEvent& news);

    std::optional<NewEvent> next;                    // the one to show next
    int64_t lastPopWindowTime = 0;
};
