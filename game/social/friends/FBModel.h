// The player's friends in the social network who also play: they send each other energy and ask for it. Also decides when to ask the
// player to sign in there, and to follow the game's page.
#pragma once

#include "engine/core/Manager.h"
#include "engine/core/OrderedMap.h"
#include "game/net/FacebookManager.h"

#include <set>

enum class ErrorCode : int;

class FBModel : public Manager<FBModel> {
public:
    struct FacebookGift {
        std::string from;                                    // the friend
        bool asked = false;                                  // true: the friend asks for energy; false: has sent some
    };

    FBModel();
    ~FBModel() override;

    static bool IsAvailable();                               // whether there is a social network to sign in to
    void RequestFacebookFriendsList();                       // friends, then presents; at most once in ten seconds
    bool HasFriends() const { return !fbFriends.Empty(); }
    const FacebookFriendInfoModel* FindFriend(const std::string& id) const { return fbFriends.Find(id); }
    const std::vector<std::string>& FBFriendsSendingTo() const { return sendingTo; }   // friends to whom the player can still send today
    const std::vector<std::string>& FBFriendsAskingFor() const { return askingFor; }   // friends whom the player can still ask today
    bool HasLists() const { return loaded; }                 // the server has sent both
    bool IsLoadingLists() const;                             // they haven't come yet, but still may
    const OrderedMap<std::string, FacebookGift>& FBGifts() const { return fbGifts; }   // presents and requests that wait for the player
    bool HasGifts() const { return !fbGifts.Empty(); }
    bool CheckIsNoReadHaveFriendGifts();                     // whether some are unread; also sets the lobby's red dot
    void ClearFriendListAndGiftList();

    void SendGifts(const std::vector<std::string>& friends);
    void AskGifts(const std::vector<std::string>& friends);
    void ClaimGift(const std::string& id, Vec2 from);        // one energy, which flies from `from`; limited per day
    void ReplyGift(const std::string& id);
    bool IsAnswering(const std::string& id) const { return answering.contains(id); }   // one of these two waits for the server

    // -- Prompts
    bool ShouldShowFBBindingIcon() const;                    // the player could sign in, and hasn't
    bool IsShouldPopFBLoginFirst();
    void PopFBLoginFirst();
    bool ShouldPopUpFBLikeUs();
    // Whether the player has just won a level and hasn't been to the map since. Several steps ask this, so it must not change anything.
    static bool HasJustWon();

    bool IsFirstBindPop = false;                             // the player is asked to sign in for the first time

private:
    void TakeFriends(const FacebookManager::Friends& friends);
    void RequestGifts();
    bool MayClaim();
    void Claimed(const std::string& id, Vec2 from);
    void Refused(const std::string& id, ErrorCode code, const std::string& text);   // the present still waits
    void Drop(const std::string& id);                        // removes a present that has been dealt with

    OrderedMap<std::string, FacebookFriendInfoModel> fbFriends;
    std::vector<std::string> sendingTo, askingFor;
    bool loaded = false, lastRequestFailed = false;
    OrderedMap<std::string, FacebookGift> fbGifts;
    std::set<std::string> answering;                         // ids of presents being claimed or answered
    double nextRequest = 0;
};

struct SentToFriendGiftEvent {};                             // there may be fewer friends to send to or ask
struct RefreshFriendMailEvent {};                            // presents have come or gone, or an answer to one has failed
struct RefreshFacebookFriendsEvent {};                       // both lists are new, or have failed to load
