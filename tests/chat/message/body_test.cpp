/*
 * Checks the way of a message body in both directions: from typed text to the XML that is sent,
 * and from received XML to the item that the chat and the list show. Most tests write a body or
 * take a fixed one, read it back, and compare the text of the bubble, often with the one-line
 * preview as well. Both must agree on faces, on cards and on what cannot be shown. Received bodies
 * may be malformed or of unknown kinds, and reading them must still give a plain, escaped text.
 */
#include <gtest/gtest.h>

#include "chat/hub/MessagePreview.h"
#include "chat/message/DJJData.h"
#include "chat/message/MsgXMLAnalysis.h"
#include "chat/view/box/Faces.h"
#include "contacts/KeptMessage.h"
#include "test_support/Support.h"

namespace velmora {
namespace {

// Voices and pictures are named by 32 hexadecimal digits; a voice with another kind of id is not
// accepted.
const QString MD5 = "0123456789abcdef0123456789abcdef";

// The message gets the plain id 7, which is not the id of an order. A test that needs an order has
// to build its own message id.
std::shared_ptr<MsgItem> read(const QString& body) {
  return MsgXMLAnalysis::getMsgItem({"2", "7", body, false, 1000}, "1", false);
}

// Goes through the HTML and back, so it gives the text that a reader sees, with escapes resolved
// and links reduced to their words.
QString shown(const MsgItem& item) {
  const RichText text = RichText::fromHtml(item.htmlText());
  return text.plainText(0, int(text.characters.size()));
}

// Tab, line feed and carriage return are written as character references, because an XML parser
// turns raw ones within an attribute into spaces. The code "/wx" splits the text into two elements
// with a face between them.
TEST(MessageBody, IsWrittenAsOtherClientsReadIt) {
  const ImageUploadData picture{"1", "2", MD5, {}, 640, 480};
  EXPECT_EQ(MsgXMLAnalysis::createMsgXml("a<b & \"c\"/wx\t\n\r", "小陈", &picture),
            R"(<msg n="小陈">
  <font n="宋体" s="12" b="0" i="0" ul="0" c="#000000" />
  <text c="a&lt;b &amp; &quot;c&quot;" />
  <face n="face24" />
  <text c="&#x9;&#xA;&#xD;" />
  <capimg s="0123456789abcdef0123456789abcdef" w="640" h="480" />
  <text c="&#xA;" />
</msg>)");
  EXPECT_TRUE(MsgXMLAnalysis::createVoiceMsgXml(MD5, "小陈", 4213, 2)
                  .contains("<voice s=\"" + MD5 + "\" t=\"4213\" status=\"2\" />"));
}

TEST(MessageBody, ComesBackAsItWasWritten) {
  // The cases mix face codes, lone slashes and texts that already look like entities or tags. A
  // text such as "&lt;b&gt;" must come back literally and not as "<b>".
  for (const QString text : {"你好", "/wx/wx", "a/b /wx/wx", "x/w", "ab/", "a>b'&amp;", "&lt;b&gt; &amp;amp; <b>",
                             "第一行\n第二行", "/", ""}) {
    const auto item = read(MsgXMLAnalysis::createMsgXml(text, "n"));
    EXPECT_EQ(shown(*item), text);
    EXPECT_EQ(item->type, "0");
  }
  // Characters that XML cannot contain are left out, and the rest stays readable.
  EXPECT_EQ(read(MsgXMLAnalysis::createMsgXml(QString("a\x01z"), "n"))->text, "az");
  // XML excludes these two characters as well. They also stand in the sender's name here, where
  // they would make the whole body unreadable.
  const QString none = QString("a") + QChar(0xFFFE) + QChar(0xFFFF) + "z";
  EXPECT_EQ(read(MsgXMLAnalysis::createMsgXml(none, none))->text, "az");
}

TEST(MessageBody, HasNoFaceWithinAnAddress) {
  const std::pair<QString, int> cases[] = {
      {"https://bj.example.com/hezu/123.shtml", 0},
      {"看HTTP://a.example/search?u=/help/address", 0},
      {"www.example.shop/hi", 0},
      {"(www.example.shop/hi) App:m.example.com/he", 0},
      {"/hhwww.example.shop/hi", 1},
      {"bj.example.com:8080/hezu，/he", 1},
      {"/hehttps://a.example/he /he", 2},
      {"http:/he 3.5/hi 好.com的/hh", 2},
      {"a/b/hi/wx", 2},
  };
  for (const auto& [text, faces] : cases) {
    const QString body = MsgXMLAnalysis::createMsgXml(text, "n");
    EXPECT_EQ(body.count("<face"), faces) << text.toStdString();
    const auto item = read(body);
    EXPECT_EQ(shown(*item), text);
    RichText bubble = RichText::fromHtml(item->htmlText());
    bubble.takePictures(Faces::instance());
    EXPECT_EQ(bubble.pictures.size(), size_t(faces)) << text.toStdString();
    EXPECT_EQ(KeptMessage::line(MessagePreview::kept(*item, body)).count("[表情]"), faces) << text.toStdString();
  }
}

// The text of a message contains a face as a code such as "/hh". Right behind an address, the code would become a part
// of the address.
TEST(MessageBody, KeepsAFaceOutOfTheAddressBeforeIt) {
  // A space is put between an address and the face behind it. Further faces need none, and neither
  // does a face after plain words, as in "/hello/hh".
  const std::pair<const char*, QString> cases[] = {
      {"<text c='看https://a.example/123.shtml'/><face n='face5'/>", "看https://a.example/123.shtml /hh"},
      {"<url href='www.a.com/1'/><text c=''/><face n='face5'/><face n='face5'/>", "www.a.com/1 /hh/hh"},
      {"<face n='face16'/><text c='llo'/><face n='face5'/>", "/hello/hh"},
  };
  for (const auto& [body, text] : cases) {
    const auto item = read(QString("<msg>%1</msg>").arg(body));
    EXPECT_EQ(shown(*item), text);
    // Writing the text again must give the same number of faces, which would fail if a code had
    // merged with the address.
    EXPECT_EQ(MsgXMLAnalysis::createMsgXml(text, "n").count("<face"), QString(body).count("<face"));
  }
}

TEST(MessageBody, SaysWhatCannotBeShown) {
  const QString unknown = "[当前版本无法显示此内容]";
  const std::pair<QString, QString> cases[] = {
      {"<sticker id='7'/>", unknown},
      {"<voice s='new:7' t='1000'/>", unknown},
      {"<bell type='999'><content x='7'/></bell>", unknown},
      {"<bell type='999'><content c='沙发'/></bell>", "沙发"},
      {"<bell type='4'><content c='沙发'/></bell>", "沙发"},
      {"<text c='好'/><face n='face99'/><sticker id='7'/>", "好[表情]"},
      {"hello", unknown},
  };
  // Each body ends with a line break element, as written ones do. This must not count as text, or
  // the notice would be missing.
  for (const auto& [part, text] : cases) {
    const QString body = "<msg n='a'><font n='b'/>" + part + "<text c='&#xA;'/></msg>";
    const auto item = read(body);
    EXPECT_EQ(shown(*item), text) << part.toStdString();
    EXPECT_EQ(KeptMessage::line(MessagePreview::kept(*item, body)), text) << part.toStdString();
  }
  EXPECT_EQ(read(" ")->text, unknown);
  // Beside other text, the notice or the caption of an unknown card takes a line of its own. A
  // known card adds nothing to the text, and trimming then removes the line break from the
  // expected value.
  for (const auto& [part, text] : {std::pair<QString, QString>{"<bell type='999'/>", unknown},
                                   {"<voice s='new:7' t='1000'/>", unknown},
                                   {"<bell type='999'><content c='沙发'/></bell>", "沙发"},
                                   {"<bell type='4'><content c='沙发'/></bell>", ""}})
    EXPECT_EQ(read("<msg><text c='还在吗？'/>" + part + "</msg>")->text, ("还在吗？\n" + text).trimmed());
  // A caption that only repeats the text is not shown twice.
  EXPECT_EQ(read("<msg><text c='沙发'/><bell type='999'><content c='沙发'/></bell></msg>")->text, "沙发");
  // A card of an unknown kind does not replace the known one beside it.
  const QString card = "<bell type='4'><content c='沙发'/></bell>", other = "<bell type='999'><content/></bell>";
  for (const QString& both : {card + other, other + card}) {
    const auto item = read("<msg>" + both + "</msg>");
    EXPECT_EQ(item->type, "4");
    EXPECT_TRUE(item->msgBellData);
  }
}

// A body that is not a single msg element is taken as plain text. Text from attributes has its
// entities resolved by the parser and is then escaped again. It is enough to escape "<", so ">"
// stays as it is.
TEST(MessageBody, NeverBringsMarkupIn) {
  struct {
    const char* body;
    const char* text;
  } const cases[] = {
      {"hello", "hello"},
      {"<b>bold</b> or not", "&lt;b>bold&lt;/b> or not"},
      {"<msg><text c='a'/></msg><msg/>", "&lt;msg>&lt;text c='a'/>&lt;/msg>&lt;msg/>"},
      {"<msg><text c='&lt;img src=x&gt;'/><url href='&lt;a href=evil&gt;'/></msg>", "&lt;img src=x>&lt;a href=evil>"},
      {"<msg><text c='&#xA;'/><text c='&#xA;'/></msg>", ""},
  };
  for (const auto& one : cases) EXPECT_EQ(read(one.body)->text, one.text) << one.body;
}

TEST(MessageBody, TellsVoiceCardAndOrder) {
  const QString body = QString("<msg><voice s='%1' t='4213' status='-4'/><oid>12</oid></msg>").arg(MD5);
  // The message id is made from the same number as the oid in the body, and this match makes it an
  // order. The same body under the plain id 7 gives no order.
  const auto voice = MsgXMLAnalysis::getMsgItem({"2", DJJData::messageId("12"), body, false, 1000}, "1", false);
  ASSERT_TRUE(voice->msgVoiceData);
  EXPECT_EQ(voice->msgVoiceData->voiceDuration, 4213);
  // The status -4 in the body is not taken over: the state of a received voice does not come from
  // its sender.
  EXPECT_EQ(voice->msgVoiceData->voiceStatus, 0);
  EXPECT_TRUE(voice->msgVoiceData->isDJJ);
  EXPECT_EQ(read(body)->djjOid, "") << "his own words make no order";
  // A voice's id becomes a file name, so a path is not accepted.
  EXPECT_FALSE(read("<msg><voice s='../../etc/passwd' t='1'/></msg>")->msgVoiceData);

  // The unknown card stands first, yet the known one behind it determines the type.
  const auto card = read("<msg><bell type='999'/><bell type='4'><content c='沙发' r='0'/></bell></msg>");
  EXPECT_EQ(card->type, "4");
  ASSERT_TRUE(card->msgBellData);
  EXPECT_EQ(card->msgBellData->title, "沙发");
}

// Five digits become a link, while a run of sixteen is too long for a phone number and stays text.
// An empty message gives no paragraph at all.
TEST(MessageBody, MakesPhoneNumbersLinks) {
  EXPECT_EQ(read("<msg><text c='tel 12345 now'/></msg>")->htmlText(),
            "<p>tel <a href=\"event:2,12345\"><b><u>12345</u></b></a> now</p>");
  EXPECT_EQ(read("<msg><text c='1234567890123456'/></msg>")->htmlText(), "<p>1234567890123456</p>");
  EXPECT_EQ(read("<msg/>")->htmlText(), "");
}

}  // namespace
}  // namespace velmora
