/*
 * Checks that chat cards survive being written as XML and read back, and that unusual input is
 * handled. A factory picks the card class by type, the card fills itself from the bell element,
 * and writing it must give the same characters again. Further tests cover missing parts, unknown
 * types, odd numbers and the addresses that a card may open.
 */
#include <gtest/gtest.h>

#include "chat/cards/ChatCards.h"
#include "test_support/Support.h"

using namespace velmora;

namespace {

// Prints just the bell inside the msg element, without line breaks, so that it can be compared
// character by character.
QString written(const BaseChatVo& card) {
  pugi::xml_document message;
  card.voToXml(message.append_child("msg"));
  std::ostringstream text;
  message.document_element().first_child().print(text, "", pugi::format_raw);
  return QString::fromStdString(text.str());
}

// The type argument alone chooses the class, whatever the bell itself says. The result is null
// when the card refuses the XML.
std::shared_ptr<BaseChatVo> readCard(const QString& type, const QString& bell) {
  pugi::xml_document document;
  EXPECT_TRUE(document.load_string(bell.toUtf8().constData()));
  auto card = ChatVoFactory::createChatVo(type);
  return card->xmlToVo(document.document_element()) ? card : nullptr;
}

}  // namespace

// The comparison is exact, so each literal must list its attributes in the order in which the card
// writes them. Empty attributes are written too.
TEST(ChatCards, AreWrittenAndReadAlike) {
  const char* const bells[] = {
      R"(<bell type="1"><content c="两居" id="7" l="l" m="m" u="u" n="西园" p="368万" a="89" ht="2室" co="0" t="12" k="1" r="0"/></bell>)",
      R"(<bell type="2"><content c="店长" id="7" l="l" m="m" u="u" d="今天" j="全职" k="2" r="1"/></bell>)",
      R"(<bell type="3"><content c="途观" id="7" l="l" m="m" u="u" i="2012/5万公里/自动" p="9.8" k="4" r=""/></bell>)",
      R"(<bell type="4"><content c="" id="" l="" m="" u="" k="" r="0"/></bell>)",
      R"(<bell type="20"><content c="两居" id="7" s="3" a="0"/></bell>)",
      R"(<bell type="21"><content c="想租一居"/></bell>)",
      R"(<bell type="22"><content c="国贸 5000元" t="2"/></bell>)",
      R"(<bell type="23"><content c="求租" distance="800" rest="-1"/></bell>)",
  };
  for (const char* bell : bells) {
    // Takes the part between the first two quotation marks, such as 20 from type="20".
    const QString type = QString(bell).section('"', 1, 1);
    const auto card = readCard(type, bell);
    ASSERT_TRUE(card) << bell;
    EXPECT_EQ(card->type, type);
    EXPECT_EQ(written(*card), bell);
  }
}

TEST(ChatCards, BearWhatOthersWrite) {
  LogLines log;
  // A bell needs exactly one content element. None, two, or one of another name are refused, and
  // each refusal is logged.
  for (const char* bad : {"<bell type='1'/>", "<bell type='1'><content/><content/></bell>", "<bell><other/></bell>"})
    EXPECT_FALSE(readCard("1", bad)) << bad;
  EXPECT_EQ(log.lines.count("bad xml!"), 3);
  // Types without a class of their own are read as type 4.
  for (const char* type : {"0", "999", "100", ""})
    EXPECT_EQ(readCard(type, "<bell><content/></bell>")->type, "4") << type;

  const auto bare = std::dynamic_pointer_cast<PostsFCChatVo>(readCard("1", "<bell><content/></bell>"));
  EXPECT_EQ(bare->showRead + bare->concession, "");
  // The value 4 is not taken over, so the field stays empty and writing leaves the attribute out.
  const auto footprint = std::dynamic_pointer_cast<UiyFKZJChatVo>(readCard("20", "<bell><content s='4'/></bell>"));
  EXPECT_EQ(footprint->businessType, "");
  EXPECT_FALSE(written(*footprint).contains(" s="));

  // Fractions are cut off and large numbers wrap around at 32 bits: 4294967297 minus 4294967296
  // gives 1, and 2147483648 becomes the lowest number. What is not a number gives 0.
  const std::pair<const char*, qint32> numbers[] = {{"12.7", 12},
                                                    {"-1", -1},
                                                    {"", 0},
                                                    {"4294967297", 1},
                                                    {"x", 0},
                                                    {"1e300", qint32(quint32(std::fmod(1e300, 4294967296.0)))},
                                                    {"2147483648", INT32_MIN},
                                                    {"nan", 0}};
  for (const auto& [text, value] : numbers) {
    const auto order = readCard("23", QString("<bell><content distance='%1'/></bell>").arg(text));
    EXPECT_EQ(std::dynamic_pointer_cast<UiyZFDJJChatVo>(order)->distance, value) << text;
  }
}

TEST(ChatCards, OpenNothingButPagesOfTheWeb) {
  PostsFCChatVo card;
  // Spaces before the address are ignored.
  for (const char* address : {"http://m.example.com/1.html", " https://m.example.com/1.html"}) {
    card.post_m_Url = address;
    EXPECT_EQ(card.page().host(), "m.example.com");
  }
  // Other schemes, a missing host and bare paths give an empty page address, so there is nothing
  // to open.
  for (const char* address : {"file:///etc/passwd", "javascript:alert(1)", "tel:110", "http:", "/bin/sh", ""}) {
    card.post_m_Url = address;
    EXPECT_TRUE(card.page().isEmpty()) << address;
  }
}
