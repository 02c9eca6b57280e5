// News from the server: a picture with a line of text, for the players whom it concerns.
#pragma once

#include "engine/core/Manager.h"
#include "engine/data/Json.h"
#include "engine/draw/Sprite.h"

#include <map>

struct NewEvent {
    enum Type { Customize, NewRestaurant, Event, NewFeature };   // the first has a text of its own

    Type MsgType = Customize;
    std::string MsgText;
    std::map<std::string, std::string> LocaleMsgInfos;   // the same by language
    std::string ImgUrl;
    int64_t CdSeconds = 0;                           // between two showings
    std::optional<JsonDocument> PlayerCondition;     // none: for everybody
};

class NewEventModel : public Manager<NewEventModel> {
public:
    void GetUpdateInfo();                            // asks for them, unless that was done lately
    bool GetOpenState() const;                       // there is one for this player, and its picture is here
    SpriteRef GetImage() const;                      // none while it is not
    std::string GetText() const;                     // in the player's language
    bool IsOfUpdate() const;                         // the newest game has it; else there is nothing more to see
    void Shown();                                    // it rests from now on, until the game ends

private:
    void Choose(std::vector<NewEvent> news);
    static bool Applies(const NewEvent& news);

    std::optional<NewEvent> Data;                    // the one that is shown next
    int64_t LastPopWindowTime = 0;
};
