// Pictures that players share: a template, filled in and rendered off-screen.
#pragma once

#include <functional>
#include <string>

class Node;

namespace UISnapShotModel {

// Returns the picture as a JPEG and also saves it to `imageFile` if the disk has room. Empty if there is no such template.
// The template's root is a <node> of the picture's size; `fill` sets what it shows:
//
//     std::string card = UISnapShotModel::SnapShot("UI/Share/Card", file, [&](Node& root) { ... });
std::string SnapShot(const std::string& templatePath, const std::string& imageFile, const std::function<void(Node&)>& fill = {});

}  // namespace UISnapShotModel
