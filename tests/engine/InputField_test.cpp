/*
 * One field named Name is driven as a player would drive it, by touches, typed and composed text
 * and steps of the caret, and compared with what its Text shows and what it reports when editing
 * ends. Each finished text is added to one string with a bar behind it, so a missing or doubled
 * report shows up as well as a wrong one.
 */
#include "engine/widgets/InputField.h"

#include "engine/widgets/Button.h"
#include "engine/widgets/Text.h"
#include "tests/World.h"

using namespace engine;

namespace {

class InputFieldTest : public World {
protected:
    InputField& field = *Make(R"({"@is": "InputField Image", "@size": [200, 60], "@characterLimit": 40,
        "Text": {"@is": "Text", "@align": "left"}, "Placeholder": {"@is": "Text", "@text": "Your name"}})",
                              "Name")
                             .Get<InputField>();
    std::string ended;
    InputFieldTest() {
        field.onEndEdit += Callback<const std::string&>(field, [&](const std::string& text) { ended += text + "|"; });
    }
    // Frames have to run before the Text is read. It also shows what is still being composed,
    // which GetText leaves out.
    std::string Seen() {
        Run(0.05);
        return field.node.Find("Text")->Get<Text>()->text;
    }
};

TEST_F(InputFieldTest, TypedTextsAreCutAtWholeCharacters) {
    field.characterLimit = 4;
    // The emoji counts as two: 3 + 2 is over the limit of 4, so it is dropped whole, while "ab"
    // and the emoji make exactly 4 and only "cd" is lost.
    Type("Name", "abc\U0001F600");
    EXPECT_EQ(std::exchange(ended, ""), "abc|");
    Type("Name", "ab\U0001F600cd");
    EXPECT_EQ(std::exchange(ended, ""), "ab\U0001F600|");
    field.onValueChanged += Callback<const std::string&>(field, [&](const std::string&) { field.SetText("x"); });
    Type("Name", "more");
    EXPECT_EQ(ended, "x|");
}

TEST_F(InputFieldTest, IsEditedFromATouchUntilThePlayerHasDone) {
    EXPECT_EQ(Seen(), "");
    EXPECT_TRUE(Shown("Your name"));
    Press("Name");
    ASSERT_EQ(InputField::Focused(), &field);
    field.Insert("Zoë");
    field.Compose("ni");
    EXPECT_EQ(Seen(), "Zoëni");
    EXPECT_EQ(field.GetText(), "Zoë");
    EXPECT_FALSE(Shown("Your name"));
    // Takes the place of the composed "ni". The text is then "Zoë你", and erasing two letters
    // before the caret leaves "Zo".
    field.Insert("你");
    field.Erase(-2);
    EXPECT_EQ(Seen(), "Zo");
    EXPECT_EQ(ended, "");
    field.End();
    // A second end has nothing to finish and must not report again.
    field.End();
    EXPECT_EQ(ended, "Zo|");
    EXPECT_EQ(InputField::Focused(), nullptr);

    Make(R"({"@is": "Button Image", "@size": [50, 50], "@pos": [0, 300]})", "Other");
    Press("Name");
    Run(0.05);
    EXPECT_EQ(InputField::Focused(), &field);
    field.Compose("x");  // is seen, so it counts
    Press("Other");
    EXPECT_EQ(InputField::Focused(), nullptr);
    EXPECT_EQ(ended, "Zo|Zox|");

    Press("Name");
    field.node.Destroy();
    Run(0.05);
    EXPECT_EQ(InputField::Focused(), nullptr);
}

TEST_F(InputFieldTest, ThePlayerWritesWhereTheCaretStands) {
    Press("Name");
    // The line break becomes one space and the stray byte is dropped. The family and the accented
    // e are one letter each, so erasing two removes both.
    field.Insert("ac\r\n👨‍👩‍👧e\u0301\xFF");
    EXPECT_EQ(Seen(), "ac 👨‍👩‍👧e\u0301");
    field.Erase(-2);  // a letter is what looks like one
    EXPECT_EQ(Seen(), "ac ");
    // From the end of "ac " the caret goes back to just behind the a, where b and then the
    // composed x appear.
    field.Step(-2);
    field.Insert("b");
    field.Compose("x");
    EXPECT_EQ(Seen(), "abxc ");
    field.Compose("");
    field.Erase(1);
    field.Step(-InputField::kAll);
    field.Insert("0");
    EXPECT_EQ(Seen(), "0ab ");
    field.characterLimit = 5;
    // Four of five places are taken, so only the 1 fits. What already stood behind the caret
    // stays.
    field.Insert("123");
    EXPECT_EQ(Seen(), "01ab ");
    field.Step(InputField::kAll);
    field.Compose("x");
    // With a limit of 0 the text may have any length, so the composed x is kept as the sixth
    // character.
    field.characterLimit = 0;
    field.End();
    EXPECT_EQ(ended, "01ab x|");
}

TEST_F(InputFieldTest, WhatIsTypedPushesNothingOutAtItsEnd) {
    field.onValueChanged +=
        Callback<const std::string&>(field, [&](const std::string& text) { field.SetText(text.substr(0, 3)); });
    Press("Name");
    field.Insert("abcd");
    field.Step(-2);
    // Cutting "axbc" to three would give "axb" and lose the c, so the x is refused instead. Once
    // the b is erased there is room for it.
    field.Insert("x");
    EXPECT_EQ(Seen(), "abc");
    field.Erase(1);
    field.Insert("x");
    EXPECT_EQ(Seen(), "axc");
}

TEST_F(InputFieldTest, EnterPressesItsButton) {
    auto& chat = *Make(R"({"Message": {"@is": "InputField Image", "@size": [200, 60], "@pos": [0, 200], "@enter": "Send"},
        "Send": {"@is": "Button Image", "@size": [80, 80], "@pos": [0, -200]}})",
                       "Chat")
                      .Find("Send")
                      ->Get<Button>();
    int sent = 0;
    chat.onClick += Callback<>(chat, [&] { ++sent; });
    Press("Message");
    InputField::Focused()->Submit();
    Run(0.05);
    EXPECT_EQ(sent, 1);
    ASSERT_TRUE(InputField::Focused());
    Press("Name");
    // This field names no button to press, so submitting ends the editing, while Message keeps the
    // focus.
    field.Submit();
    EXPECT_EQ(InputField::Focused(), nullptr);
}

TEST_F(InputFieldTest, ALongTextStaysWithinItAndShowsWhereThePlayerWrites) {
    Press("Name");
    field.Insert("<b>first and many more words last");
    const std::string writing = Seen();
    EXPECT_TRUE(writing.ends_with("words last")) << writing;
    const auto& text = *field.node.Find("Text")->Get<Text>();
    EXPECT_LE(text.PreferredHeight(), 30);
    // Half of the field's width of 200: the caret may not pass its right edge.
    EXPECT_LE(text.Caret().max.x, 100);
    field.Step(-3);
    EXPECT_EQ(Seen(), writing);  // it only moves on when the caret would leave it
    field.Step(-InputField::kAll);
    EXPECT_TRUE(Seen().starts_with("<b>first"));
    field.End();
    const std::string rests = Seen();
    EXPECT_TRUE(rests.starts_with("<b>first")) << rests;
    EXPECT_LE(text.PreferredHeight(), 60);
}

}  // namespace
