#include "platform/SocialAccess.h"

#include "engine/core/Columns.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/MainLoop.h"
#include "engine/data/Preferences.h"
#include "platform/Away.h"
#include "platform/PluginsInfoManager.h"

#include <algorithm>

void SocialAccess::AskGraph(const std::string&, const Form&, GraphAnswer answer) {
    MainLoop::Instance().Post([answer = std::move(answer)] { answer("not supported", ""); });
}

namespace {

struct NoNetwork : SocialAccess {
    bool Supported() const override { return false; }
    bool TokenActive() override { return false; }
    bool DataAccessExpired() override { return true; }
    void Reauthorize(std::function<void()> done) override { MainLoop::Instance().Post(std::move(done)); }
};

struct Account {
    std::string id, name, email, token;
    std::string look;                                    // the friend's character, shown instead of a photograph
    std::vector<std::string> friends;
    ColumnList Columns() const;
};
COLUMNS(Account, id, name, email, token, look, friends)

const std::string accountKey = "socialAccount";   // preference: id of the account that is signed in

class FileNetwork : public SocialAccess {
public:
    explicit FileNetwork(std::vector<Account> accounts) : accounts(std::move(accounts)) {}

    bool TokenActive() override { return SignedInAccount() != nullptr; }
    bool DataAccessExpired() override { return false; }
    void Reauthorize(std::function<void()> done) override { MainLoop::Instance().Post(std::move(done)); }

    void Login(const Permissions& permissions, Answer answer) override {
        const Account* account = SignedInAccount();
        if (!account) return ReauthToken(permissions, std::move(answer));
        MainLoop::Instance().Post([this, account, answer = std::move(answer)] { Accept(*account, answer); });
    }
    void ReauthToken(const Permissions&, Answer answer) override {
        AwaySheet sheet{.Title = "UI_Away_SignIn"};
        std::vector<const Account*> offered;
        for (const Account& account : accounts) {
            if (account.token.empty()) continue;
            offered.push_back(&account);
            sheet.Choices.push_back(account.name.empty() ? account.id : account.name);
        }
        Away::Instance().Leave(sheet, [this, offered, answer = std::move(answer)](const AwayResult& result) {
            if (result.choice >= 0) Accept(*offered[static_cast<size_t>(result.choice)], answer);
            else if (answer) answer(std::nullopt, {kErrorUserCanceled, 0, "user canceled"});
        });
    }
    void Logout(Answer answer) override {
        user.reset();
        Preferences::Instance().Delete(accountKey);
        IUserLogin::Logout(std::move(answer));
    }
    bool CheckLoggedIn() override { return user && SignedInAccount(); }
    std::optional<UserInfo> GetUserInfo() override { return user; }

    void ChangePermission(const Permissions& permissions, Answer answer) override {
        if (!user) return Refuse(std::move(answer));
        AwaySheet sheet{.Title = "Let Orlenta see this in your account?", .Choices = {"Yes"}};
        Away::Instance().Leave(sheet, [this, permissions, answer = std::move(answer)](const AwayResult& result) {
            if (result.choice < 0) return answer(std::nullopt, {kErrorUserCanceled, 0, "user canceled"});
            if (user) user->userPermissions = permissions;
            answer(user, {});
        });
    }
    void RefreshUserInfo(Answer answer) override {
        const Account* account = SignedInAccount();
        if (!user || !account) return Refuse(std::move(answer));
        user->userName = account->name;
        user->email = account->email;
        MainLoop::Instance().Post([now = *user, answer = std::move(answer)] { answer(now, {}); });
    }
    static void Refuse(Answer answer) {
        MainLoop::Instance().Post([answer = std::move(answer)] { answer(std::nullopt, {kErrorNotLogin, 0, "should login first"}); });
    }

    void TrackEvent(const std::string& event, const std::string& adType) override {
        const std::string log = Files::DataFolder() + "/social.log";
        if (Files::Exists(log)) Files::Append(log, JsonWriter().Object().Key("event").Value(event).Key("ad_type").Value(adType).End().Text() + "\n");
    }

    void AskGraph(const std::string& path, const Form& form, GraphAnswer answer) override {
        std::string text = form.empty() && path.starts_with("me/friends") ? Friends() : R"({"success":true})";
        MainLoop::Instance().Post([text, answer = std::move(answer)] { answer("", text); });
    }

private:
    const Account* Find(const std::string& id) const {
        auto found = std::ranges::find(accounts, id, &Account::id);
        return found == accounts.end() ? nullptr : &*found;
    }
    const Account* SignedInAccount() const { return Find(Preferences::Instance().GetText(accountKey)); }

    void Accept(const Account& account, const Answer& answer) {
        Preferences::Instance().SetText(accountKey, account.id);
        user = UserInfo{.userId = account.id, .userToken = account.token};
        if (answer) answer(user, {});
    }

    std::string Friends() const {
        JsonWriter writer;
        writer.Object().Key("data").List();
        if (const Account* me = SignedInAccount())
            for (const std::string& id : me->friends)
                if (const Account* other = Find(id))
                    writer.Object().Key("id").Value(id).Key("name").Value(other->name).Key("look").Value(other->look).End();
        return writer.End().End().Take();
    }

    std::vector<Account> accounts;
    std::optional<UserInfo> user;
};

}  // namespace

std::unique_ptr<SocialAccess> SocialAccess::Desktop() {
    std::string file = Files::DataFolder() + "/social.json";
    if (!Files::Exists(file) || !PluginsInfoManager::Instance().Allows("FaceBook")) return std::make_unique<NoNetwork>();
    auto document = JsonDocument::Parse(Files::Read(file).value_or(""));
    std::vector<Account> accounts;
    ReadContext context;
    if (!document || !ColumnValue<std::vector<Account>>::Read(accounts, document->Root(), context))
        Log::Warning("social.json is not a list of accounts: {}", context.problem);
    return std::make_unique<FileNetwork>(std::move(accounts));
}
