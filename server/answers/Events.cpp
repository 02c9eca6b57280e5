// The events that games report. Each becomes a line of events.log, in the folder of the players' records:
//
//     2026-12-30 12:03:06.020 #5        common_game_event ProfileGetFailure "ProfileNotExistsError" "no profile"
//     2026-12-30 12:04:31.377 #5        item_change Diamond amount=-5 current=245 PlayLevel data1=1012
//
// The time is UTC. A full log replaces events.old.log. To follow one player during development: tail -F events.log | grep '#5 '
#include "server/Answer.h"

#include "engine/core/Ascii.h"
#include "engine/data/Digests.h"
#include "engine/data/Files.h"
#include "proto/bi.pb.h"
#include "proto/zq9_bi.pb.h"

#include <fmt/chrono.h>

using namespace Tessaly::Network::API::Protocol;
using google::protobuf::FieldDescriptor;

// Digest of a device's last batch. The game sends a batch again if the reply was lost.
struct Reports {
    static constexpr const char* Folder = "reports";
    uint64_t id = 0;
    std::string device, last;
    ColumnList Columns() const;
};
COLUMNS(Reports, id, device, last)

// Appends the message's fields in their order, but no lists other than those of texts. Enumerations are written even if they are 0, which
// is often the most frequent value.
static void Describe(const google::protobuf::Message& message, std::string& line) {
    const google::protobuf::Reflection& values = *message.GetReflection();
    for (int i = 0; i < message.GetDescriptor()->field_count(); ++i) {
        const FieldDescriptor* field = message.GetDescriptor()->field(i);
        if (field->is_repeated()) {
            if (field->type() != FieldDescriptor::TYPE_STRING) continue;
            for (int each = 0; each < values.FieldSize(message, field); ++each)
                line += fmt::format(" \"{}\"", OneLine(values.GetRepeatedString(message, field, each)));
        } else if (field->cpp_type() == FieldDescriptor::CPPTYPE_ENUM) {
            line += " " + EnumName(*field->enum_type(), values.GetEnumValue(message, field));
        } else if (values.HasField(message, field)) {
            line += " " + std::string(field->name()) + "=";
            switch (field->cpp_type()) {
            case FieldDescriptor::CPPTYPE_STRING: line += OneLine(values.GetString(message, field)); break;
            case FieldDescriptor::CPPTYPE_BOOL: line += "yes"; break;
            case FieldDescriptor::CPPTYPE_INT32: line += std::to_string(values.GetInt32(message, field)); break;
            case FieldDescriptor::CPPTYPE_INT64: line += std::to_string(values.GetInt64(message, field)); break;
            case FieldDescriptor::CPPTYPE_UINT32: line += std::to_string(values.GetUInt32(message, field)); break;
            case FieldDescriptor::CPPTYPE_UINT64: line += std::to_string(values.GetUInt64(message, field)); break;
            case FieldDescriptor::CPPTYPE_FLOAT: line += fmt::format("{}", values.GetFloat(message, field)); break;
            case FieldDescriptor::CPPTYPE_DOUBLE: line += fmt::format("{}", values.GetDouble(message, field)); break;
            default: line += "..."; break;
            }
        }
    }
}

template <class Family>
static std::string PayloadOf(const BiEvent& event) {
    Family family;
    if (!family.ParseFromString(event.payload())) return "UNREADABLE " + event.payload_type();
    const FieldDescriptor* payload = family.GetReflection()->GetOneofFieldDescriptor(family, Family::descriptor()->oneof_decl(0));
    if (!payload) return "NOTHING";
    std::string line(payload->name());
    Describe(family.GetReflection()->GetMessage(family, payload), line);
    return line;
}

static std::string LineOf(const BiEvent& event) {
    uint64_t time = event.common().created_at();
    std::string who = event.common().player_id() ? fmt::format("#{}", event.common().player_id()) : "dev " + event.common().device_id().substr(0, 4);
    std::string what = event.payload_type() == "BiEventZQ9"      ? PayloadOf<BiEventZQ9>(event)
                       : event.payload_type() == "BiEventCommon" ? PayloadOf<BiEventCommon>(event)
                                                                 : "UNKNOWN " + OneLine(event.payload_type());
    return fmt::format("{:%F %T}.{:03} {:<9} {}\n", fmt::gmtime(static_cast<time_t>(time / 1000)), time % 1000, OneLine(who), what);
}

static bool AddEvents(const std::string& file, const std::string& lines) {
    constexpr int64_t full = 50 << 20;
    if (Files::Size(file).value_or(0) >= full) Files::Rename(file, file.substr(0, file.rfind('.')) + ".old.log");
    return static_cast<bool>(Files::Append(file, lines));
}

ANSWER(SendEvents) {
    if (request.bi_events_size() == 0) return SUCCESS;
    const std::string& device = request.bi_events(0).common().device_id();
    std::string bytes, lines;
    for (const BiEvent& event : request.bi_events()) {
        bytes += event.SerializeAsString();
        lines += LineOf(event);
        if (visit.player && visit.player->id == event.common().player_id())
            visit.player->iapTotal = std::max<uint64_t>(visit.player->iapTotal, event.common().revenue_usd_cents());
    }
    auto& all = visit.stores.Of<Reports>();
    Reports* known = all.First([&](const Reports& each) { return each.device == device; });
    std::string digest = Sha1Of(bytes);
    if (known && known->last == digest) return SUCCESS;
    if (!visit.settings.events.empty() && !AddEvents(visit.settings.events, lines)) return UNKNOWN_ERROR;
    if (!known) known = &all.Add();
    known->device = device;
    known->last = digest;
    return SUCCESS;
}
