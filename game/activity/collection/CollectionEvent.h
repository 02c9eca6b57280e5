// A season that leaves something behind. Guests of ordinary levels wear its hat and leave tokens, tokens buy photos, so many photos
// bring gifts, and the photos stay in an album for good. All seasons are this event in other clothes. What it sells and brings, who
// comes and what it is called say its tables, which pictures it has its folder: content/README.md, "An event".
//
// Its kinds differ in what their tables and records are called:
//
//     class ThanksgivingActivityModel : public CollectionModel<ThanksgivingActivityModel> {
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
    CurrencyType Token{};                            // which columns of the tables are meant
    OpsEventType EventType{};                        // as analytics knows it, and here
    Item TokenItem{};                                // Item::Null: it is not told of tokens
    const char* TokenSubType = "";                   // of that item
    ItemChangeReason Redeemed{};                     // why they go
    bool TellsPhotos = false;                        // it is told of photos
    bool AlbumLeadsHome = false;                     // from the album of a photo he comes back to the lobby, not to its street
    bool TellsLostTokens = false;                    // who leaves a level: how many he loses, in place of how he went
    int64_t MultiplierUnit = 24 * 60 * 60;           // seconds: what the tables count until tokens count double
    // Its words: that it runs, how much of all the player has, how many tokens are missing, and how many go with a level
    const char *Invitation = "UI_collection_notice", *Count = "UI_collection_count", *Lack = "UI_collection_lack",
               *Stake = "UI_collection_stake";
};

// What a player has reached in one season, wherever his save keeps it.
struct CollectionRecord {
    Saved<int>& Tokens;
    SavedMap<int, bool>* ClaimedStage;               // null: it has no gifts for photos
    Saved<bool>& ClaimedFinalReward;
    Saved<bool>& OpenedWindow;                       // he has been in its street
    size_t Seasons;                                  // that he has taken part in
};

class CollectionEvent : public ActivityEntity, public ActivityModelInterface {
public:
    static CollectionEvent* Of(const GalleryActivityModel& album);   // the season that brings its photos now; null when none does
    // Both end early for who has all that it brings.
    bool IsActivityOpened() const override;
    bool IsActivityInReward() const override;
    bool AllStagesClaimed() const { return GetStorage().ClaimedFinalReward; }
    std::string TokenSprite(bool small = true) const;
    std::string WindowPath(const char* window) const { return resPath() + "/" + window; }   // WindowPath("CollectionMainUI")

    // -- Tokens
    int Tokens() const { return GetStorage().Tokens; }
    void ChangeTokens(int by, const ItemChangeReasonArgs& reason);
    int GetMultiplier() const;                       // a level's tokens count so often now

    // -- Photos. A season may sell something else: it says what the player owns of it, and how it looks.
    virtual const GalleryActivityModel* GetGalleryActivityModel() const;   // their album; null when there is none
    virtual std::string Title() const;               // the album's, as a key
    virtual bool IsMine(int cardId) const;
    virtual int MyCardsCount() const;
    virtual std::string PictureOf(int cardId) const;   // empty when the game has none
    virtual std::string NameOf(int cardId) const;      // its text's key; likewise
    std::vector<const ActivityCardConfig*> Cards() const;   // in the story's order
    const ActivityCardConfig* GetCard(int cardId) const;   // null when it is none of this season
    const ActivityCardConfig* GetCardCanBuy() const;   // the first one that he has the tokens for; null when there is none
    virtual bool IsForSale(const ActivityCardConfig& card) const;
    int MissingTokens(const ActivityCardConfig& card) const { return std::max(card.RedeemPrice - Tokens(), 0); }
    int GetDiamond(int tokens) const;                // what so many cost in gems
    // With gems in place of the missing tokens, if the player wants. False when it cannot be had for that; then nothing happens.
    bool Buy(int cardId, bool withDiamonds = false);

    // -- Gifts for so many photos, which the player has with the photo that earns them
    const std::vector<ActivityStage>& Stages() const { return tables.Stages; }
    bool IsStageClaimed(int stageId) const;
    bool HasSeenGift(int stageId) const;             // he has it, and knows what was in it
    struct Gift {
        int stageId = 0;
        RewardList rewards;
        int photo = -1;                              // there may be one in it
        bool last = false;                           // of all
    };
    bool HasGifts() const { return !gifts.empty() || GetClaimableStage(); }   // that he has not seen
    std::optional<Gift> TakeGift();                  // the next one of these
    virtual void AfterLastGift(int /*photo*/) {}     // he has seen what was in it; -1: no photo
    virtual bool HasPrize() const { return false; }  // something is there to be fetched, besides photos

    void Report(OpsEventAction action, bool isAuto = false, const std::string& data1 = {}, const std::string& data2 = {}) const;

    const std::string& Music() const;                // of its main window; empty for none
    virtual const char* TokenSound() const { return "sfx_get_sugar"; }          // when a guest leaves some
    virtual const char* PhotoSound() const { return nullptr; }   // when one gets its colours; null: it does so quietly
    virtual bool HasButton() const { return IsShown(); }   // in the lobby
    virtual bool HasReminder() const { return GetCardCanBuy() || HasPrize(); }   // at that button
    virtual std::string TimeAtButton() const { return GetStateLastTimeString(); }
    virtual void ButtonSeen() {}
    virtual void Visit(const std::string& source);   // its street, from elsewhere
    virtual bool IsVisitedFromAlbum() const { return false; }   // true: its album shows the way there while it runs
    const CollectionKind& Kind() const { return kind; }
    virtual void OpenNotice(bool isAuto);
    void Announce(bool isAuto, const char* words);   // in its own clothes
    const char* InvitationWords() const;
    virtual bool CanPlay() const { return IsActivityOpened(); }   // there is a level that brings tokens
    virtual void Play();                             // the way there, from any of its windows
    // What its street has besides, at each change there; and what is explained in it when it is no photo: false when there is nothing.
    virtual void ShowMore(Node& /*street*/) {}
    virtual bool ShowPresentOf(const ActivityCardConfig& /*card*/, RewardCellView& /*cell*/) { return false; }   // beside a photo
    virtual bool IsDone(const ActivityCardConfig& card) const { return IsMine(card.CardID); }   // a photo: no more is to be had of it
    virtual bool ShowLesson(Node& /*street*/) { return false; }
    virtual std::string LeavingNote() const { return {}; }   // said besides to who leaves a level
    // The first visit: one lesson for all who are alike, and what is said to the button, the tokens and the first photo: 0 to 2.
    virtual GuideStepEnum LessonStep() const;
    virtual int Lesson(int number) const { return 30000 + number; }
    virtual WorldGuideData BuyLesson() const;        // at the first photo's price: its step and what is said; none by default
    virtual bool WantsVisit() const;                 // the lobby points at its button
    virtual bool CheckNotice();                      // tells that it runs: once, and again on its last day
    // The same with a notice of one's own, `about` something else. That tokens begin to count double is told in any case.
    bool TellNews(const std::string& about, const std::function<void()>& notice);
    virtual bool CheckPrize();                       // gifts that he has not seen in its street; a kind may still owe him something
    void CheckPrizeInLobby();                        // the same as soon as no window lies over it
    bool HasVisited() const { return GetStorage().OpenedWindow; }
    void NoteVisit() const;                          // who has been in its street hears when it is over:
    bool TellEnd() const;                            // once; false when there is nothing to tell
    void ForgetVisit() const;                        // he need not hear it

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

    // `isNew` when the season's record had to be made.
    virtual CollectionRecord FindRecord(bool& isNew) const = 0;
    CollectionRecord GetStorage() const;

    bool TakeConfig(const std::string& json) override;
    virtual size_t OwnRow() const { return 0; }      // of the activity table, which the phases of a season share
    virtual bool Knows(int cardId) const;            // the game has it
    void LeaveOutUnknownCards();
    int64_t StartDelay() const override;
    bool CheckCondition() const override;
    virtual bool IsFinished() const { return AllStagesClaimed(); }   // the player has all, however long it runs
    virtual void OnAllClaimed() {}                   // the last gift is his
    void OnNewSeason() override;
    void AddCard(int cardId, const std::string& stage = {});   // the stage that gives it; empty: it was bought
    virtual void SaveCard(int cardId);
    void ClaimGifts();                               // all that are due; a photo in one may earn the next
    void Give(Gift gift, const std::string& reason);   // it is his, and he will see it

    struct Tables : ActivityConfigManager {
        ::CurrencyType CurrencyType() const override { return token; }
        ::CurrencyType token{};
    };
    Tables tables;
    const CollectionKind kind;

private:
    const ActivityStage* GetClaimableStage() const;  // the first one; null when there is none
    void ClaimStage(const ActivityStage& stage);

    std::vector<Gift> gifts;                         // booked, and not shown yet
};

template <class T>
class CollectionModel : public Manager<T>, public CollectionEvent {
protected:
    explicit CollectionModel(const CollectionKind& kind) : CollectionEvent(kind) {}
    void Step() override { UpdateState(); }
};
