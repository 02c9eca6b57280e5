#include "server/Pages.h"

#include "engine/data/Files.h"
#include "engine/draw/Pixels.h"
#include "server/Invitations.h"

#include <charconv>

static constexpr const char* html = "text/html; charset=utf-8";

static constexpr std::pair<std::string_view, const char*> pages[]{
    {"/privacy", "<title>Orlenta</title><h1>Your data</h1><p>This game talks to a server on your own computer. Your progress and your "
                 "player number are kept there, in your data folder, and go nowhere else.</p>"},
    {"/update", "<title>Orlenta</title><h1>A new version</h1><p>Get the newest version of the game's folder and start ./play again.</p>"},
    {"/page", "<title>Orlenta</title><h1>The game's page</h1><p>A real game would have its page for friends and news here. This one is on "
              "your own computer, and nobody is counting visitors.</p>"},
    {"/rate", "<title>Orlenta</title><h1>Five stars?</h1><p>There is no shop behind this game, so nobody is collecting stars. Tell a "
              "friend instead: that counts for more.</p>"},
};

static std::string Escaped(std::string_view text) {
    std::string safe;
    for (char letter : text) {
        if (letter == '<') safe += "&lt;";
        else if (letter == '>') safe += "&gt;";
        else if (letter == '&') safe += "&amp;";
        else if (letter == '"') safe += "&quot;";
        else if (letter == '\'') safe += "&#39;";
        else safe += letter;
    }
    return safe;
}

static std::string Value(const PageValues& values, const std::string& name) {
    auto found = values.find(name);
    return found == values.end() ? "" : found->second;
}

// The page behind a shared link. Only a tap on its button accepts an invitation, since any website can load this address.
static std::string Landing(const std::string& path, const PageValues& values, bool tapped, Visit& visit) {
    std::string picture = Value(values, "imgUrl"), page = "<title>Orlenta</title><h1>Orlenta</h1>";
    if (picture.starts_with(visit.settings.address + "/shares/")) page += fmt::format("<p><img src=\"{}\" alt=\"\"></p>", Escaped(picture));
    for (const char* name : {"title", "msg", "name"})
        if (std::string text = Value(values, name); !text.empty()) page += fmt::format("<p>{}</p>", Escaped(text));
    if (path != "/landing_page/invite") return page;
    std::string code = Value(values, "invite_code");
    uint64_t inviter = 0;
    std::from_chars(code.data(), code.data() + code.size(), inviter);
    if (!tapped)
        return page +
               fmt::format("<form method=\"post\" action=\"{}?invite_code={}\"><button>I'm hungry. Let me in!</button></form>",
                           path, inviter);
    return page + (AddMadeUpFriend(visit, inviter)
                       ? "<p>You've followed an invitation. The game lives on one computer, so you play the friend, who has just started to "
                         "cook and will be through the first levels tomorrow.</p>"
                       : "<p>Everybody this invitation was for is here already.</p>");
}

static std::optional<std::string> ReadFrom(const std::string& folder, const std::string& name) {
    return folder.empty() || !IsSafeRelativePath(name) ? std::nullopt : Files::Read(folder + "/" + name);
}

// The game accepts no SVG from a server, so drawings are sent as PNG.
static std::optional<Page> PngPage(const std::optional<std::string>& drawing) {
    std::optional<Pixels> picture = drawing ? Pixels::Decode(*drawing) : std::nullopt;
    return picture ? std::optional(Page{picture->Png(), "image/png"}) : std::nullopt;
}

std::optional<Page> FindPage(const std::string& path, const PageValues& values, bool tapped, Visit& visit) {
    for (auto [name, page] : pages)
        if (path == name) return Page{page, html};
    if (path.starts_with("/landing_page/")) return Page{Landing(path, values, tapped, visit), html};
    if (path.starts_with("/pictures/") && path.ends_with(".png"))
        return PngPage(ReadFrom(visit.settings.seasons, path.substr(1, path.size() - 5) + ".svg"));
    std::optional<std::string> shared = path.starts_with("/shares/") ? ReadFrom(visit.settings.shares, path.substr(8)) : std::nullopt;
    return shared ? std::optional(Page{std::move(*shared), "image/jpeg"}) : std::nullopt;
}
