#include "game/spare/NodeUtils.h"

void TransformExtension::Reset(Ref<Node> node) {
    if (!node) return;
    node->SetLocal({});
    node->SetRotation(0);
    node->SetScale(1);
}

void TransformExtension::ChangeParent(Ref<Node> node, Node* parent, bool reset) {
    if (!node) return;
    node->SetParent(parent, true);
    if (reset) Reset(node);
}

void TransformExtension::ChangeParent(Ref<Node> node, Node* parent, Vec2 local) {
    ChangeParent(node, parent, false);
    if (node) node->SetLocal(local);
}

Node* SceneNodeInstantiate::Instantiate(Ref<Node> source) { return source ? &source->Copy() : nullptr; }

Node* SceneNodeInstantiate::Instantiate(Ref<Node> source, Vec2 local, float rotation) {
    Node* copy = Instantiate(source);
    if (!copy) return nullptr;
    copy->SetLocal(local);
    copy->SetRotation(rotation);
    return copy;
}

void Utils::AmendBuildingRotation(Node& node) {
    float quarters = std::ceil(node.Rotation() / 90 - 0.5f);
    node.SetRotation(quarters * 90);
}
