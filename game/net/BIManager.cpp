/*
 * Packs serialized events, each with a description of player and device, into numbered batches
 * that live in memory and in the preferences. SendEvent fills the last batch of the queue. Step
 * counts the time and, as its timers run out, checks the session, stores what has changed and
 * starts Upload for the first batch. Upload seals that batch, so that later events open a new one;
 * the reply then either drops it or counts a failure, which sets the next pause. Load rebuilds the
 * queue from the preferences when the manager is created.
 */
#include "game/net/BIManager.h"

#include "engine/core/Clock.h"
#include "engine/core/Columns.h"
#include "engine/core/Device.h"
#include "engine/core/Log.h"
#include "engine/data/Preferences.h"
#include "engine/data/Utf8.h"
#include "game/core/SecretUtils.h"
#include "game/core/TextUtils.h"
#include "game/net/APIManager.h"
#include "game/net/AccountManager.h"
#include "game/net/ChangeableConfig.h"
#include "game/net/PrivacyModel.h"
#include "game/net/ProfileSync.h"
#include "game/save/DeviceHelper.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "platform/LogServices.h"
#include "proto/bi.pb.h"

using namespace Tessaly::Network::API::Protocol;
using google::protobuf::FieldDescriptor;

// Never changed after it was first sent: if the reply is lost and it is sent again, the server recognises it.
struct BIManager::Batch {
    int number;                                             // stored in the preference "local_bi" + number
    CSendEvents events;
    // `changed` means that the preferences do not hold this state yet; Store clears it. `sealed`
    // is set when sending begins, and from then on SendEvent leaves the batch alone.
    bool changed = false, sealed = false;
};

namespace {

constexpr int BATCH_SIZE = 128;                             // events
// With 128 events in each, at most 32 × 128 = 4096 events wait.
constexpr size_t mostBatches = 32;
constexpr float LOCAL_BACKUP_INTERVAL = 2, EVENT_SENT_INTERVAL = 8, SESSION_CHECK_INTERVAL = 30;   // seconds
constexpr uint64_t SESSION_INTERVAL = 30 * 60 * 1000, MAX_SESSION_LENGTH = 6 * 60 * 60 * 1000;     // milliseconds
constexpr int SEND_MAX_RETRY = 5;
constexpr uint64_t ERROR_EVENT_SLIDE_WINDOW_SIZE = 10'000;  // milliseconds
constexpr int ERROR_EVENT_MAX_COUNT_IN_WINDOW = 10;
const std::string LOCAL_BI_LOG_KEY = "local_bi", SESSION_STATE_KEY = "session_state";              // preferences

std::string KeyOf(int number) { return LOCAL_BI_LOG_KEY + std::to_string(number); }

// A session ends when the player was away for half an hour, or after six hours.
struct SessionState {
    uint64_t sessionStartTime = 0, lastTickTime = 0;
    ColumnList Columns() const;
};
COLUMNS(SessionState, sessionStartTime, lastTickTime)

// A single invalid character, for instance in a name that was cut, would make the whole batch unreadable.
void MendTexts(google::protobuf::Message& message) {
    const google::protobuf::Reflection& reflection = *message.GetReflection();
    std::vector<const FieldDescriptor*> fields;
    // Lists only the fields that are set, so the walk below does not create empty submessages.
    reflection.ListFields(message, &fields);
    for (const FieldDescriptor* field : fields) {
        int count = field->is_repeated() ? reflection.FieldSize(message, field) : 1;
        for (int i = 0; i < count; ++i) {
            // The texts are told apart by type and not by cpp_type, because the latter is the same
            // for bytes fields, whose content need not be UTF-8 and must stay as it is.
            if (field->cpp_type() == FieldDescriptor::CPPTYPE_MESSAGE) {
                MendTexts(field->is_repeated() ? *reflection.MutableRepeatedMessage(&message, field, i)
                                               : *reflection.MutableMessage(&message, field));
            } else if (field->type() == FieldDescriptor::TYPE_STRING) {
                if (field->is_repeated())
                    reflection.SetRepeatedString(&message, field, i, RepairedUtf8(reflection.GetRepeatedString(message, field, i)));
                else reflection.SetString(&message, field, RepairedUtf8(reflection.GetString(message, field)));
            }
        }
    }
}

// What does not change during a run is only looked up once.
const BiEvent::Common& DeviceFacts() {
    static PerRun<BiEvent::Common> device{[] {
        BiEvent::Common facts;
        facts.set_platform(static_cast<Platform>(DeviceHelper::GetPlatform()));
        facts.set_environment("prod");
        facts.set_client_version(std::to_string(Device::Instance().versionCode));
        facts.set_client_version_name(Device::Instance().version);
        facts.set_device_os_name(Device::Instance().system);
        facts.set_device_os_version(Device::Instance().system);
        facts.set_device_screen_resolution(DeviceHelper::GetResolution());
        facts.set_device_language(DeviceHelper::GetLanguage());
        facts.set_device_memory(std::to_string(Device::Instance().totalMemory));
        facts.set_device_model(Device::Instance().model);
        facts.set_device_type(Device::Instance().model);
        facts.set_ip(DeviceHelper::GetLocalIp());
        return facts;
    }};
    return *device;
}

// Fills in the player, the device and the time.
void Describe(BiEvent::Common& common) {
    static constexpr const char* networks[] = {"Unknown", "NoNetwork", "Cellular", "Wifi"};
    const StorageCommon& player = StorageManager::Instance().GetStorage<StorageCommon>();
    const AccountManager& account = AccountManager::Instance();
    // Replaces the whole message, so it has to come before the other setters; whatever was set
    // earlier would be lost.
    common = DeviceFacts();
    common.set_player_id(player.PlayerId);
    // An account with both links counts as a Facebook player.
    common.set_player_type(account.HasBindFacebook() ? PLAYER_TYPE_FACEBOOK : account.HasBindEmail() ? PLAYER_TYPE_EMAIL : PLAYER_TYPE_GUEST);
    common.set_player_name(player.Name);
    common.set_player_email(player.Email);
    common.set_facebook_id(player.FacebookId);
    common.set_facebook_email(player.FacebookEmail);
    common.set_facebook_name(player.FacebookName);
    common.set_revenue_usd_cents(player.RevenueUSDCents);
    common.set_resource_version(player.ResVersion);
    common.set_installed_at(player.InstalledAt);
    common.set_created_at(
        static_cast<uint64_t>(ServerClock::Instance().HasServerTime() ? ServerClock::Instance().Now() : Clock::Instance().UtcNow()));
    common.set_adjust_id(player.AdjustId);
    common.set_adid(player.Adid);
    common.set_idfa(player.Idfa);
    common.set_device_id(player.DeviceId->empty() ? DeviceHelper::GetInstallationId() : player.DeviceId.Get());   // a report must not change the save
    common.set_device_country(player.Country);
    common.set_device_timezone(player.TimeZone->empty() ? DeviceHelper::GetTimezone() : player.TimeZone.Get());
    common.set_network_type(networks[static_cast<size_t>(DeviceHelper::GetNetworkStatus())]);
    common.set_local_version(StorageManager::Instance().LocalVersion);
    common.set_remote_version_ack(ProfileSync::Instance().RemoteVersionACK());
    common.set_remote_version_local(ProfileSync::Instance().RemoteVersionSYN());
    common.set_has_login(account.HasLogin());
    common.set_has_network(APIManager::Instance().HasNetwork());
    common.set_abtests(ChangeableConfig::Instance().GetGroups());
    // Comes last, so that it covers the names and other texts set above.
    MendTexts(common);
}

}  // namespace

BIManager::BIManager() = default;
BIManager::~BIManager() = default;

void BIManager::Created() { Load(); }

// ---- What is reported

void BIManager::SendEvent(const google::protobuf::Message& event) {
    if (batches.empty() || batches.back()->sealed || batches.back()->events.bi_events_size() == BATCH_SIZE) {
        if (batches.size() == mostBatches) {
            Log::Info("local bi queue full, removing old events");
            // While the first batch is being sent, Upload holds a reference to it and its reply
            // will drop place 0. The second batch goes instead; otherwise the reply would remove
            // one that was never sent.
            Drop(sending ? 1 : 0);
        }
        batches.push_back(std::make_unique<Batch>(Batch{nextNumber++, {}}));
    }
    Batch& batch = *batches.back();
    BiEvent& added = *batch.events.add_bi_events();
    // Before the storage is ready the event stays without a description, and Upload adds it when
    // it seals the batch. Its created_at is then the time of sealing, not that of the event.
    if (StorageManager::Instance().Inited()) Describe(*added.mutable_common());
    // The caller's message is const, so the texts are mended in a copy; New gives one of the same
    // concrete type.
    std::unique_ptr<google::protobuf::Message> sound(event.New());
    sound->CopyFrom(event);
    MendTexts(*sound);
    added.set_payload_type(event.GetDescriptor()->name());
    added.set_payload(sound->SerializeAsString());
    // Until the next Store, which Step calls about every two seconds, only memory holds the event.
    batch.changed = true;
}

void BIManager::SendAdEvent(AdEventType type, const Advert& advert) {
    BiEventCommon event;
    BiEventCommon::AdEvent& report = *event.mutable_ad_event();
    report.set_ad_event_type(static_cast<BiEventCommon::AdEventType>(type));
    report.set_ad_unit_type(advert.kind);
    report.set_partner(advert.network);
    report.set_ad_unit_id("@" + advert.network);            // preceded by the id within the network, if there is one: ours have none
    report.set_predicted_ecpm(advert.ecpm);
    report.set_place(advert.place);
    SendEvent(event);
}

void BIManager::SendCommonGameEvent(CommonGameEventType type, const std::vector<std::string>& params) {
    BiEventCommon event;
    event.mutable_common_game_event()->set_common_game_event_type(static_cast<BiEventCommon::CommonGameEventType>(type));
    for (const std::string& param : params) event.mutable_common_game_event()->add_params(param);
    SendEvent(event);
}

// Allows ten errors in ten seconds, in case one occurs again and again.
static bool MayReport(uint64_t& window, int& count) {
    // Time is cut into fixed periods: 19,999 ms lies in period 1 and 20,000 ms in period 2, where
    // the count begins anew.
    uint64_t now = DeviceHelper::CurrentTimeMillis() / ERROR_EVENT_SLIDE_WINDOW_SIZE;
    if (std::exchange(window, now) != now) count = 0;
    // The tenth call in a period sees 9 and passes; the eleventh sees 10 and does not.
    return count++ < ERROR_EVENT_MAX_COUNT_IN_WINDOW;
}

void BIManager::SendErrorEvent(const std::string& number, const std::string& message) {
    // SendException uses the same period and counter, so both share one allowance.
    if (!MayReport(errorWindow, errorsInWindow)) return;
    BiEventCommon event;
    event.mutable_error_event()->set_errno_(number);
    event.mutable_error_event()->set_errmsg(message);
    SendEvent(event);
}

void BIManager::SendException(const std::exception& error, const std::string& request) {
    if (request == "CSendEvents") return;                   // otherwise each failed report would cause another
    // This report is outside the limit of MayReport, and tells of the outermost exception only.
    LogServices::Instance().SendErrorReport({.reason = error.what(), .description = request, .gameVersion = Device::Instance().version,
                                             .utcTimeInSeconds = Clock::Instance().UtcNow() / 1000});
    const std::exception* at = &error;
    std::exception_ptr inner;
    // Follows the chain of nested exceptions from the outermost inwards, through five levels at
    // most. Each level is an event of its own and uses up one of the allowed errors; once these
    // are spent, the walk goes on without reporting.
    for (int depth = 0; at && depth < 5; ++depth) {
        if (MayReport(errorWindow, errorsInWindow)) {
            BiEventCommon event;
            BiEventCommon::ErrorEvent& fault = *event.mutable_error_event();
            fault.set_protocol(request);
            fault.set_errno_(ClassName(typeid(*at)));
            fault.set_errmsg(at->what());
            fault.set_log_type("Exception");
            SendEvent(event);
        }
        // An exception has an inner one only if it was thrown with std::throw_with_nested or the
        // like. If the inner one is not a std::exception, `at` stays null and the loop ends.
        auto nested = dynamic_cast<const std::nested_exception*>(at);
        at = nullptr;
        if (!nested || !nested->nested_ptr()) return;
        inner = nested->nested_ptr();
        try {
            std::rethrow_exception(inner);
        } catch (const std::exception& next) {
            at = &next;                                     // `inner` keeps it alive
        } catch (...) {
        }
    }
}

// ---- Each frame

void BIManager::Step() {
    float passed = Clock::Instance().RealDelta();
    sessionTimer += passed;
    backupTimer += passed;
    sendTimer += passed;
    if (sessionTimer >= SESSION_CHECK_INTERVAL) {
        sessionTimer = 0;
        TickSession();
    }
    if (backupTimer > LOCAL_BACKUP_INTERVAL) {
        backupTimer = 0;
        Store();
    }
    // After 1, 2, 3, 4 and 5 failures the pause is 2, 4, 8, 16 and 32 seconds, and it grows no
    // further. Without failures it is 8 seconds.
    float pause = failures ? static_cast<float>(2 << std::min(failures - 1, SEND_MAX_RETRY - 1)) : EVENT_SENT_INTERVAL;
    if (sending || batches.empty() || sendTimer <= pause) return;
    // While one of these conditions does not hold, sendTimer runs on, so the upload starts in the
    // first frame in which all of them do.
    if (APIManager::Instance().HasNetwork() && StorageManager::Instance().Inited() && !PrivacyModel::Instance().ShouldShowPrivacy()) Run(Upload());
}

void BIManager::Load() {
    // The key without a number holds the list of batches, oldest first: "4 5 6" stands for
    // local_bi4, local_bi5 and local_bi6.
    std::string numbers = Preferences::Instance().GetText(LOCAL_BI_LOG_KEY);
    for (std::string_view text : Split(numbers, ' ')) {
        auto number = ParseNumber<int>(text);
        if (!number) continue;
        auto batch = std::make_unique<Batch>(Batch{*number, {}, false, batches.empty()});   // only the first can have been sent before
        // Counts batches that turn out to be unreadable too. After "4 5 6" the next new batch is
        // 7, so no key in the list is used twice.
        nextNumber = std::max(nextNumber, *number + 1);
        if (batch->events.ParseFromString(Utils::ReadFromLocal(KeyOf(*number))) && batch->events.bi_events_size() > 0)
            batches.push_back(std::move(batch));
        else Preferences::Instance().Delete(KeyOf(*number));
    }
}

void BIManager::Store() {
    std::string numbers;
    for (const auto& batch : batches) {
        // The exchange tests and clears the mark in one step. A batch is written again only if it
        // has changed, but the list of numbers is written each time.
        if (std::exchange(batch->changed, false)) Utils::SaveToLocal(KeyOf(batch->number), batch->events.SerializeAsString());
        numbers += (numbers.empty() ? "" : " ") + std::to_string(batch->number);
    }
    if (numbers.empty()) Preferences::Instance().Delete(LOCAL_BI_LOG_KEY);
    else Preferences::Instance().SetText(LOCAL_BI_LOG_KEY, numbers);
}

void BIManager::Drop(size_t place) {
    // The list still names this batch until the next Store. If the program ends before that, Load
    // passes over the number, as it finds no events under it.
    Preferences::Instance().Delete(KeyOf(batches[place]->number));
    batches.erase(batches.begin() + static_cast<std::ptrdiff_t>(place));
}

// ---- To the server

// Sends one batch at a time, after a short wait for the disk to have it: if the program ends, the next run sends the same batch again.
Routine BIManager::Upload() {
    // Set before the first wait, so that Step does not start a second upload meanwhile, and
    // SendEvent spares the first batch.
    sending = true;
    // The reference stays valid across the wait below: the queue holds pointers, so added batches
    // do not move this one.
    Batch& batch = *batches.front();
    // True only at the first attempt. Later attempts skip this block, so the events go out again
    // just as they were stored.
    if (!std::exchange(batch.sealed, true)) {
        for (BiEvent& event : *batch.events.mutable_bi_events())
            if (!event.has_common()) Describe(*event.mutable_common());
        batch.changed = true;
    }
    Store();
    co_await Utils::PreferencesStored();
    // The time of sending differs with each attempt, so it is set in a copy and the stored batch
    // keeps its content.
    CSendEvents message = batch.events;
    message.set_sent_at(DeviceHelper::CurrentTimeMillis());
    APIManager::Instance().Send(
        *this, message,
        [this](const SSendEvents&) {
            // The first batch is still the one that was sent, since SendEvent drops from place 1
            // while `sending` is true.
            Drop(0);
            sending = false;
            failures = 0;
            sendTimer = 0;
        },
        [this](ErrorCode code, const std::string& message, const SSendEvents*) { OnUploadFailed(code, message); });
}

// Whether the HTTP status says that the request itself is wrong, so that trying again is useless.
static bool IsRejected(ErrorCode code, const std::string& status) {
    // "404" is a rejection, "503" is not. 408 (request timeout) and 429 (too many requests) are
    // left out because a later attempt may succeed.
    return code == ErrorCode::HttpError && status.size() == 3 && status[0] == '4' && status != "408" && status != "429";
}

void BIManager::OnUploadFailed(ErrorCode code, const std::string& message) {
    sending = false;
    sendTimer = 0;
    ++failures;
    // A server that cannot be reached may be there tomorrow. One that refuses the batch always will.
    bool unreachable = code == ErrorCode::NetworkError || code == ErrorCode::HttpError || code == ErrorCode::HttpTimeoutError ||
                       code == ErrorCode::ServerMaintainingError || code == ErrorCode::UnknownError;
    // A refused batch is dropped at the sixth failure in a row, after pauses of 2 + 4 + 8 + 16 +
    // 32 = 62 seconds. Failures to reach the server count as well, so a refusal that follows five
    // of them drops the batch at once.
    if ((unreachable && !IsRejected(code, message)) || failures <= SEND_MAX_RETRY) return;
    Drop(0);
    // The next batch starts with the normal pause instead of inheriting the long one.
    failures = 0;
}

// ---- Sessions

void BIManager::TickSession() {
    SessionState session;
    // The state is kept in the preferences, so a session goes on over a restart if the break was
    // short enough. If the text cannot be parsed, both times stay 0.
    if (auto stored = JsonDocument::Parse(Preferences::Instance().GetText(SESSION_STATE_KEY, "{}"))) {
        ReadContext context;
        // Read into a separate record, so that a failed read leaves no half-filled session behind.
        SessionState read;
        if (ReadRecord(read, stored->Root(), context)) session = read;
    }
    // If the clock was set back, the unsigned difference is huge, so that a new session begins.
    uint64_t now = DeviceHelper::CurrentTimeMillis();
    // With a last tick at 10:00 and the next at 10:31, the old session is reported as ended at
    // 10:00, not at 10:31, and a new one starts.
    if (now - session.lastTickTime > SESSION_INTERVAL || session.lastTickTime - session.sessionStartTime > MAX_SESSION_LENGTH) {
        BiEventCommon event;
        event.mutable_session_event()->set_session_start_time(session.sessionStartTime);
        event.mutable_session_event()->set_session_end_time(session.lastTickTime);
        SendEvent(event);
        session.sessionStartTime = now;
    }
    session.lastTickTime = now;
    std::string text;
    WriteRecord(session, text);
    Preferences::Instance().SetText(SESSION_STATE_KEY, text);
}
