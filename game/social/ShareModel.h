// Shows others what the player has reached: a card with his chef, some words, and a link to a page of the game server. Only ever
// because he has tapped on it.
#pragma once

#include "engine/core/Manager.h"

#include <functional>
#include <string>

class Node;

// A result of the player's own. Its picture goes to the server first, so that whoever follows the link sees it.
struct SharedResult {
    std::string Icon = "UICommon:icon_trophy";
    std::string Words;                       // on the card
    std::string Name;                        // of what it was: "Tournament"
    std::string Title, Text;                 // of the message
    std::string Template = "UI/Share/Card";  // another picture, filled by `Fill`
    std::function<void(Node&)> Fill;
};

class ShareModel : public Manager<ShareModel> {
public:
    void ShareAchievement(const std::string& name);
    void ShareRestaurant(int mapId);
    // A friend. False, and he has read why, when there is nothing to send.
    bool SystemInvite();                                     // by whatever the player chooses
    bool MessengerInvite();                                  // by the messenger, where there is one

    void ShareResult(const SharedResult& result);
    void EndlessScoreShare(int percent, int score, bool newRecord);   // of the tournament: better than so many
    void EndlessRankShare(int rank);

    // With names and values as CombineQuery joins them.
    static std::string CombineUrl(const std::string& page, const std::string& query);
    static std::string CombineQuery(const std::vector<std::pair<std::string, std::string>>& values);

private:
    struct Message {
        std::string title, text, link, pictureUrl, picture;  // the picture is a file
        bool personal = false;                               // for friends whom he chooses, not for everybody
    };
    static void Share(const Message& message);
    static std::string MakeCard(const std::string& name, const std::string& icon, const std::string& words, std::string* bytes = nullptr);
    std::optional<Message> Invitation() const;
};
