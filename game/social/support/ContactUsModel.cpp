#include "game/social/support/ContactUsModel.h"

#include "engine/core/Device.h"
#include "engine/core/Log.h"
#include "game/core/TimeUtils.h"
#include "game/net/APIManager.h"
#include "game/save/DeviceHelper.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/ui/widgets/RedPointCenter.h"
#include "proto/user_complain.pb.h"

using namespace Tessaly::Network::API::Protocol;

ContactUsModel::ContactUsModel() = default;
ContactUsModel::~ContactUsModel() = default;

void ContactUsModel::GetMessageList(std::function<void(bool)> done) {
    NeedRefreshMsgList = false;
    APIManager::Instance().Send(
        *this, CListUserComplainMessage(),
        [this, done](const SListUserComplainMessage& reply) {
            MessageList = std::make_shared<Messages>(reply);
            NeedCheckContactUs = false;
            done(true);
        },
        [done](ErrorCode code, const std::string& text, const SListUserComplainMessage*) {
            Log::Warning("ContactUs get messageList failed errno = {} errmsg = {}", ToString(code), text);
            done(false);
        });
}

static const char* NetworkName() {
    static constexpr const char* names[] = {"Unknown", "NoNetwork", "Cellular", "Wifi"};
    return names[static_cast<size_t>(DeviceHelper::GetNetworkStatus())];
}

void ContactUsModel::SenMyMessage(const std::string& email, const std::string& text, std::function<void(bool)> done) {
    const StorageCommon& player = StorageManager::Instance().GetStorage<StorageCommon>();
    CSendUserComplainMessage request;
    UserComplainMessage& message = *request.mutable_message();
    message.set_player_id(player.PlayerId);
    message.set_message(text);
    message.set_created_at(static_cast<uint64_t>(CommonUtils::GetTimeStamp()));
    message.set_email(email);
    message.set_revenue_usd_cents(player.RevenueUSDCents);
    message.set_last_level(static_cast<uint32_t>(PlayerSave().LastLevel.Get()));
    message.set_device_type(Device::Instance().model);
    message.set_device_model(Device::Instance().model);
    message.set_device_memory(std::to_string(Device::Instance().totalMemory));
    message.set_network_type(NetworkName());
    message.set_res_version(player.ResVersion);
    message.set_native_version(std::to_string(Device::Instance().versionCode));
    message.set_platform(static_cast<Platform>(DeviceHelper::GetPlatform()));
    APIManager::Instance().Send(
        *this, request,
        [this, done, message](const SSendUserComplainMessage&) {
            auto all = std::make_shared<Messages>(MessageList ? *MessageList : Messages());
            *all->add_messages() = message;
            MessageList = std::move(all);
            Draft.clear();
            NeedCheckContactUs = true;
            done(true);
        },
        [done](ErrorCode code, const std::string& error, const SSendUserComplainMessage*) {
            Log::Warning("ContactUs send message failed errno = {} errmsg = {}", ToString(code), error);
            done(false);
        });
}

void ContactUsModel::Clear() {
    MessageList.reset();
    Draft.clear();
    NeedCheckContactUs = NeedRefreshMsgList = false;
    RedPointCenter::Instance().Set("setting.contact_us", 0);
}

std::string ContactUsModel::GetSubscribeEmailAddress() const {
    const StorageCommon& player = StorageManager::Instance().GetStorage<StorageCommon>();
    return player.Email.Get().empty() ? player.FacebookEmail.Get() : player.Email.Get();
}
