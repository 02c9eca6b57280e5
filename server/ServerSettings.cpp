#include "server/ServerSettings.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"

COLUMNS(SocialAccount, id, name, email, token, friends)

const SocialAccount* ServerSettings::FindAccount(std::string SocialAccount::*key, std::string_view value) const {
    for (const SocialAccount& account : accounts)
        if (!value.empty() && account.*key == value) return &account;
    return nullptr;
}

std::vector<SocialAccount> ReadAccounts(const std::string& path) {
    std::vector<SocialAccount> accounts;
    if (path.empty()) return accounts;
    auto document = JsonDocument::Parse(Files::Read(path).value_or(""));
    ReadContext context;
    if (!document || !ColumnValue<std::vector<SocialAccount>>::Read(accounts, document->Root(), context))
        Log::Error("{} is not a list of accounts: {}", path, context.problem);
    return accounts;
}
