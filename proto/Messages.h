// What the generated messages lack: their enumerations as words, and their JSON form.
#pragma once

#include <google/protobuf/message.h>

#include <string>
#include <string_view>

// "Google" for PLATFORM_GOOGLE, "ProfileNotExistsError" for PROFILE_NOT_EXISTS_ERROR; digits for a number without a name.
std::string EnumName(const google::protobuf::EnumDescriptor& type, int value);
template <class Enum>
std::string EnumName(Enum value) {
    return EnumName(*google::protobuf::GetEnumDescriptor<Enum>(), value);
}

// Every field under its name in upper camel case, numbers as numbers: {"ActivityId":"7","StartTime":1600000000000}.
// Never for a log: messages hold tokens and whole saves.
std::string WriteMessageJson(const google::protobuf::Message& message);
// False when the text is no JSON object. Members that are missing or of another kind keep their defaults.
bool ReadMessageJson(std::string_view json, google::protobuf::Message& message);
