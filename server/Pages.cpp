#include "server/Pages.h"

#include "engine/data/Files.h"
#include "engine/draw/Pixels.h"
#include "server/Invitations.h"

#include <charconv>

static constexpr const char* html = "text/html; charset=utf-8";
static constexpr const char* style =
    "<meta name=\"viewport\" content=\"width=device-width\"><style>"
    "body{max-width:32em;margin:2em auto;padding:0 1em;font:1.1em/1.5 sans-serif;color:#5b3a29;background:#fff5e3}h1{color:#e4574f}"
    "img{max-width:100%}button{padding:.6em 1.4em;border:0;border-radius:1em;font:inherit;font-weight:bold;color:#fff;background:#3d8f22}"
    "</style>";

struct Words {
    const char *en, *de;
};

static constexpr std::pair<std::string_view, Words> pages[]{
    {"/privacy",
     {"<h1>Your data</h1><p>This game talks to a server on your own computer. Your progress, your player number, your name, your letters "
      "and messages, your e-mail address if you give one, the pictures you share and the reports on how you play are kept there, in your "
      "data folder, and go nowhere else.</p><p>To delete all of it, close the game and delete what is listed here:</p>",
      "<h1>Deine Daten</h1><p>Dieses Spiel spricht mit einem Server auf deinem eigenen Computer. Dein Spielstand, deine Spielernummer, dein "
      "Name, deine Briefe und Nachrichten, deine E-Mail-Adresse, wenn du eine angibst, die Bilder, die du teilst, und die Berichte darüber, "
      "wie du spielst, liegen dort in deinem Datenordner und verlassen ihn nicht.</p><p>Um alles zu löschen, beende das Spiel und lösche, "
      "was hier steht:</p>"}},
    {"/update",
     {"<h1>The newest version</h1><p>Get the newest version of the game's folder and start ./play again, and nothing new will pass you "
      "by.</p>",
      "<h1>Die neueste Version</h1><p>Hol dir den Ordner des Spiels in der neuesten Version und starte wieder ./play, dann verpasst du "
      "nichts Neues.</p>"}},
    {"/page",
     {"<h1>The game's page</h1><p>A real game would have its page for friends and news here. This one is on your own computer, and nobody "
      "is counting visitors.</p>",
      "<h1>Die Seite zum Spiel</h1><p>Ein richtiges Spiel hätte hier eine Seite für Freunde und Neuigkeiten. Diese hier liegt auf deinem "
      "eigenen Computer, und niemand zählt die Besucher.</p>"}},
    {"/mimbelow",
     {"<h1>Mimbelow</h1><p>There is no such game, only the picture of its lighthouse. It was too pretty to show nobody.</p>",
      "<h1>Mimbelow</h1><p>Dieses Spiel gibt es nicht, nur das Bild von seinem Leuchtturm. Es war zu schön, um es niemandem zu zeigen.</p>"}},
    {"/rate",
     {"<h1>Five stars?</h1><p>There is no shop behind this game, so nobody is collecting stars. Tell a friend instead: that counts for "
      "more.</p>",
      "<h1>Fünf Sterne?</h1><p>Hinter diesem Spiel steht kein Shop, also sammelt auch niemand Sterne. Erzähl lieber Freunden davon: Das "
      "zählt mehr.</p>"}},
};

// What the pages behind shared successes begin with.
static constexpr std::pair<std::string_view, Words> successes[]{
    {"/landing_page/achivements", {"A new trophy!", "Ein neuer Pokal!"}},
    {"/landing_page/share", {"A new restaurant has opened. Your table is ready!", "Ein neues Restaurant hat eröffnet. Dein Tisch ist gedeckt!"}},
};
static constexpr Words letMeIn{"I'm hungry. Let me in!", "Ich hab Hunger. Lass mich rein!"};
static constexpr Words accepted{
    "You've followed an invitation. The game lives on one computer, so you play the friend, who has just started to cook and will be "
    "through the first levels tomorrow.",
    "Du bist einer Einladung gefolgt. Das Spiel gibt es nur auf diesem einen Computer, also spielst du den Freund gleich mit: Er hat "
    "gerade mit dem Kochen angefangen und ist morgen durch die ersten Level."};
static constexpr Words allHere{"Everybody this invitation was for is here already.", "Alle, für die diese Einladung war, sind schon da."};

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

// "de" if German comes before English in a list like "fr,de-AT;q=0.9,en;q=0.8", where the reader's favourite language comes first.
static std::string FindLocale(const PageValues& values) {
    std::string languages = Value(values, "locale");
    return languages.find("de") < languages.find("en") ? "de" : "en";
}

static std::string In(const std::string& locale, const Words& words) { return locale == "de" ? words.de : words.en; }

static WebPage HtmlPage(const std::string& locale, const std::string& body) {
    return {fmt::format("<!doctype html><html lang=\"{}\"><title>Orlenta</title>{}{}", locale, style, body), html};
}

// The page behind a shared link. Only a tap on its button accepts an invitation, since any website can load this address.
static std::string Landing(const std::string& path, const PageValues& values, bool tapped, Visit& visit) {
    std::string picture = Value(values, "imgUrl"), locale = FindLocale(values), page = "<h1>Orlenta</h1>";
    if (picture.starts_with(visit.settings.address + "/shares/")) page += fmt::format("<p><img src=\"{}\" alt=\"\"></p>", Escaped(picture));
    for (auto [name, words] : successes)
        if (path == name) page += fmt::format("<p>{}</p>", In(locale, words));
    for (const char* name : {"title", "msg", "name"})
        if (std::string text = Value(values, name); !text.empty()) page += fmt::format("<p>{}</p>", Escaped(text));
    if (path != "/landing_page/invite") return page;
    std::string code = Value(values, "invite_code");
    uint64_t inviter = 0;
    std::from_chars(code.data(), code.data() + code.size(), inviter);
    if (!tapped)
        return page + fmt::format("<form method=\"post\" action=\"{}?invite_code={}&amp;locale={}\"><button>{}</button></form>", path,
                                  inviter, locale, In(locale, letMeIn));
    return page + fmt::format("<p>{}</p>", In(locale, AddMadeUpFriend(visit, inviter) ? accepted : allHere));
}

static std::optional<std::string> ReadFrom(const std::string& folder, const std::string& name) {
    return folder.empty() || !IsSafeRelativePath(name) ? std::nullopt : Files::Read(folder + "/" + name);
}

// The game accepts no SVG from a server, so drawings are sent as PNG.
static std::optional<WebPage> PngPage(const std::optional<std::string>& drawing) {
    std::optional<Pixels> picture = drawing ? Pixels::Decode(*drawing) : std::nullopt;
    return picture ? std::optional(WebPage{picture->Png(), "image/png"}) : std::nullopt;
}

static std::string Folders(const Visit& visit) { return fmt::format("<pre>{}</pre>", Escaped(visit.settings.folders)); }

std::optional<WebPage> FindPage(const std::string& path, const PageValues& values, bool tapped, Visit& visit) {
    std::string locale = FindLocale(values);
    for (auto [name, words] : pages)
        if (path == name) return HtmlPage(locale, In(locale, words) + (path == "/privacy" ? Folders(visit) : ""));
    if (path.starts_with("/landing_page/")) return HtmlPage(locale, Landing(path, values, tapped, visit));
    if (path.starts_with("/pictures/") && path.ends_with(".png"))
        return PngPage(ReadFrom(visit.settings.seasons, path.substr(1, path.size() - 5) + ".svg"));
    std::optional<std::string> shared = path.starts_with("/shares/") ? ReadFrom(visit.settings.shares, path.substr(8)) : std::nullopt;
    return shared ? std::optional(WebPage{std::move(*shared), "image/jpeg"}) : std::nullopt;
}
