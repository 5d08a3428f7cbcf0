/*
 * Walks the fields of a message by reflection and gives each a value made from its field number
 * and its place in the list, so that a value that lands in the wrong field or order shows up in a
 * comparison. Records are filled by recursion, with the depth lowered by one at each level.
 */
#pragma once
#include <google/protobuf/message.h>

#include <string>

// Sets every field of a message, with so many elements in each list, down to records of a depth.
inline void Fill(google::protobuf::Message& message, int elements, int depth) {
    using google::protobuf::FieldDescriptor;
    const auto* in = message.GetReflection();
    for (int i = 0; i < message.GetDescriptor()->field_count(); ++i) {
        const auto* field = message.GetDescriptor()->field(i);
        const bool list = field->is_repeated();
        for (int count = list ? elements : 1; count > 0; --count) {
            // Field 3 with two elements gets 302 and then 301, as count runs down; a single field
            // 3 gets 301.
            const int number = 100 * field->number() + count;
            const std::string text = field->name() + std::to_string(count);
            switch (field->cpp_type()) {
                case FieldDescriptor::CPPTYPE_INT32:
                    // Single numbers are negative, to cover the sign as well.
                    list ? in->AddInt32(&message, field, number) : in->SetInt32(&message, field, -number);
                    break;
                case FieldDescriptor::CPPTYPE_INT64:
                    // Field 3 becomes 301,000,000,000, which does not fit into 32 bits.
                    list ? in->AddInt64(&message, field, number)
                         : in->SetInt64(&message, field, number * 1'000'000'000LL);
                    break;
                case FieldDescriptor::CPPTYPE_STRING:
                    list ? in->AddString(&message, field, text) : in->SetString(&message, field, text);
                    break;
                case FieldDescriptor::CPPTYPE_MESSAGE:
                    // Ends the recursion, which a type that contains itself would otherwise never
                    // do. At depth 0 single records stay absent and lists of records empty.
                    if (depth == 0) break;
                    Fill(list ? *in->AddMessage(&message, field) : *in->MutableMessage(&message, field), elements,
                         depth - 1);
                    break;
                case FieldDescriptor::CPPTYPE_ENUM:
                    // This setter, like those for bool and float below, works on single fields
                    // only; a list of these types would need the Add calls.
                    in->SetEnumValue(&message, field, number);
                    break;
                case FieldDescriptor::CPPTYPE_BOOL:
                    in->SetBool(&message, field, true);
                    break;
                case FieldDescriptor::CPPTYPE_FLOAT:
                    in->SetFloat(&message, field, 0.1f * float(number));
                    break;
                default:
                    break;
            }
        }
    }
}
