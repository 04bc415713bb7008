#include "app/network/replyCheck.h"

#include "app/game/levels/levelTable.h"
#include "messages/client2server.pb.h"

#include <limits>
#include <string_view>
#include <utility>
#include <vector>

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

namespace {

constexpr int MOST_ENTRIES = 50'000;  // the most entries that a list may have
constexpr size_t LONGEST_TEXT = 4096; // bytes

struct Range {
    int64_t least = 0;
    int64_t most = 1'000'000'000; // so that the sum of two fits into an `int`

    bool holds(int64_t value) const { return value >= least && value <= most; }
};

Range rangeOf(const FieldDescriptor& field) {
    static constexpr int64_t ENDLESS = std::numeric_limits<int64_t>::max();
    static constexpr std::pair<std::string_view, Range> RANGES[] = {
        {"errorCode", {-ENDLESS, ENDLESS}},
        {"difficulty", {-1}},
        {"factFail", {-1}}, // -1 means that it isn't known yet
        {"star", {0, 3}},
        {"port", {1, 65535}},
        {"cityStars", {0, MOST_CITY_STARS}},
        {"cityProgress", {0, MOST_CITY_STARS}},
        {"maxStrength", {-ENDLESS, ENDLESS}}, // SyncHelper ignores impossible values
        {"gold", {}},
        {"silver", {}},
        {"payAmount", {}},
    };
    for (const auto& [name, range] : RANGES)
        if (field.name() == name)
            return range;
    const bool isTimeOrId = field.cpp_type() == FieldDescriptor::CPPTYPE_INT64;
    return isTimeOrId ? Range{0, ENDLESS} : Range{};
}

std::string checkNumber(const FieldDescriptor& field, int64_t value) {
    const bool isPossible =
        field.name() == "levelId" ? isNormalLevel(value) || isHideLevel(value) : rangeOf(field).holds(value);
    return isPossible ? "" : field.name() + ": " + std::to_string(value);
}

} // namespace

std::string impossibleValue(const Message& message) {
    const auto& reflection = *message.GetReflection();
    std::vector<const FieldDescriptor*> fields; // only the fields that are set
    reflection.ListFields(message, &fields);
    for (const FieldDescriptor* const field : fields) {
        const int size = field->is_repeated() ? reflection.FieldSize(message, field) : 1;
        if (size > MOST_ENTRIES)
            return field->name() + " has " + std::to_string(size) + " entries";
        std::string fault;
        for (int i = 0; i < size && fault.empty(); ++i) {
            const bool isList = field->is_repeated();
            switch (field->cpp_type()) {
            case FieldDescriptor::CPPTYPE_INT32:
                fault = checkNumber(*field, isList ? reflection.GetRepeatedInt32(message, field, i)
                                                   : reflection.GetInt32(message, field));
                break;
            case FieldDescriptor::CPPTYPE_INT64:
                fault = checkNumber(*field, isList ? reflection.GetRepeatedInt64(message, field, i)
                                                   : reflection.GetInt64(message, field));
                break;
            case FieldDescriptor::CPPTYPE_STRING: {
                std::string text;
                const std::string& held =
                    isList ? reflection.GetRepeatedStringReference(message, field, i, &text)
                           : reflection.GetStringReference(message, field, &text);
                if (held.size() > LONGEST_TEXT)
                    fault = field->name() + " has " + std::to_string(held.size()) + " letters";
                break;
            }
            case FieldDescriptor::CPPTYPE_MESSAGE:
                fault = impossibleValue(isList ? reflection.GetRepeatedMessage(message, field, i)
                                               : reflection.GetMessage(message, field));
                break;
            default:
                break; // a truth value can't be wrong
            }
        }
        if (!fault.empty())
            return fault;
    }
    return "";
}
