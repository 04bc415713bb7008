#include "app/network/replyCheck.h"

#include "messages/client2server.pb.h"

#include <algorithm>
#include <iterator>
#include <limits>
#include <optional>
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
        {"levelId", {1}},                         // of a newer game, too: LevelInfo keeps those out of sight
        {"limitCount", {-ENDLESS, ENDLESS}},      // ShopHelper drops what can't be bought
        {"remainStrengthTime", {-1'000'000'000}}, // below 0 when the time was over long ago
        {"remainSecondTime", {-1'000'000'000}},
    };
    for (const auto& [name, range] : RANGES)
        if (field.name() == name)
            return range;
    const bool isTimeOrId = field.cpp_type() == FieldDescriptor::CPPTYPE_INT64;
    return isTimeOrId ? Range{0, ENDLESS} : Range{};
}

// What the game only shows is brought to a possible value. So another player's odd name or a very long mail
// doesn't cost the whole list.
constexpr std::string_view SHOWN_NUMBERS[] = {"headImage", "maxPassedLevelId", "totalStar",
                                              "totalCityProgress", "score"};
constexpr std::pair<std::string_view, size_t> SHOWN_TEXTS[] = {{"nickname", 64}, {"content", 20'000}};

// The value that the game uses. Empty for one that can't be right.
std::optional<int64_t> settled(const FieldDescriptor& field, int64_t value) {
    const Range range = rangeOf(field);
    if (std::ranges::count(SHOWN_NUMBERS, field.name()) > 0)
        return std::clamp(value, range.least, range.most);
    return range.holds(value) ? std::optional(value) : std::nullopt;
}

std::optional<std::string> settled(const FieldDescriptor& field, std::string text) {
    const auto shown =
        std::ranges::find(SHOWN_TEXTS, field.name(), &std::pair<std::string_view, size_t>::first);
    if (shown == std::end(SHOWN_TEXTS))
        return text.size() <= LONGEST_TEXT ? std::optional(std::move(text)) : std::nullopt;
    size_t length = std::min(text.size(), shown->second);
    while (length < text.size() && length > 0 && (text[length] & 0xC0) == 0x80) // don't cut a character
        --length;
    text.resize(length);
    return text;
}

} // namespace

std::string settleReply(Message& message) {
    const auto& reflection = *message.GetReflection();
    std::vector<const FieldDescriptor*> fields; // only the fields that are set
    reflection.ListFields(message, &fields);
    for (const FieldDescriptor* const field : fields) {
        const bool isList = field->is_repeated();
        const int size = isList ? reflection.FieldSize(message, field) : 1;
        if (size > MOST_ENTRIES)
            return field->name() + " has " + std::to_string(size) + " entries";
        for (int i = 0; i < size; ++i)
            switch (field->cpp_type()) {
            case FieldDescriptor::CPPTYPE_INT32: {
                const int told = isList ? reflection.GetRepeatedInt32(message, field, i)
                                        : reflection.GetInt32(message, field);
                const auto value = settled(*field, told);
                if (!value)
                    return field->name() + ": " + std::to_string(told);
                if (*value == told)
                    break;
                if (isList)
                    reflection.SetRepeatedInt32(&message, field, i, static_cast<int>(*value));
                else
                    reflection.SetInt32(&message, field, static_cast<int>(*value));
                break;
            }
            case FieldDescriptor::CPPTYPE_INT64: {
                const int64_t told = isList ? reflection.GetRepeatedInt64(message, field, i)
                                            : reflection.GetInt64(message, field);
                if (!rangeOf(*field).holds(told))
                    return field->name() + ": " + std::to_string(told);
                break;
            }
            case FieldDescriptor::CPPTYPE_STRING: {
                const std::string told = isList ? reflection.GetRepeatedString(message, field, i)
                                                : reflection.GetString(message, field);
                const auto text = settled(*field, told);
                if (!text)
                    return field->name() + " has " + std::to_string(told.size()) + " letters";
                if (*text == told)
                    break;
                if (isList)
                    reflection.SetRepeatedString(&message, field, i, *text);
                else
                    reflection.SetString(&message, field, *text);
                break;
            }
            case FieldDescriptor::CPPTYPE_MESSAGE: {
                const std::string fault =
                    settleReply(isList ? *reflection.MutableRepeatedMessage(&message, field, i)
                                       : *reflection.MutableMessage(&message, field));
                if (!fault.empty())
                    return fault;
                break;
            }
            default:
                break; // a truth value can't be wrong
            }
    }
    return "";
}
