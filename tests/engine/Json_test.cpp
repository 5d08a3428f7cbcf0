/*
 * CheckJson accepts 32 levels of brackets and refuses 33, and it also refuses texts that are too
 * long, however flat they are.
 */
#include "engine/program/Json.h"

#include <gtest/gtest.h>

#include <string>

TEST(Json, FromOutsideHasSensibleSizeAndDepth) {
    const auto nested = [](int depth) { return std::string(size_t(depth), '[') + std::string(size_t(depth), ']'); };
    const struct {
        std::string text;
        bool passes;
    } cases[] = {
        {nested(32), true},
        {nested(33), false},
        {std::string(200'000, '['), false},
        {R"({"a\"": ")" + nested(100) + R"(", "b": [[]]})", true},  // as a text
        {'[' + nested(1) + std::string(33 << 20, ' ') + ']', false},
    };
    for (const auto& [text, passes] : cases) {
        SCOPED_TRACE(text.substr(0, 40));
        if (passes) {
            EXPECT_NO_THROW(engine::CheckJson(text));
        } else {
            EXPECT_THROW(engine::CheckJson(text), std::runtime_error);
        }
    }
}
