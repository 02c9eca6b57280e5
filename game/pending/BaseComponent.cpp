#include "game/level/voziver/BaseComponent.h"

void BaseComponent::StartWork() {}

void BaseComponent::Reset() {}

void BaseComponent::Pause() {}

void BaseComponent::Resume() {}

void BaseComponent::Tick(float) {}

bool BaseComponent::IsIdle() const { return true; }

bool BaseComponent::IsWork() const { return false; }

Node* BaseComponent::GetAnchorNode() const { return nullptr; }

void BaseComponent::RecoverDropFood(int) {}

int BaseComponent::GetOutputFood(int) const { return 0; }

bool BaseComponent::OnBtnClick(bool) { return false; }

bool BaseComponent::OnBtnEvent() { return false; }

bool BaseComponent::OnDoubleClick(bool) { return false; }

bool BaseComponent::Precheck_OnBtnClick() const { return false; }

bool BaseComponent::Precheck_OnBtnEvent() const { return false; }

bool BaseComponent::Precheck_OnDoubleClick() const { return false; }

int BaseComponent::GetClickWeight() const { return 1; }
