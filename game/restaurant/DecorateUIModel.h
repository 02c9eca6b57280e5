// The furniture of the dining hall: what stands there, what the player owns, and what they only preview while furnishing it. A piece is
// shown by all nodes below "GameOut" with the name that its row gives; of each category one piece is shown.
#pragma once

#include "engine/core/Manager.h"

class DecorateUIController;
class Toggle;
struct FurnitureCategoryConfig;
struct FurnitureConfig;
struct MapConfigSet;
struct StorageFurnitureData;

class DecorateUIModel : public Manager<DecorateUIModel> {
public:
    void InitDecorate(int mapId, const std::string& mapRoot);   // shows the furniture of this restaurant
    void Clear();                                               // called when the player leaves the restaurant
    void ShowDevices(bool showEffect, const std::vector<int>& furnitureIds);   // the pieces that upgrades have brought

    // -- The editor
    bool OpenDecorate(int mapId);                               // returns false if it does not open: the lobby must stay
    void CloseDecorate();                                       // called when the editor's window has closed
    void MoveTo(std::function<void()> done = {});               // scrolls to where everything can be furnished
    void ResetDecorateCategory();                               // shows the buttons of all categories again; the open list stays
    bool ShowGuild() const;                                     // whether the guide to the editor is due

    // -- The pieces
    const std::shared_ptr<const MapConfigSet>& Tables() const { return tables; }
    bool IsBuyFurniture(int id) const;
    bool UnlockItem(const FurnitureConfig& piece) const;
    bool IsAddPrestige(const FurnitureConfig& piece) const;     // owning it will add to the restaurant's reputation
    int InUse(const std::string& categoryName) const;           // the piece that was chosen; -1 if none was
    int GetAdvertisingCount(int id) const;                      // videos watched for it
    static bool IsFree(const FurnitureConfig& piece);
    void Take(const FurnitureConfig& piece);                    // for a free piece
    // Pays the price of the piece, unless the player owns it, and then calls `done` once: with false if it is not the player's yet. Calls
    // `declined` instead if the player lacks banknotes and exchanges no gems for them, or if there is no video now.
    void Buy(const FurnitureConfig& piece, std::function<void(bool)> done, std::function<void()> declined);
    void Use(const FurnitureConfig& piece);                     // keeps a piece that the player owns in the hall
    void Preview(const FurnitureConfig& piece);                 // shows it; nothing is saved
    void ResetSceneDisplay();                                   // ends the preview
    void OpenPage(int pageId);                                  // as if the player had tapped the button of this category

private:
    struct DecorateCategory {
        const FurnitureCategoryConfig* row;
        Ref<Node> anchor;                                       // contains the button that opens its list, and the list's place
        Ref<Toggle> button;
    };

    StorageFurnitureData& SavedFurniture() const;
    static void AddOwned(int mapId, const FurnitureConfig& piece);   // the player now owns it, and it counts for the reputation
    void Watch(const FurnitureConfig& piece, std::function<void(bool)> done, const std::function<void()>& declined);
    void Show(const FurnitureConfig& piece, bool effect);
    void TakeDefaults();
    void ShowDecorateCategory(bool show, const DecorateCategory* except = nullptr);
    void OnToggle(const DecorateCategory& category);
    void ShowPeople(bool show);

    // The guide leads from the floor's button to a new floor.
    const FurnitureConfig* Gift() const;                        // the free piece for it; null if there is none here
    void StartGuide();
    Routine PointAtPiece();
    void PointAtApply();
    void PointAtLobby();

    int shownMapId = -1;
    std::shared_ptr<const MapConfigSet> tables;
    std::string mapRootName;
    Ref<Node> decorateRoot, mapRootNode;
    std::unordered_map<std::string, std::vector<Ref<Node>>> nodesMap;   // all below the root, by name
    std::vector<DecorateCategory> decorateCategories;
    Ref<DecorateUIController> uiController;
};
