#include <gtest/gtest.h>

#include "runtime/Amf3.h"

using namespace velmora;

TEST(Amf3, WritesTheFormThatPeersRead) {
  const std::pair<QVariant, const char*> cases[] = {
      {QVariant(), "01"},
      {true, "03"},
      {5, "0405"},
      {-1, "04ffffffff"},
      {128, "048100"},
      {2097152, "0480c08000"},
      {268435456, "0541b0000000000000"},
      {0.5, "053fe0000000000000"},
      {"actiondata_msg", "061d616374696f6e646174615f6d7367"},
      {QByteArray("\x01\x02"), "0c050102"},
      {QVariantList{1, "a"}, "0905010401060361"},
      {QVariantMap{{"a", 1}}, "0a0b010361040101"},
  };
  for (const auto& [value, hex] : cases) {
    const QByteArray bytes = Amf3::encode(value);
    EXPECT_EQ(bytes.toHex(), hex);
    const auto read = Amf3::decode(bytes + "rest");
    ASSERT_TRUE(read) << hex;
    EXPECT_EQ(read->value, value) << hex;
    EXPECT_EQ(read->length, bytes.size());
  }
}

TEST(Amf3, FollowsReferencesToTextsShapesAndRecords) {
  // A list of three records that are all {"ab": "z"}. The first is written in full. The second refers to the class and
  // the text of the first, and the third is a reference to the whole first record.
  const auto read =
      Amf3::decode(QByteArray::fromHex("0907010a13035205616206037a0a010604"
                                       "0a02"));
  ASSERT_TRUE(read);
  const QVariantMap record{{"ab", "z"}};
  EXPECT_EQ(read->value, QVariant(QVariantList({record, record, record})));
}

TEST(Amf3, RefusesWhatIsNotOneWholeValue) {
  // No bytes at all, a value that is cut off, a length beyond the end, references to nothing, a list that contains
  // itself, a class with a format of its own, and an unknown type.
  for (const char* hex : {"", "04", "06ff7f61", "0600", "0904", "0903010900", "0a07015b", "0d"})
    EXPECT_FALSE(Amf3::decode(QByteArray::fromHex(hex))) << hex;
  EXPECT_FALSE(Amf3::decode(QByteArray::fromHex("090301").repeated(100'000)));
}
