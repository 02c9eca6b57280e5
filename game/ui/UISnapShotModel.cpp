/*
 * Builds a template, lets the caller fill it, renders it at its root's size as a JPEG and destroys
 * it again.
 */
#include "game/ui/UISnapShotModel.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Template.h"

std::string UISnapShotModel::SnapShot(const std::string& templatePath, const std::string& imageFile, const std::function<void(Node&)>& fill) {
    Node* root = Templates::Instance().Make(templatePath);
    if (!root) return {};
    if (fill) fill(*root);
    Vec2 size = root->Size();
    std::string picture = Screen::Instance().Picture(*root, static_cast<int>(size.x), static_cast<int>(size.y)).Jpeg(50);
    root->Destroy();
    // A failed save only skips the log line; the caller gets the picture either way.
    if (Files::Replace(imageFile, picture)) Log::Info("Save UI Shot : {}", imageFile);
    return picture;
}
