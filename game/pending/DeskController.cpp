#include "game/level/voziver/DeskController.h"

#include "engine/ui/Template.h"
#include "game/demo/DemoKitchen.h"
#include "game/level/customers/OrderFrameController.h"
#include "game/level/voziver/TableComponent.h"

// Seats with their tables and bubbles stand already; the demo kitchen stands for everything else.
void DeskController::Init(LevelCollection& level) {
    Node* guests = Owner().Find("NPC");
    if (!guests) return DemoKitchen::Open();
    for (int i = 1; Node* seat = guests->Find(fmt::format("Seat{}", i)); ++i) {
        SeatsMap.push_back({seat, false});
        seat->Make("Avatar").SetLocal(seat->Local() * -1.0f);
        auto& bubble = Templates::Instance().Make("UI/Common/OrderFrame", &seat->Make("Order"))->Add<OrderFrameController>();
        bubble.PreloadOrderFood(level);
        bubble.Hide();
        TableComponents.push_back(&Owner().Make(fmt::format("Table{}", i)).Add<TableComponent>());
    }
    Entrances = {guests->Find("Entrance1"), guests->Find("Entrance2")};
}

void DeskController::Tick(float) {}

void DeskController::RoleTick(float) {}

void DeskController::Pause() {}

void DeskController::Resume() {}

void DeskController::ResetByGame() {
    for (auto& [seat, taken] : SeatsMap) taken = false;
}

void DeskController::OnRevive() {}

void DeskController::CollectAllGold() {}

void DeskController::TearDown() {}

void DeskController::ResetBurntCookComponentByBoost() {}

void DeskController::SwitchToSuperCookHalfway() {}

void DeskController::SwitchToInstantCookHalfway() {}

Node* DeskController::GetEmptySeat() {
    for (auto& [seat, taken] : SeatsMap)
        if (!std::exchange(taken, true)) return seat;
    return nullptr;
}

int DeskController::GetEmptySeatCount() const {
    return static_cast<int>(std::ranges::count(SeatsMap, false, &std::pair<Node*, bool>::second));
}

void DeskController::ResetSeatByName(const std::string& name) {
    for (auto& [seat, taken] : SeatsMap)
        if (seat->Name() == name) taken = false;
}

void DeskController::TopSeats() {
    for (auto& [seat, taken] : SeatsMap) seat->SetIndex(seat->Parent()->ChildCount());
}

bool DeskController::ProvideFoodToCustomer(int, BaseComponent&, const std::string&) { return false; }

bool DeskController::AddChildFoodToPlate(int, std::function<void()>) { return false; }

bool DeskController::IfHasFoodFlying() const { return false; }

bool DeskController::HaveArea(int) const { return false; }

BaseComponent* DeskController::GetAreaById(int) const { return nullptr; }

Vec2 DeskController::GetAreaWorldPosById(int) const { return {}; }
