#include "game/ui/windows/UIWindow.h"

#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Figure.h"
#include "engine/ui/Controls.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/AllWindows.h"
#include "game/ui/windows/BGComment.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/WindowChef.h"

#include <ranges>

bool UIWindow::Prepare() {
    if (!Bind()) return false;
    if (Node* close = UIWindow::BackKeyButton())
        if (Button* button = close->Get<Button>()) button->OnClick([this] { Close(); });
    PrivateAwake();
    return true;
}

Node* UIWindow::BackKeyButton() const { return Owner().FindBelow("CloseButton"); }

void UIWindow::IgnoreTapsBriefly() const {
    for (Button* each : Owner().GetAllBelow<Button>()) each->IgnoreClicks();
}

Node* UIWindow::Panel() const { return Owner().FindBelow("__Panel"); }

bool UIWindow::Pops() const {
    Node* panel = Panel();
    return panel && !Owner().Get<Animator>() && !panel->Get<Animator>();
}

// Whether the window has a wall that hides the scene, and no animation of its own.
static bool FillsScreen(const Node& window) { return window.Find("Wall") && !window.Get<Animator>(); }

static constexpr float closingSeconds = 0.16f;

// Everything in the window but its shade, which brightens by itself: if it faded, too, the scene would flash up before the shade of a
// window below has taken over. What the window in front has covered until this moment isn't shown again.
static void FadeOut(Node& window, float delay) {
    for (Node* part : window.Children()) {
        if (part->Get<BGComment>()) continue;
        CanvasGroup& group = part->GetOrAdd<CanvasGroup>();
        if (group.Alpha == 0) Tweens::Of(group).Kill();
        Tween::Fade(group, 0, closingSeconds - delay).Delay(delay).RealTime();
    }
}

// The window fades in. If it has an awning, that drops, with all that hangs from it, while the rest rises.
static void Unroll(Node& window) {
    constexpr float seconds = 0.25f;
    const Node* awning = window.Find("Awning");
    for (Node* part : window.Children()) {
        if (!awning || part->Name() == "Wall") continue;
        Tweens::Of(*part).Complete();
        Vec2 rest = part->Anchored();
        part->SetAnchored(rest + Vec2{0, part->Index() < awning->Index() ? -40.0f : 116.0f});
        Tween::MoveAnchored(*part, rest, seconds).RealTime();
    }
    CanvasGroup& all = window.GetOrAdd<CanvasGroup>();
    all.Alpha = 0;
    Tween::Fade(all, 1, seconds).RealTime();
}

// The worker would bring them one after the other, while the window is already seen.
void UIWindow::ReadPictures() const {
    std::vector<Page*> pages;
    for (Image* image : Owner().GetAllBelow<Image>(false))
        if (const SpriteRef& sprite = image->Sprite(); sprite && sprite->page && !sprite->page->Ready()) pages.push_back(sprite->page.get());
    for (Page* page : pages | std::views::reverse) page->Wait();   // the worker begins with the first one
    for (Figure* figure : Owner().GetAllBelow<Figure>(false)) figure->WaitForPictures();
}

void UIWindow::PopIn() {
    if (Pops()) CommonUtils::TweenOpen(*Panel());
    else if (FillsScreen(Owner())) Unroll(Owner());
}

void UIWindow::ShowUI() {
    isOpen = true;
    if (std::exchange(closing, false)) Owner().GetOrAdd<CanvasGroup>().Interactable = true;
    Owner().SetActive(true);
}

void UIWindow::HideUI() {
    isOpen = false;
    Owner().SetActive(false);
}

void UIWindow::Close() {
    if (closing || !isOpen) return;
    closing = true;
    CanvasGroup& all = Owner().GetOrAdd<CanvasGroup>();
    all.Interactable = false;
    auto gone = [this] { CloseWindowWithinUIMgr(); };
    BGComment* shade = Owner().GetBelow<BGComment>();
    if (Pops()) {
        CommonUtils::TweenClose(*Panel(), gone).On(*this);
        FadeOut(Owner(), closingSeconds / 2);        // as the panel comes back from its nod
    } else if (FillsScreen(Owner())) {
        Tween::Fade(all, 0, closingSeconds).RealTime().OnComplete(gone).On(*this);
    } else if (shade && !Owner().Get<Animator>()) {
        FadeOut(Owner(), 0);
        Tween::After(closingSeconds, gone).RealTime().On(*this);
    } else {
        return gone();
    }
    if (shade) shade->Leave();
    if (WindowChef* chef = Owner().GetBelow<WindowChef>(false)) chef->StepBack();
}

void UIWindow::CloseWindowWithinUIMgr(bool destroy) { UIManager::Instance().Close(*this, destroy); }

static std::unordered_map<std::string, WindowRegistry::Make>& Registered() {
    static auto* all = new std::unordered_map<std::string, WindowRegistry::Make>;
    return *all;
}

WindowRegistry::Entry::Entry(std::initializer_list<const char*> paths, Make make) {
    for (const char* path : paths) {
        if (Registered().emplace(path, make).second) continue;
        fmt::print(stderr, "Two controllers are registered for {}\n", path);
        std::abort();
    }
}

std::vector<std::string> AllWindows() {
    std::vector<std::string> paths;
    for (auto& [path, make] : Registered()) paths.push_back(path);
    std::ranges::sort(paths);
    return paths;
}

WindowRegistry::Make WindowRegistry::Find(const std::string& path) {
    auto found = Registered().find(path);
    if (found != Registered().end()) return found->second;
    for (auto& [pattern, make] : Registered()) {
        size_t star = pattern.find('*');
        if (star != pattern.npos && path.size() >= pattern.size() && path.starts_with(pattern.substr(0, star)) &&
            path.ends_with(pattern.substr(star + 1)))
            return make;
    }
    return nullptr;
}
