/*
 * Pins down how loosely typed JSON is read and how amounts of money are rounded. Numbers and
 * strings holding numbers have to give the same answers, and whatever cannot be read gives an
 * empty text, nullopt or a missing value. Money counts in whole fen, 100 to a yuan, and the last
 * test joins the two by reading amounts from JSON.
 */
#include "utils/Json.h"

#include <gmock/gmock.h>

#include "runtime/Limits.h"

namespace velmora {
namespace {

TEST(LooseJson, NumbersAndTheirTextsReadAlike) {
  // 9007199254740993 is 2^53 + 1, which a double cannot hold, so it must not pass through one.
  // 2^64 - 1 keeps its text and id but does not fit qint64, so it has no whole number. Fractions
  // are cut towards zero, -12.9 to -12, yet 0.125 still counts as a true flag. In the last case,
  // raw tabs within a string become spaces and its long digits stay untouched.
  const struct {
    const char *json, *text, *id;
    std::optional<qint64> whole;
    bool flag;
  } cases[] = {
      {"0", "0", "0", 0, false},
      {R"("0")", "0", "0", 0, false},
      {"-12.9", "-12.9", "", -12, true},
      {R"(" 7 ")", " 7 ", "", 7, true},
      {"1e6", "1000000", "1000000", 1'000'000, true},
      {"9007199254740993", "9007199254740993", "9007199254740993", 9'007'199'254'740'993, true},
      {"18446744073709551615", "18446744073709551615", "18446744073709551615", {}, true},
      {"0.12500000000000000000000", "0.125", "", 0, true},
      {R"("1&paid=1")", "1&paid=1", "", {}, false},
      {R"("nan")", "nan", "", {}, false},
      {R"("")", "", "", {}, false},
      {"true", "true", "", {}, true},
      {"null", "", "", {}, false},
      {"[1]", "", "", {}, false},
      {"\"a\t\\\"\t12345678901234567890\\\\\"", "a \" 12345678901234567890\\", "", {}, false},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.json);
    const Json json = Json::parse(QString("{\"key\":\t%1}").arg(one.json))["key"];
    EXPECT_FALSE(json.isMissing());
    EXPECT_EQ(json.text(), one.text);
    EXPECT_EQ(json.id(), one.id);
    EXPECT_EQ(json.wholeNumber(), one.whole);
    EXPECT_EQ(json.flag(), one.flag);
    // Equal to 0 are the number and the string "0", but not an empty text, null or false-like
    // values.
    EXPECT_EQ(json == 0, QByteArray(one.text) == "0");
  }
  // 2^32 + 1 would wrap to 1 in an int; the fallback is returned instead.
  EXPECT_EQ(Json::parse("4294967297").toInt(-1), -1);
}

TEST(LooseJson, WhatIsMissingIsNotNullAndCanBeAskedAllTheSame) {
  const Json page = Json::parse(R"({"none":null,"rows":[{"id":1},7,{"id":"2"}]})");
  EXPECT_TRUE(page["none"].isNull() && !page["none"].isMissing());
  EXPECT_TRUE(page["other"].isMissing() && !page["other"].isNull());
  // Looking into null or a missing value gives another missing value, so a chain of keys needs no
  // checks between.
  EXPECT_TRUE(page["none"]["deep"]["deeper"].isMissing());
  EXPECT_FALSE(page["other"] == 0);
  // The 7 is no object, but it still yields an entry, so the results stay in step with the rows.
  EXPECT_THAT(page["rows"].list([](const Json& row) { return row["id"].id(); }), testing::ElementsAre("1", "", "2"));
  EXPECT_TRUE(page.items().isEmpty());
  // The array has one element more than limits::RECORDS, and the surplus is dropped.
  EXPECT_EQ(Json::parse('[' + QString("0,").repeated(limits::RECORDS) + "0]").items().size(), limits::RECORDS);
  for (const char* text : {"", "<html>", "1,2", "{\"a\":\"\\"}) EXPECT_TRUE(Json::parse(text).isMissing()) << text;
}

TEST(Amounts, AreRoundedToTheFenAndWrittenShortly) {
  // 1.005 must give 1.01 although the nearest double lies slightly below it. Halves go upwards, so
  // -0.005 becomes 0, without a minus sign, while -0.0051 becomes -0.01. The longest number would
  // be about 10^19 fen, more than qint64 holds.
  const std::pair<const char*, const char*> cases[] = {
      {"12", "12"},     {"35.50", "35.5"}, {".01", "0.01"},      {"7.", "7"},     {"1.005", "1.01"},
      {"1.00499", "1"}, {"-0.005", "0"},   {"-0.0051", "-0.01"}, {"9.999", "10"}, {"30000000.1", "30000000.1"},
      {"", "none"},     {".", "none"},     {"12+5", "none"},     {"NaN", "none"}, {"99999999999999999", "none"},
  };
  for (const auto& [typed, written] : cases) {
    const std::optional<Money> money = Money::fromYuan(QString(typed));
    EXPECT_EQ(money ? money->text() : "none", written) << typed;
  }
  EXPECT_EQ((*Money::fromYuan(50) - *Money::fromYuan(33.3)).text(), "16.7");
  EXPECT_EQ(Money::fromYuan(1.005), Money::fromFen(101));
  EXPECT_EQ(Money::fromYuan(qQNaN()), std::nullopt);

  const Json offer = Json::parse(R"({"price":12.5,"parValue":"250","huge":9223372036854775807})");
  // The price is in yuan and parValue in fen: 1250 - 250 = 1000.
  EXPECT_EQ((*offer["price"].yuan() - *offer["parValue"].fen()).fen(), 1000);
  EXPECT_EQ(offer["huge"].fen(), std::nullopt);
  EXPECT_EQ(offer["balance"].yuan(), std::nullopt);
}

}  // namespace
}  // namespace velmora
