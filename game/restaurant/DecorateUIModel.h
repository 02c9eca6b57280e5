// The furniture of the dining hall: what stands there, what the player owns, and what he only tries while he furnishes it.
// What shows a piece are all nodes below "GameOut" that its row names; of each category one piece is shown.
#pragma once

#include "engine/core/Manager.h"

class DecorateUIController;
struct FurnitureCategoryConfig;
struct FurnitureConfig;
struct MapConfigSet;
struct StorageFurnitureData;

class DecorateUIModel : public Manager<DecorateUIModel> {
public:
    void InitDecorate(int mapId, const std::string& mapRoot);   // puts it up
    void Clear();                                               // the restaurant is left
    void ShowDevices(bool showEffect, const std::vector<int>& furnitureIds);   // what upgrades have brought

    // -- The editor
    bool OpenDecorate(int mapId);                               // false when it does not open: keep the lobby
    void CloseDecorate();                                       // its window has gone
    void MoveTo(std::function<void()> done = {});               // the view goes to where all can be furnished
    void ResetDecorateCategory();                               // no list is open
    bool ShowGuild() const;                                     // the player should be shown how it is done

    // -- The pieces
    const std::shared_ptr<const MapConfigSet>& Tables() const { return tables; }
    bool IsBuyFurniture(int id) const;
    bool UnlockItem(const FurnitureConfig& piece) const;
    bool IsAddPrestige(const FurnitureConfig& piece) const;     // it will speak for the house
    int InUse(const std::string& categoryName) const;           // what was chosen; -1 when nothing was
    int GetAdvertisingCount(int id) const;                      // videos watched for it
    static bool IsFree(const FurnitureConfig& piece);
    void Take(const FurnitureConfig& piece);                    // what is free
    // Pays in the one way in which it is offered, when it isn't the player's already; then `done` comes, once. False: it is not his yet.
    // `declined` comes in its place when he exchanges no gems for the banknotes that he lacks, or can see no video now.
    void Buy(const FurnitureConfig& piece, std::function<void(bool)> done, std::function<void()> declined);
    void Use(const FurnitureConfig& piece);                     // what is his stays there
    void Preview(const FurnitureConfig& piece);                 // shows it; nothing is saved
    void ResetSceneDisplay();                                   // what was only tried goes
    void OpenPage(int pageId);                                  // as if he had tapped the button of this category

private:
    struct DecorateCategory {
        const FurnitureCategoryConfig* row;
        Ref<Node> anchor;                                       // with the button that opens its list, and the list's place
    };

    StorageFurnitureData& Room() const;
    static void Own(int mapId, const FurnitureConfig& piece);   // it is the player's, and speaks for the house
    void Watch(const FurnitureConfig& piece, std::function<void(bool)> done, const std::function<void()>& declined);
    void Show(const FurnitureConfig& piece, bool effect);
    void TakeDefaults();
    void ShowDecorateCategory(bool show, const DecorateCategory* except = nullptr);
    void OnToggle(const DecorateCategory& category);
    void SetLive(bool live);

    // The guide leads from the floor's button to a new floor.
    const FurnitureConfig* Gift() const;                        // which costs nothing; null: there is none here
    void StartGuide();
    Routine PointAtPiece();
    void PointAtApply();
    void PointAtLobby();

    int mMapId = -1;
    std::shared_ptr<const MapConfigSet> tables;
    std::string mMapRootName;
    Ref<Node> mDecorateRoot, mMapRoot;
    std::unordered_map<std::string, std::vector<Ref<Node>>> mNodesMap;   // all below the root, by name
    std::vector<DecorateCategory> mDecorateCategories;
    Ref<DecorateUIController> mUIController;
};
