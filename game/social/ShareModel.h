// Shares the player's successes: a card with their chef, some words, and a link to a page of the game server. Only ever after the
// player has tapped a button for it.
#pragma once

#include "engine/core/Manager.h"

#include <functional>
#include <string>

class Node;

// A result of the player. Its picture is uploaded first, so that people who follow the link can see it.
struct SharedResult {
    std::string Icon = "UICommon:icon_trophy";
    std::string Words;                       // on the card
    std::string Name;                        // of the event: "Tournament"
    std::string Title, Text;                 // of the message
    std::string Template = "UI/Share/Card";  // of the picture, if `Fill` is given
    std::function<void(Node&)> Fill;
};

class ShareModel : public Manager<ShareModel> {
public:
    void ShareAchievement(const std::string& name);
    void ShareRestaurant(int mapId);
    // Invite a friend. Return false, after a message to the player, if no server has given the player a number yet.
    bool SystemInvite();                                     // through an app that the player chooses
    bool MessengerInvite();                                  // through the messenger; without one, as above

    void ShareResult(const SharedResult& result);
    void EndlessScoreShare(int percent, int score, bool newRecord);   // of the tournament; `percent`: players with a lower score
    void EndlessRankShare(int rank);

    // `query`: as Utils::CombineQuery returns it.
    static std::string CombineUrl(const std::string& page, const std::string& query);

private:
    struct Message {
        std::string title, text, link, pictureUrl, picture;  // `picture` is a file
        bool personal = false;                               // for friends whom the player chooses, not for everybody
    };
    static void Share(const Message& message);
    static std::string MakeCard(const std::string& name, const std::string& icon, const std::string& words, std::string* bytes = nullptr);
    std::optional<Message> Invitation() const;
};
