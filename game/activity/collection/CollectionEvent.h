// A season in which the player collects photos. Guests of ordinary levels wear its hat and leave tokens, tokens buy photos, a certain
// number of photos brings a gift, and the photos stay in an album for good. Seasons of all kinds work like this. Their tables say what
// they sell and give, who comes and what they are called; their folder has the pictures: content/README.md, "An event".
//
// The kinds differ in the names of their tables and save records:
//
//     class ThanksgivingActivityModel : public CollectionModel<ThanksgivingActivityModel> {
//
// CollectionInLevels.cpp has what it shows in levels, CollectionNotice.cpp its notices, prizes and visits, CollectionButton.cpp the lobby's
// button and its tutorial, CollectionMainUIController.cpp Visit and Play; CollectionEvent.cpp has the rest.
#pragma once

#include "game/activity/framework/ActivityModelInterface.h"
#include "game/config/activity/ActivityConfigManager.h"
#include "game/economy/RewardUtils.h"
#include "game/save/Saved.h"

class GalleryActivityModel;
class RewardCellView;
struct GalleryActivityCardConfig;
struct WorldGuideData;
enum class GuideStepEnum;
enum class ItemChangeReason;
enum class OpsEventAction;
enum class OpsEventType;

struct CollectionKind {
    CurrencyType Token{};                            // selects the columns of the tables
    OpsEventType EventType{};                        // for analytics, and to tell the kinds apart
    Item TokenItem{};                                // for analytics; Item::Null: tokens aren't reported
    const char* TokenSubType = "";                   // of TokenItem
    ItemChangeReason Redeemed{};                     // for analytics: why tokens were spent
    bool ReportsPhotos = false;                      // photos are reported to analytics
    bool AlbumLeadsHome = false;                     // the album opened from a photo leads back to the lobby, not to the season's window
    bool ReportsLostTokens = false;                  // when a level is left, analytics gets the number of lost tokens, not "fail" or "quit"
    int64_t MultiplierUnit = 24 * 60 * 60;           // in s: the tables' unit for the time until tokens count double
    // Text keys: the season runs; photos owned, of how many; tokens missing for a photo; tokens lost with a level
    const char *Invitation = "UI_collection_notice", *Count = "UI_collection_count", *Lack = "UI_collection_lack",
               *Stake = "UI_collection_stake";
};

// The player's progress in one season, wherever the save keeps it.
struct CollectionRecord {
    Saved<int>& Tokens;
    SavedMap<int, bool>* ClaimedStage;               // null if the season has no gifts for photos
    Saved<bool>& ClaimedFinalReward;
    Saved<bool>& OpenedWindow;                       // the player has been in the season's window; for some kinds, has seen its button
    size_t Seasons;                                  // number of seasons of this kind that the player has taken part in
};

class CollectionEvent : public ActivityEntity, public ActivityModelInterface {
public:
    static CollectionEvent* ForAlbum(const GalleryActivityModel& album);   // the season that sells its photos now; null if none does
    // Both end early for players who have everything that the season offers.
    bool IsActivityOpened() const override;
    bool IsActivityInReward() const override;
    bool AllStagesClaimed() const { return GetStorage().ClaimedFinalReward; }
    std::string TokenSprite(bool small = true) const;
    std::string WindowPath(const char* window) const { return resPath() + "/" + window; }   // WindowPath("CollectionMainUI")

    // -- Tokens
    int Tokens() const { return GetStorage().Tokens; }
    void ChangeTokens(int by, const ItemChangeReasonArgs& reason);
    int GetMultiplier() const;                       // tokens from levels count this many times now

    // -- Photos. A season that sells something else overrides what the player owns of it, and how it looks.
    virtual const GalleryActivityModel* GetGalleryActivityModel() const;   // their album; null when there is none
    virtual std::string Title() const;               // key of the album's title
    virtual bool IsMine(int cardId) const;
    virtual int MyCardsCount() const;
    virtual std::string PictureOf(int cardId) const;   // empty when the game has none
    virtual std::string NameOf(int cardId) const;      // key of its name; likewise
    std::vector<const ActivityCardConfig*> Cards() const;   // by ShowOrder, without those below 0
    const ActivityCardConfig* GetCard(int cardId) const;   // null if it isn't part of this season
    const ActivityCardConfig* GetCardCanBuy() const;   // the first one that the player has the tokens for; null if there is none
    virtual bool IsForSale(const ActivityCardConfig& card) const;
    int MissingTokens(const ActivityCardConfig& card) const { return std::max(card.RedeemPrice - Tokens(), 0); }
    int GetDiamond(int tokens) const;                // price of so many tokens in gems
    // `withDiamonds`: gems pay for missing tokens. Returns false, and changes nothing, if the photo can't be bought.
    bool Buy(int cardId, bool withDiamonds = false);

    // -- Gifts for a certain number of photos. They are granted together with the photo that earns them, and shown later.
    const std::vector<ActivityStage>& Stages() const { return tables.Stages; }
    bool IsStageClaimed(int stageId) const;
    bool HasSeenGift(int stageId) const;             // it was granted, and the player has seen what was in it
    struct Gift {
        int stageId = 0;
        RewardList rewards;
        int photo = -1;                              // the new photo in it; -1 if none
        bool last = false;                           // no more gifts after this one
    };
    bool HasGifts() const { return !gifts.empty() || GetClaimableStage(); }   // that the player hasn't seen yet
    std::optional<Gift> TakeGift();                  // the next one of these
    virtual void AfterLastGift(int /*photo*/) {}     // the player has seen it; `photo`: the one in it, or -1
    virtual bool HasPrize() const { return false; }  // there is something to claim, besides photos

    void Report(OpsEventAction action, bool isAuto = false, const std::string& data1 = {}, const std::string& data2 = {}) const;

    const std::string& Music() const;                // of its main window; empty for none
    virtual const char* TokenSound() const { return "sfx_get_sugar"; }          // when a guest leaves some
    virtual const char* PhotoSound() const { return nullptr; }   // when a photo gets its colours; null: none
    virtual bool HasButton() const { return IsShown(); }   // in the lobby
    virtual bool HasReminder() const { return GetCardCanBuy() || HasPrize(); }   // a mark at that button
    virtual std::string TimeAtButton() const { return GetStateLastTimeString(); }
    virtual void OnButtonShown() {}
    virtual void Visit(const std::string& source);   // opens its window; `source`: from where, for analytics
    virtual bool CanVisitFromAlbum() const { return false; }   // its album has a button to the season while it runs
    const CollectionKind& Kind() const { return kind; }
    virtual void OpenNotice(bool isAuto);
    void Announce(bool isAuto, const char* words);   // opens its notice with this text (a key)
    const char* InvitationWords() const;
    virtual bool CanPlay() const { return IsActivityOpened(); }   // there is a level that brings tokens
    virtual void Play();                             // leads to that level; after another level it only closes the season's windows
    // Additions to the season's window. ShowExtras runs at each refresh; ShowLesson explains what isn't a photo, false if there is nothing.
    virtual void ShowExtras(Node& /*window*/) {}
    virtual bool ShowPresentOf(const ActivityCardConfig& /*card*/, RewardCellView& /*cell*/) { return false; }   // beside a photo
    virtual bool IsDone(const ActivityCardConfig& card) const { return IsMine(card.CardID); }   // the photo has nothing more to give
    virtual bool ShowLesson(Node& /*window*/) { return false; }
    virtual std::string LeavingNote() const { return {}; }   // added to the warning before a level is left
    // The tutorial of the first visit; similar seasons share its step. Its texts 0 to 2 are for the button, the tokens and the first photo.
    virtual GuideStepEnum LessonStep() const;
    virtual int LessonId(int number) const { return 30000 + number; }
    virtual WorldGuideData BuyLesson() const;        // the tutorial at the first photo's price; none by default
    virtual bool WantsVisit() const;                 // whether the lobby points at its button
    virtual bool CheckNotice();                      // announces the season once, and again on its last day
    // The same with another `notice`, remembered as `about`. That tokens now count double is announced in any case.
    bool ShowNoticeIfDue(const std::string& about, const std::function<void()>& notice);
    virtual bool CheckPrize();                       // shows gifts that weren't seen in its window, what a kind still owes, or its end
    void CheckPrizeInLobby();                        // the same as soon as no window covers the lobby
    bool HasVisited() const { return GetStorage().OpenedWindow; }
    void NoteVisit() const;                          // remembers the visit: such players are told when the season is over
    bool ShowEndNotice() const;                      // tells them, once; false if there is nothing to tell
    void ForgetVisit() const;                        // so that they aren't told of its end

    // -- In levels
    ActivityGameUIInterface* MakeCounter(LevelCollection& level, Node& parent) override;
    Node* MakeBadge(LevelCollection& level, Node& parent) override;
    bool WarnBeforeLeaving(LevelCollection& level, const std::function<void()>& goBack, const std::function<void()>& leave, bool failed) override;
    std::string AtStake(const LevelCollection& level, bool failed) const override;
    void Prepare2PlayLevel(LevelCollection& level, bool isActivityOpened) override;
    void SaveResult(LevelCollection& level) override;
    const ActivityConfigManagerInterface& Config() const override { return tables; }
    std::vector<std::string> AvatarNames() const override;
    std::string AvatarSkin() const override;

protected:
    explicit CollectionEvent(const CollectionKind& kind);
    ~CollectionEvent() override;

    // `isNew` is set if the season's record had to be created.
    virtual CollectionRecord FindRecord(bool& isNew) const = 0;
    CollectionRecord GetStorage() const;

    bool TakeConfig(const std::string& json) override;
    virtual size_t PhaseRow() const { return 0; }    // index in the activity table, which the phases of a season share
    virtual bool GameHasCard(int cardId) const;      // this version of the game has the photo
    void LeaveOutUnknownCards();
    int64_t StartDelay() const override;
    bool CheckCondition() const override;
    virtual bool IsFinished() const { return AllStagesClaimed(); }   // the player has everything, however long the season runs
    virtual void OnAllClaimed() {}                   // the last gift was granted
    void OnNewSeason() override;
    void AddCard(int cardId, const std::string& stage = {});   // the stage that gives it; empty: it was bought
    virtual void SaveCard(int cardId);
    void ClaimGifts();                               // all that are due; a photo in one may earn the next
    void Give(Gift gift, const std::string& reason);   // grants it, and queues it to be shown

    struct Tables : ActivityConfigManager {
        ::CurrencyType CurrencyType() const override { return token; }
        ::CurrencyType token{};
    };
    Tables tables;
    const CollectionKind kind;

private:
    const ActivityStage* GetClaimableStage() const;  // the first one; null when there is none
    void ClaimStage(const ActivityStage& stage);

    std::vector<Gift> gifts;                         // granted, but not shown yet
};

template <class T>
class CollectionModel : public Manager<T>, public CollectionEvent {
protected:
    explicit CollectionModel(const CollectionKind& kind) : CollectionEvent(kind) {}
    void Step() override { UpdateState(); }
};
