#include "proto/Messages.h"

#include "engine/core/Json.h"

using google::protobuf::Descriptor;
using google::protobuf::EnumDescriptor;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;
using google::protobuf::Reflection;

namespace {

// "refresh_token" and "REFRESH_TOKEN" become "RefreshToken", and "AND_30S" becomes "And30S".
std::string UpperCamel(std::string_view words) {
    std::string name;
    bool start = true;
    for (char c : words) {
        if (c == '_') {
            start = true;
            continue;
        }
        name += static_cast<char>(start ? std::toupper(c) : std::tolower(c));
        start = std::isdigit(c);
    }
    return name;
}

// "PlayerType" becomes "PLAYER_TYPE_", which the values of that enumeration begin with.
std::string ValuePrefix(std::string_view type) {
    std::string prefix;
    for (char c : type) {
        if (std::isupper(c) && !prefix.empty()) prefix += '_';
        prefix += static_cast<char>(std::toupper(c));
    }
    return prefix + '_';
}

// Every kind of field that is no message: as protobuf calls it, its accessors, and its value in JSON.
#define SCALARS(EACH)                      \
    EACH(INT32, Int32, json.Int())         \
    EACH(UINT32, UInt32, json.Unsigned())  \
    EACH(INT64, Int64, json.Int())         \
    EACH(UINT64, UInt64, json.Unsigned())  \
    EACH(FLOAT, Float, json.Number())      \
    EACH(DOUBLE, Double, json.Number())    \
    EACH(BOOL, Bool, json.Bool())          \
    EACH(ENUM, EnumValue, json.Int())      \
    EACH(STRING, String, std::string(json.Text()))

void WriteFields(const Message& message, JsonWriter& json) {
    const Descriptor& type = *message.GetDescriptor();
    const Reflection& of = *message.GetReflection();
    json.Object();
    for (int i = 0; i < type.field_count(); ++i) {
        const FieldDescriptor* field = type.field(i);
        json.Key(UpperCamel(field->name()));
        bool listed = field->is_repeated();
        int size = listed ? of.FieldSize(message, field) : 1;
        if (listed) json.List();
        for (int each = 0; each < size; ++each) {
            switch (field->cpp_type()) {
#define WRITE(kind, accessor, read)                                                                                \
    case FieldDescriptor::CPPTYPE_##kind:                                                                          \
        json.Value(listed ? of.GetRepeated##accessor(message, field, each) : of.Get##accessor(message, field)); \
        break;
                SCALARS(WRITE)
#undef WRITE
                case FieldDescriptor::CPPTYPE_MESSAGE:
                    if (listed) WriteFields(of.GetRepeatedMessage(message, field, each), json);
                    else if (of.HasField(message, field)) WriteFields(of.GetMessage(message, field), json);
                    else json.Raw("null");
                    break;
            }
        }
        if (listed) json.End();
    }
    json.End();
}

void ReadFields(Json object, Message& message);

// Sets a single field, or adds to a list.
void ReadValue(Json json, Message& message, const FieldDescriptor* field) {
    const Reflection& of = *message.GetReflection();
    bool listed = field->is_repeated();
    switch (field->cpp_type()) {
#define READ(kind, accessor, read)                                                                    \
    case FieldDescriptor::CPPTYPE_##kind:                                                             \
        listed ? of.Add##accessor(&message, field, read) : of.Set##accessor(&message, field, read); \
        break;
        SCALARS(READ)
#undef READ
        case FieldDescriptor::CPPTYPE_MESSAGE:
            ReadFields(json, listed ? *of.AddMessage(&message, field) : *of.MutableMessage(&message, field));
            break;
    }
}

void ReadFields(Json object, Message& message) {
    const Descriptor& type = *message.GetDescriptor();
    for (int i = 0; i < type.field_count(); ++i) {
        const FieldDescriptor* field = type.field(i);
        Json value = object[UpperCamel(field->name())];
        if (!value || value.IsNull()) continue;
        if (!field->is_repeated()) ReadValue(value, message, field);
        else if (value.IsList())
            for (Json each : value) ReadValue(each, message, field);
    }
}

}  // namespace

std::string EnumName(const EnumDescriptor& type, int value) {
    auto known = type.FindValueByNumber(value);
    if (!known) return std::to_string(value);
    std::string_view name = known->name();
    std::string prefix = ValuePrefix(type.name());
    if (name.starts_with(prefix)) name.remove_prefix(prefix.size());
    return UpperCamel(name);
}

std::string WriteMessageJson(const Message& message) {
    JsonWriter json;
    WriteFields(message, json);
    return json.Take();
}

bool ReadMessageJson(std::string_view json, Message& message) {
    auto document = JsonDocument::Parse(json);
    if (!document || !document->Root().IsObject()) return false;
    message.Clear();
    ReadFields(document->Root(), message);
    return true;
}
