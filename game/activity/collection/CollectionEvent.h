// A season in which the player collects photos. Guests of ordinary levels wear its hat and leave tokens, tokens buy photos, a certain
// number of photos brings a gift, and the photos stay in an album for good. Seasons of all kinds work like this. Their tables say what
// they sell and give, who comes and what they are called; their folder has the pictures: content/README.md, "An event".
//
// Only a new kind of season needs code. It describes itself in a CollectionKind, and says where the save keeps it:
//
//     class ThanksgivingActivityModel : public CollectionModel<ThanksgivingActivityModel> {
//     public:
//         ThanksgivingActivityModel() : CollectionModel({.Token = CurrencyType::ThanksgivingLeaf}) {}
//     protected:
//         CollectionRecord FindRecord(bool& isNew) const override;
//     };
//     ACTIVITY(ThanksgivingActivityModel, EActivityType::OPS_EVENT_TYPE_THANKS_GIVING)
//     SEASON(ThanksgivingActivityModel, 2)                                                // CollectionButton.h
//
// What else it may do in its own way comes first in CollectionEvent.
//
// CollectionInLevels.cpp has what a season shows in levels, CollectionNotice.cpp its notices, prizes and visits,
// CollectionMainUIController.cpp Visit and Play; CollectionEvent.cpp has the rest.
#pragma once

#include "game/activity/collection/CollectionGoods.h"
#include "game/config/activity/ActivityConfigManager.h"
#include "game/economy/Arriving.h"
#include "game/economy/RewardUtils.h"
#include "game/level/events/ActivityModelInterface.h"
#include "game/save/Saved.h"

class CollectionExtras;
class GalleryActivityModel;
enum class GuideStepEnum;
enum class ItemChangeReason;
enum class OpsEventAction;
enum class OpsEventType;

// How a kind of season differs from the others, as far as that needs no code.
struct CollectionKind {
    CurrencyType Token{};                            // selects the columns of the tables
    size_t PhaseRow = 0;                             // its row in "activityconfig", which the phases of a season share
    int64_t MultiplierUnit = 24 * 60 * 60;           // in s: the tables' unit for the time until tokens count double
    bool ReplacesAlbum = false;                      // who comes from its album finds no other window behind it
    const char* TokenSound = "sfx_get_sugar";        // when a guest leaves some
    // Text keys. Title: null for that of the album. The others: the season runs; photos owned, of how many; tokens missing for a photo;
    // tokens lost with a level
    const char *Title = nullptr, *Invitation = "UI_collection_notice", *Count = "UI_collection_count", *Lack = "UI_collection_lack",
               *Stake = "UI_collection_stake";

    // The tutorial of the first visit. Lesson has three parts: the lobby's button, the tokens, the first photo; LessonId is the number of
    // the first one's text. If there is a ButtonLesson, that has the first part, and is over once the season's window has been open.
    // BuyLesson is for the price of the first photo, if a season explains that, too.
    GuideStepEnum ButtonLesson{}, Lesson{};
    int LessonId = 0;
    GuideStepEnum BuyLesson{};
    int BuyLessonId = 0;

    // For analytics
    OpsEventType EventType{};                        // also tells the kinds apart
    Item TokenItem{};                                // Item::Null: tokens aren't reported
    const char* TokenSubType = "";                   // of TokenItem
    ItemChangeReason Redeemed{};                     // why tokens were spent
    bool ReportsPhotos = false;
    // When a level is left: the number of lost tokens, not "fail" or "quit"; and the question counts as opened by the player.
    bool ReportsLostTokens = false;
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
protected:
    // ---- What a kind of season may do in its own way. Only FindRecord is always needed.

    // `isNew` is set if the season's record had to be created.
    virtual CollectionRecord FindRecord(bool& isNew) const = 0;
    virtual bool IsFinished() const { return AllStagesClaimed(); }   // the player has everything, however long the season runs
    virtual void OnAllClaimed() {}                   // the last gift was granted

public:
    virtual void AfterLastGift(int /*photo*/) {}     // the player has seen it; `photo`: the one in it, or -1
    virtual bool HasPrize() const { return false; }  // there is something to claim, besides photos
    virtual bool CheckPrize();                       // shows gifts that weren't seen in its window, what a kind still owes, or its end

    virtual const CollectionGoods& Goods() const;    // what it sells and gives: photos, unless a kind has other things
    virtual int MyCardsCount() const;                // how many of these the player has
    virtual const GalleryActivityModel* GetGalleryActivityModel() const;   // the album of its photos; null when there is none

    virtual CollectionExtras* AddExtras(Node& /*window*/) { return nullptr; }   // to its main window: CollectionMainUIController.h
    virtual void Visit(const std::string& source);   // opens that window; `source`: from where, for analytics
    virtual bool CanVisitFromAlbum() const { return false; }   // its album has a button to the season while it runs
    virtual void OpenNotice(bool isAuto);            // that it runs
    virtual bool CanPlay() const { return IsActivityOpened(); }   // there is a level that brings tokens
    virtual void Play();                             // leads to that level; after another level it only closes the season's windows

    // ---- What all seasons have

    static CollectionEvent* ForAlbum(const GalleryActivityModel& album);   // the season that sells its photos now; null if none does
    const CollectionKind& Kind() const { return kind; }
    // Both end early for players who have everything that the season offers.
    bool IsActivityOpened() const override;
    bool IsActivityInReward() const override;
    std::string Title() const;                       // text key
    const std::string& Music() const { return Rules().Music; }   // of its main window; empty for none
    std::string TokenSprite(bool small = true) const;
    std::string WindowPath(const char* window) const { return resPath() + "/" + window; }   // WindowPath("CollectionMainUI")
    void Report(OpsEventAction action, bool isAuto = false, const std::string& data1 = {}, const std::string& data2 = {}) const;

    // -- Tokens
    int Tokens() const { return GetStorage().Tokens; }
    void ChangeTokens(int by, const ItemChangeReasonArgs& reason);
    int GetMultiplier() const;                       // tokens from levels count this many times now
    int ShownMultiplier() const { return IsActivityOpened() ? GetMultiplier() : 1; }   // 1 once no level brings any more

    // -- Photos, or what it sells instead
    std::vector<const ActivityCardConfig*> Cards() const;   // by ShowOrder, without those below 0
    const ActivityCardConfig* GetCard(int cardId) const;   // null if it isn't part of this season
    const ActivityCardConfig* GetCardCanBuy() const;   // the first one that the player has the tokens for; null if there is none
    bool IsMine(int cardId) const { return Goods().IsMine(cardId); }
    bool IsForSale(const ActivityCardConfig& card) const;
    int MissingTokens(const ActivityCardConfig& card) const { return std::max(card.RedeemPrice - Tokens(), 0); }
    int GetDiamond(int tokens) const;                // price of so many tokens in gems
    // `withDiamonds`: gems pay for missing tokens. Returns false, and changes nothing, if the photo can't be bought.
    bool Buy(int cardId, bool withDiamonds = false);

    // -- Gifts for a certain number of photos. They are granted together with the photo that earns them, and shown later.
    const std::vector<ActivityStage>& Stages() const { return tables.Stages; }
    bool IsStageClaimed(int stageId) const;
    bool AllStagesClaimed() const { return GetStorage().ClaimedFinalReward; }
    bool HasSeenGift(int stageId) const;             // it was granted, and the player has seen what was in it
    struct Gift {
        int stageId = 0;
        Arriving rewards;
        int photo = -1;                              // the new photo in it; -1 if none
        bool last = false;                           // no more gifts after this one
        int photosBefore = 0;                        // how many the player had without the one in it
    };
    bool IsInGift(int cardId) const;                 // the player has this photo, but hasn't seen yet the gift that it was in
    bool HasGifts() const { return !gifts.empty() || GetClaimableStage(); }   // that the player hasn't seen yet
    std::optional<Gift> TakeGift();                  // the next one of these
    void ShowGift(const Gift& gift, std::function<void()> next = {}) const;   // and what was in it

    // -- Notices and visits
    // Announces the season once, and again on its last day; also that its tokens now count double. One with phases does so in each.
    bool CheckNotice(const std::string& phase = {});
    void Announce(bool isAuto, const char* words = nullptr);   // `words`: a text key; null: the invitation
    void CheckPrizeInLobby();                        // CheckPrize as soon as no window covers the lobby
    bool HasVisited() const { return GetStorage().OpenedWindow; }
    void MarkAsSeen() const { GetStorage().OpenedWindow = true; }   // for kinds to which this means their button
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
    std::string AvatarSkin() const override { return Rules().Hat; }

protected:
    explicit CollectionEvent(const CollectionKind& kind);
    ~CollectionEvent() override;

    const ActivityConfig& Rules() const;             // its row in the tables; while there is none, all values are 0 or empty
    CollectionRecord GetStorage() const;
    bool TakeConfig(const std::string& json) override;
    int64_t StartDelay() const override;
    bool CheckCondition() const override;
    void OnNewSeason() override;
    void AddCard(int cardId, const std::string& stage = {});   // the stage that gives it; empty: it was bought
    void ClaimGifts();                               // all that are due; a photo in one may earn the next

    struct Tables : ActivityConfigManager {
        ::CurrencyType CurrencyType() const override { return token; }
        ::CurrencyType token{};
    };
    Tables tables;
    const CollectionKind kind;

private:
    void LeaveOutUnknownCards();
    const ActivityStage* GetClaimableStage() const;  // the first one; null when there is none
    void ClaimStage(const ActivityStage& stage);
    void Give(Gift gift, const std::string& reason);   // grants it, and queues it to be shown

    std::vector<Gift> gifts;                         // granted, but not shown yet
};

template <class T>
class CollectionModel : public Manager<T>, public CollectionEvent {
protected:
    explicit CollectionModel(const CollectionKind& kind) : CollectionEvent(kind) {}
    void Step() override { UpdateState(); }
};
