// Writes JSON on one line, for tools that show what the rules did. The order of the entries is that of the
// calls.
//
// A record is any struct with a function `fields` that lists its members:
//     struct Step {
//         int row = 0;
//         void fields(auto&& field) const { field("row", row); }
//     };
// Entities are written as their ids, and enumerators as their keys. Whatever is absent is left out.
#pragma once

#include "app/game/define/entityPtr.h"
#include "app/game/define/gridPos.h"
#include "base/enumKeys.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

class JsonText {
public:
    const std::string& str() const { return text; }

    void beginRecord() { open('{'); }
    void endRecord() { close('}'); }
    void beginList() { open('['); }
    void endList() { close(']'); }
    void key(std::string_view name);

    void value(bool flag);
    void value(int number);
    void value(double number);
    void value(std::string_view text);
    void value(const char* letters) { value(std::string_view(letters)); }
    void value(const std::string& letters) { value(std::string_view(letters)); }
    void value(GridPos pos);

    template <typename Enum>
        requires std::is_enum_v<Enum>
    void value(Enum member) {
        value(keyOf(member));
    }

    template <typename Entity>
        requires std::is_same_v<Entity, BaseEntity> || std::is_same_v<Entity, BaseElement>
    void value(const std::shared_ptr<Entity>& entity) {
        value(getEntityId(*entity));
    }

    template <typename Item>
    void value(const std::vector<Item>& items) {
        beginList();
        for (const Item& item : items)
            value(item);
        endList();
    }

    template <typename Record>
        requires requires(const Record& record) { record.fields([](std::string_view, const auto&) {}); }
    void value(const Record& record) {
        beginRecord();
        fields(record);
        endRecord();
    }

    // Writes a record's members into the object that is open.
    template <typename Record>
    void fields(const Record& record) {
        record.fields([&](std::string_view name, const auto& member) { field(name, member); });
    }

    template <typename Value>
    void field(std::string_view name, const Value& member) {
        key(name);
        value(member);
    }
    template <typename Value>
    void field(std::string_view name, const std::optional<Value>& member) {
        if (member)
            field(name, *member);
    }
    template <typename Value>
    void field(std::string_view name, const std::shared_ptr<Value>& member) {
        if (member) {
            key(name);
            if constexpr (requires { this->value(member); })
                value(member);
            else
                value(*member);
        }
    }

private:
    void open(char bracket);
    void close(char bracket);
    void separate();

    std::string text;
    bool needsComma = false;
};
