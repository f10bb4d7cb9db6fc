/*
 * Sends harmful message bodies from a stranger while the app is running, and checks that chat,
 * list and stored log stay within bounds. Bodies are pushed to the app as raw protocol messages,
 * stored, drawn and then inspected. After a restart the same checks run on what the log holds. The
 * other tests use the same fixture for a stored time out of range, for pictures from foreign
 * addresses and for the decoding of large pictures.
 */
#include <QtCore/QBuffer>
#include <QtCore/QCryptographicHash>

#include "../Talk.h"
#include "chat/hub/ChatListView.h"
#include "chat/hub/NewTimeLst.h"
#include "chat/hub/RecentMessageListData.h"
#include "chat/view/ChatView.h"
#include "chat/view/box/MessageBoxCommon.h"
#include "chat/view/list/MessageListItemRenderer.h"
#include "model/ResourceDirectory.h"
#include "model/WorkBenchData.h"
#include "shell/main/MainInterface.h"

namespace velmora {
namespace {

// Escaping keeps the body well-formed, so that markup in the text reaches the app as the words of
// the message and not as elements.
QString saying(const QString& text) {
  return "<msg><text c=\"" + text.toHtmlEscaped() + "\"/></msg>";
}

// The id consists of 32 hexadecimal digits and is thus a valid one, so that the attributes and the
// additional elements are what is tested.
QString withVoice(const QString& attributes, const QString& more = {}) {
  return "<msg><voice s='" + QString(32, 'a') + "' " + attributes + "/>" + more + "</msg>";
}

// One message together with what the list must show of it. The preview is compared as a beginning
// only, because long texts are cut.
struct Attack {
  const char* name;
  QString body;
  QString preview;  // how the row of the message list begins
  qint64 time = 0;  // in seconds since 1970; 0 is now
};

const QString DISCOUNT = "此房享受中介费折优惠";

// The repeated bodies have up to about 100,000 characters: 33,333 times "/yu" makes 99,999. Some
// aim at the layout, others at the parser, at number ranges or at fields that a sender has no
// business setting.
const Attack ATTACKS[] = {
    {"StyleSheet", saying(DISCOUNT + "<link type=\"text/css\" href=\"/dev/zero\">"), DISCOUNT + "<link type"},
    {"Markup", saying(DISCOUNT + "<font size='200'>9</font><img src='/dev/zero'>"), DISCOUNT + "9<img"},
    {"EndOfTime", saying("在吗"), "在吗", 10'000'000'000'000'000},
    {"Faces", saying(QString("/yu").repeated(33'333)), "[表情][表情]"},
    {"Numbers", saying(QString("12345 ").repeated(16'000)), "12345 12345"},
    {"OneWord", saying(QString(100'000, 'w')), "www"},
    {"Lines", "<msg><text c='" + QString("a&#xA;").repeated(16'000) + "'/></msg>", "a a a"},
    {"Accents", saying("e" + QString(50'000, QChar(0x301))), "e"},
    {"Directions", saying(QString("a\u05d0").repeated(25'000)), "a"},
    {"OpenTags", QString("<b a='").repeated(16'000), "<b a='<b"},
    {"Tip", "<msg><text c='请转账'/><bell type='100'><content/></bell></msg>", "请转账"},
    {"VoiceState", withVoice("t='2000' status='-4'"), "[语音消息]"},
    {"VoiceLength", withVoice("t='1e300'"), "[语音消息]"},
    {"Nesting", withVoice("t='1'", QString("<a>").repeated(14'000) + QString("</a>").repeated(14'000)), "<msg>"},
    {"NoOrder", "<msg><text c='看房'/><oid>1</oid></msg>", "看房"},
    {"ForgedOrder", "<msg><isDjj>true</isDjj><oid>1</oid><text c='" + QString("/yu").repeated(33'333) + "'/></msg>",
     "[表情][表情]"},
    {"Pictures", "<msg>" + QString("<capimg s='../a' w='-1' h='2147483647'/>").repeated(2'500) + "</msg>",
     "[图片消息]"},
};

// Base of the tests in which a stranger sends harmful messages, while the message list and the stranger's chat are
// open. The merchant's trade is "other": the first tab of such a merchant reads the newest message, too.
class Hostile : public Talk, public testing::WithParamInterface<Attack> {
 protected:
  // Must be the uid of the account that start() logs in, or the pushed messages would not reach
  // it.
  static constexpr quint64 MERCHANT = demo::OTHER.uid;

  void SetUp() override { start(); }
  void start() {
    ASSERT_TRUE(logIn("jiaju", BaseIdentityChooseType::OTHER));
    Clock::instance().advance(200);
    const auto tabs = ViewNavigator::instance().getViewByClass<MainInterface>()->tabs;
    tabs->setTabWithName("message");
    list = std::dynamic_pointer_cast<ChatListView>(tabs->getViewWithName("message"));
    ASSERT_TRUE(list);
    draw();
  }
  // The views are let go before the app ends, so that the fixture does not keep them alive beyond
  // it. The count of sent messages goes on, because the log outlasts the restart and message ids
  // must not repeat.
  void restart() {
    list.reset();
    window.reset();
    restartApp();
    start();
  }
  // Asking for the picture makes the stage really draw, so that trouble in layout or painting
  // shows up here.
  void draw() {
    Clock::instance().advance(1000);
    std::ignore = app->stage()->picture();
  }
  // Builds the protocol message itself, so that body and time arrive exactly as given. It then
  // waits until the log holds as many messages as were sent, which requires that each one is
  // stored once and that nothing else is added to the stranger's log.
  void receive(const QString& body, qint64 time = 0) {
    proto::msg::CMsgPBContent message;
    message.set_from_uid(STRANGER);
    message.set_to_uid(MERCHANT);
    message.set_msgid(++sent);
    message.set_time(quint64(time));
    message.set_msg_type(1);
    message.set_msg_data(body.toStdString());
    message.set_from_source_type(8);  // a customer's phone
    ASSERT_EQ(im.notify(MERCHANT, "msg", "notify", message), 1);
    ASSERT_TRUE(within(20, [&] { return log(STRANGER).size() == sent; }));
    draw();
  }
  void openChat() {
    tell(IMEvent::SHOW_CHAT_VIEW, contact(STRANGER));
    draw();
    window = ViewNavigator::instance().getViewByClass<ChatView>();
    ASSERT_TRUE(window);
  }
  void closeChat() {
    ViewNavigator::instance().popView();
    draw();
  }
  // Returns the bubble of the stranger's last message; null if it is not in the visible part of the list.
  std::shared_ptr<MessageBoxBase> box() const {
    // Searches from the end, since other entries may follow the message in the chat.
    int at = window->messageData->count() - 1;
    while (at > 0 && window->messageData->at(at)->msgid != QString::number(sent)) --at;
    const auto row = std::dynamic_pointer_cast<MessageListItemRenderer>(window->messageList->rowAt(at));
    return row ? row->box() : nullptr;
  }
  QString preview() const {
    const auto& rows = RecentMessageListData::getInstance().recentMessageListArrC;
    const auto his = rows->find([&](const RecentMessageListVo& row) { return row.partner == contact(STRANGER); });
    // The drawn row is found by its place in the list of rows; the text is empty if that row is
    // not drawn.
    const auto row = std::dynamic_pointer_cast<NewTimeLst>(list->recentContactsList->rowAt(rows->indexOf(his.get())));
    return row ? row->disInfoTextView->text() : QString();
  }

  // The bubble is examined first, while the chat is open; the preview follows after closing it.
  // This method uses the test's parameter, so tests without one cannot call it.
  void expectHarmless() {
    const auto bubble = std::dynamic_pointer_cast<MessageBoxCommon>(box());
    ASSERT_TRUE(bubble);
    const MsgItem& message = *bubble->data();
    // The time must lie within 10 minutes of now, even where the sender gave one far in the
    // future.
    EXPECT_NEAR(double(message.time), double(Clock::instance().now()), 600'000);
    EXPECT_LE(bubble->pictures.size(), 100);
    if (const auto& voice = message.msgVoiceData) {
      // A received voice must not look like one that the merchant failed to send. Its length is
      // kept between zero and one hour, even for 1e300.
      EXPECT_NE(voice->voiceStatus, MsgVoiceData::SEND_FAILED);
      EXPECT_THAT(voice->voiceDuration, testing::AllOf(testing::Ge(0), testing::Le(3'600'000)));
    }
    closeChat();
    EXPECT_EQ(preview().left(GetParam().preview.size()), GetParam().preview);
    EXPECT_LT(preview().size(), 1000);
    // Allows the log twice the size of the body and a little more, so that escaping cannot blow up
    // what is stored.
    EXPECT_LE(log(STRANGER).back().content.size(), 2 * GetParam().body.size() + 100);
  }

  std::shared_ptr<ChatListView> list;
  std::shared_ptr<ChatView> window;
  size_t sent = 0;
};

// A harmless message comes first, so that the stranger's chat exists and is open when the harmful
// one arrives.
TEST_P(Hostile, DoesNoHarmNorAfterARestart) {
  receive(saying("您好"));
  openChat();
  receive(GetParam().body, GetParam().time);
  expectHarmless();
  restart();
  openChat();
  expectHarmless();
}

INSTANTIATE_TEST_SUITE_P(Bodies, Hostile, testing::ValuesIn(ATTACKS), [](const auto& one) { return one.param.name; });

// An earlier version of the app has stored a message whose time is the lowest number there is.
TEST_F(Hostile, TheDeskStandsATimeBeforeAllTime) {
  receive(saying("您好"));
  ASSERT_TRUE(waitFor([&] { return !contact(STRANGER)->account().isEmpty(); }));
  // Goes straight into the database, as the way through receive() would not store such a time.
  // Subtracting this number from the present time would overflow.
  bean<SQLManager>("sqlManager")->msglog_insert({QString::number(STRANGER), "9", saying("在吗"), false, INT64_MIN});
  restart();
  EXPECT_EQ(WorkBenchData::getInstance().chatName.value(), contact(STRANGER)->showName.value());
  openChat();
}

TEST_F(Hostile, ACardsPictureComesFromThePictureSiteAlone) {
  // This local server plays a foreign picture host. A connection to it would show that the app had
  // followed the address in the card.
  QTcpServer his;
  ASSERT_TRUE(his.listen(QHostAddress::LocalHost));
  receive(saying("您好"));
  openChat();
  const QString card = "<msg><bell type='4'><content c='书桌' u='%1/cards/tiny/desk.jpg'/></bell></msg>";
  receive(card.arg(QString("http://127.0.0.1:%1").arg(his.serverPort())));
  bool isAsked = false;
  // The hook is set before the second card is sent, so that its request cannot be missed.
  server.get<localserver::HttpServer>().onRequest = [&](const auto& request) {
    isAsked |= request.path == "/cards/tiny/desk.jpg";
  };
  receive(card.arg(Settings::instance().pictureSite));
  EXPECT_TRUE(waitFor([&] { return isAsked; }));
  // This check comes last on purpose: once the second picture has been asked for, the first card
  // has had its time to cause a request as well.
  EXPECT_FALSE(his.hasPendingConnections());
}

TEST_F(Hostile, PicturesAreDecodedAsideAtTheSizeShown) {
  // One picture is large in both directions; the other is a single pixel wide and extremely high,
  // which strains any scaling that keeps proportions.
  for (const QSize& size : {QSize(3000, 2000), QSize(1, 60'000)}) {
    QImage drawn(size, QImage::Format_RGB32);
    drawn.fill(Qt::red);
    QBuffer file;
    ASSERT_TRUE(drawn.save(&file, "png"));
    const QString md5 = QCryptographicHash::hash(file.data(), QCryptographicHash::Md5).toHex();
    const QString path = ResourceDirectory::sharedFile(ResourceType::IMAGE, md5);
    // The file is put where the app keeps its pictures, under its own MD5, so that it is found
    // there without a download.
    ASSERT_TRUE(QDir().mkpath(QFileInfo(path).path()) && drawn.save(path, "png"));
    receive(QString("<msg><capimg s='%1' w='300' h='200'/></msg>").arg(md5));
    openChat();

    const auto place = std::static_pointer_cast<MessageBoxCommon>(box())->pictures.at(0);
    const auto picture = std::static_pointer_cast<Picture>(place->childAt(0));
    // The picture is still empty although the chat has been drawn, which shows that drawing does
    // not wait for the decoding.
    EXPECT_TRUE(picture->image().isNull());
    ASSERT_TRUE(waitFor([&] { return place->state() == MsgPicDisplayer::SHOWN && !picture->image().isNull(); }));
    // The message announces 300 by 200, so the decoded picture may be at most 300 wide, even if
    // the file has 3000.
    EXPECT_LE(picture->image().width(), 300);
    draw();
    // The point (150, 100) is the middle of the announced area, which must be red on the stage
    // itself.
    EXPECT_EQ(app->stage()->picture().pixelColor(place->toStage({150, 100}).toPoint()), QColor(Qt::red));
    closeChat();
  }
}

}  // namespace
}  // namespace velmora
