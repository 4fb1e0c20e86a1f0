/*
 * Opens JSON values as typed records and checks what gets back into the JSON. A record is changed
 * through a reference, and `Close` writes the fields that differ from what was read. Several
 * classes can be open on the same JSON at once, so a change made through one must show in the
 * others.
 */
#include "backend/slots/OpenRecords.h"

#include <gtest/gtest.h>

namespace Com::Velquor::Server {
namespace {

struct House {
    int Level = 0;

    FIELDS(House, void, Level)
};
struct FamilyRecord {
    int Bought = 1;
    List<Ptr<House>> Houses;

    FIELDS(FamilyRecord, void, Bought, Houses)
};
struct MachineRecord : FamilyRecord {
    std::string Wedge;
    bool IsBonus = false;

    FIELDS(MachineRecord, FamilyRecord, Wedge, IsBonus)
};

// The JSON lacks `Bought` and `IsBonus`, which thus have their start values, and has a field
// "Other" that no class here knows.
struct OpenRecordsTest : testing::Test {
    JsonValue json = JsonValue::Parse(R"({"Other":7,"Houses":[{"Level":1}],"Wedge":"A"})");
    OpenRecords records;
};

TEST_F(OpenRecordsTest, WriteOnlyWhatHasChanged) {
    auto& record = records.Change<MachineRecord>(json);
    record.Houses[0]->Level = 2;
    // An empty text is the start value of `Wedge`, but it is written because the JSON had "A".
    // `Bought` is unchanged and stays out.
    record.Wedge.clear();
    records.Close();
    EXPECT_EQ(json.ToText(), R"({"Other":7,"Houses":[{"Level":2}],"Wedge":""})");
    record.Wedge = "too late";
    records.Close();
    EXPECT_EQ(json["Wedge"], "");
}

TEST_F(OpenRecordsTest, WriteAStartValueThatIsInsistedOn) {
    const auto& record = records.Change<MachineRecord>(json);
    // Without this, the unchanged `IsBonus` would be left out as `Bought` is.
    records.Insist(&record.IsBonus);
    records.Close();
    EXPECT_EQ(json["IsBonus"], false);
    EXPECT_FALSE(json.Contains("Bought"));
}

TEST_F(OpenRecordsTest, ShowEachClassWhatAnotherHasChanged) {
    auto& machine = records.Change<MachineRecord>(json);
    machine.Bought = 3;
    EXPECT_EQ(records.Read<FamilyRecord>(json).Bought, 3);
    records.Change<FamilyRecord>(json).Bought = 5;
    EXPECT_EQ(records.Change<MachineRecord>(json).Bought, 5);
    machine.Wedge = "B"; // still works after the change through `FamilyRecord`
    records.ByName(json).Set("Bought", 8);
    EXPECT_EQ(records.Read<MachineRecord>(json).Bought, 8);
    // Nothing was closed here, so opening the JSON by name or reading it again must have written
    // "B".
    EXPECT_EQ(json["Wedge"], "B");
}

TEST_F(OpenRecordsTest, KeepAPlainValue) {
    JsonValue count;
    records.Change<int>(count);
    records.Close();
    EXPECT_TRUE(count.IsNull());
    // Null counts as 0 here, so the result is 1.
    ++records.Change<int>(count);
    records.Close();
    EXPECT_EQ(count, 1);
}

}
}
