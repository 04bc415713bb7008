/*
 * Passes each set string field of a protobuf message, however deeply nested, through the character
 * functions of the engine before the message is serialized. The work goes through reflection, so
 * no message type needs code of its own, and on a copy, so the caller's message stays as it was.
 */
#include "app/network/wholeTexts.h"

#include "engine/text/utf8.h"

#include <google/protobuf/descriptor.h>
#include <google/protobuf/message.h>

#include <memory>
#include <vector>

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

namespace {

void makeTextsWhole(Message& message) {
    const auto whole = [](const std::string& text) { return textOf(charactersOf(text)); };
    const auto& reflection = *message.GetReflection();
    // ListFields leaves out submessages that aren't set, so MutableMessage below doesn't create
    // empty ones and so change what is sent.
    std::vector<const FieldDescriptor*> fields; // only the fields that are set
    reflection.ListFields(message, &fields);
    // Fields of type bytes match neither branch and keep their content, since they needn't hold
    // text.
    for (const FieldDescriptor* const field : fields)
        if (const bool isText = field->type() == FieldDescriptor::TYPE_STRING; field->is_repeated()) {
            for (int i = 0; i < reflection.FieldSize(message, field); ++i)
                if (isText)
                    reflection.SetRepeatedString(&message, field, i,
                                                 whole(reflection.GetRepeatedString(message, field, i)));
                else if (field->type() == FieldDescriptor::TYPE_MESSAGE)
                    makeTextsWhole(*reflection.MutableRepeatedMessage(&message, field, i));
        } else if (isText)
            reflection.SetString(&message, field, whole(reflection.GetString(message, field)));
        else if (field->type() == FieldDescriptor::TYPE_MESSAGE)
            makeTextsWhole(*reflection.MutableMessage(&message, field));
}

} // namespace

std::string wholeBytesOf(const Message& message) {
    const std::unique_ptr<Message> whole(message.New());
    whole->CopyFrom(message);
    makeTextsWhole(*whole);
    return whole->SerializeAsString();
}
