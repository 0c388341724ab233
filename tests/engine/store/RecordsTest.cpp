/*
 * Saves structs as text and loads them again, with nested structs, lists, maps and enums. FIELDS
 * names the members that take part.
 */
#include "engine/store/Records.h"

#include "support/OwnFolder.h"

#include <gtest/gtest.h>

namespace {

enum class Kind { Daily, Weekly };

struct Step {
    int count = 0;
    float share = 0.5f;
    FIELDS(count, share)
};

struct Task {
    std::string name = "none";
    Kind kind = Kind::Daily;
    std::vector<Step> steps;
    std::map<std::string, bool> marks;
    FIELDS(name, kind, steps, marks)
};

} // namespace

TEST(Records, SurviveARoundTrip) {
    OwnFolder folder;
    // The second task and the second step have only default values, which must survive as well.
    std::vector<Task> tasks{{"夜 \"q\"\n", Kind::Weekly, {{3, 0.1f}, {}}, {{"done", true}}}, {}};
    Files::Path file = Files::Saves("tasks.json");
    ASSERT_TRUE(Records::Save(file, tasks));
    auto read = Records::Load<std::vector<Task>>(file);
    ASSERT_TRUE(read);
    // The structs have no operator==, so their texts are compared.
    EXPECT_EQ(Records::Text(tasks), Records::Text(*read));
    EXPECT_EQ(tasks[0].name, read->at(0).name);
    EXPECT_EQ(0.1f, read->at(0).steps.at(0).share);
    EXPECT_FALSE(Records::Load<Task>(Files::Saves("none.json")));
}

TEST(Records, MissingMembersKeepDefaultsAndDamageReturnsNullopt) {
    auto read =
        Records::Read<Task>(R"({ "kind": "weekly", "steps": [{"count": 2, "more": 1}], "name": null } // so)", "test");
    ASSERT_TRUE(read);
    EXPECT_EQ("none", read->name);
    EXPECT_EQ(Kind::Weekly, read->kind);
    EXPECT_EQ(0.5f, read->steps.at(0).share);
    // A wrong type or an unknown enum name rejects the whole record, rather than leaving a default
    // in its place.
    for (const char* text : {"", "{", "[]", "null", R"({"name": 5})", R"({"kind": "yearly"})", R"({"steps": 7})"})
        EXPECT_FALSE(Records::Read<Task>(text, "test")) << text;
}
