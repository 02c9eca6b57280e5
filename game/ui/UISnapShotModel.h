// Pictures that players share: a template, filled and drawn apart from the screen.
#pragma once

#include <functional>
#include <string>

class Node;

namespace UISnapShotModel {

// The JPEG file, which also stands at `imageFile`, if there is room for it. Empty when there is no such template. Its root is
// a <node> as large as the picture; `fill` puts in what it shows:
//
//     std::string card = UISnapShotModel::SnapShot("UI/Share/Card", file, [&](Node& root) { ... });
std::string SnapShot(const std::string& templatePath, const std::string& imageFile, const std::function<void(Node&)>& fill = {});

}  // namespace UISnapShotModel
