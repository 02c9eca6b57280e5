// The player's friends of the social network who play too: they send one another energy and ask for some. Also when he is asked to
// sign in there, and to follow the game's page.
#pragma once

#include "engine/core/Manager.h"
#include "engine/data/OrderedMap.h"
#include "game/net/FacebookManager.h"

#include <set>

class FBModel : public Manager<FBModel> {
public:
    struct FacebookGift {
        std::string from;                                    // the friend
        bool asked = false;                                  // he wants energy; else he has sent some
    };

    FBModel();
    ~FBModel() override;

    static bool Stands();                                    // there is a network that one could sign in to
    void RequestFacebookFriendsList();                       // friends, then presents; not again within ten seconds
    bool HasFriends() const { return !fbFriends.Empty(); }
    const FacebookFriendInfoModel* FindFriend(const std::string& id) const { return fbFriends.Find(id); }
    const std::vector<std::string>& FBFriendsSendingTo() const { return sendingTo; }   // to whom he may still send today
    const std::vector<std::string>& FBFriendsAskingFor() const { return askingFor; }   // whom he may still ask today
    bool ListsAreHere() const { return listed; }             // the server has said who these are
    bool AwaitsLists() const;                                // it has not yet, and may still
    const OrderedMap<std::string, FacebookGift>& FBGifts() const { return fbGifts; }   // what waits for him
    bool HasGifts() const { return !fbGifts.Empty(); }
    bool CheckIsNoReadHaveFriendGifts();                     // some are unread, which the lobby's red dot shows from now on
    void ClearFriendListAndGiftList();

    void SendGifts(const std::vector<std::string>& friends);
    void AskGifts(const std::vector<std::string>& friends);
    void ClaimGift(const std::string& id, Vec2 from);        // one energy, which flies from there; so many a day
    void ReplyGift(const std::string& id);

    // -- Prompts
    bool ShouldShowFBBindingIcon() const;                    // he could sign in, and has not
    bool IsShouldPopFBLoginFirst();
    void PopFBLoginFirst();
    bool ShouldPopUpFBLikeUs();
    // A level, and no map lies between: asked by each of several steps, so the answer stays for the next one.
    static bool HasJustWon();

    bool IsFirstBindPop = false;                             // he is asked for the first time

private:
    void TakeFriends(const FacebookManager::Friends& friends);
    void RequestGifts();
    bool MayClaim();
    void Claimed(const std::string& id, Vec2 from);
    void Drop(const std::string& id);                        // it has been dealt with

    OrderedMap<std::string, FacebookFriendInfoModel> fbFriends;
    std::vector<std::string> sendingTo, askingFor;
    bool listed = false, silent = false;                     // silent: it was asked last in vain
    OrderedMap<std::string, FacebookGift> fbGifts;
    std::set<std::string> answering;                         // presents whose answer is on its way
    double nextRequest = 0;
};

struct SentToFriendGiftEvent {};                             // the lists of those who can be sent to or asked are shorter
struct RefreshFriendMailEvent {};                            // presents have come or gone
struct RefreshFacebookFriendsEvent {};                       // both lists are new, or have not come
