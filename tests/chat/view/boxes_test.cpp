/*
 * Puts a bare MessageList on the stage and checks how message records turn into rows: time labels,
 * sides, texts, links, selection, pictures and voices. MsgXMLAnalysis parses a record into a
 * MsgItem, which is appended to the list's messages and found again as a row with its box after a
 * few frames. Later changes are made to the MsgItem itself, and the displayed box has to follow
 * them. Taps come back as events that reach the list.
 */
#include <QtGui/QClipboard>

#include "../../ui/UiTest.h"
#include "Window.h"
#include "chat/message/ChatTypeDatas.h"
#include "chat/talk/MsgLinkClickEvent.h"
#include "chat/view/box/MessageBoxCommon.h"
#include "chat/view/list/MessageListItemRenderer.h"
#include "pictures/ImgDownload.h"

using namespace velmora;

namespace {

// Shows the rows of a conversation without the window around them.
struct MessageBoxes : UiTest {
  std::shared_ptr<MsgItem> say(bool own, const QString& text) {
    // Ids and times rise with each call, one second apart, starting a minute in the past.
    const ChatMsgData record{"2", QString::number(++id), MsgXMLAnalysis::createMsgXml(text, "某人"), own, time += 1000};
    return show(MsgXMLAnalysis::getMsgItem(record, "1", own));
  }
  std::shared_ptr<MsgItem> show(const std::shared_ptr<MsgItem>& item) {
    messages->append(item);
    frames(2);
    return item;
  }
  std::shared_ptr<MessageListItemRenderer> row(int index) const {
    return std::dynamic_pointer_cast<MessageListItemRenderer>(list->rowAt(index));
  }
  std::shared_ptr<MessageBoxCommon> box(int index) const {
    return std::dynamic_pointer_cast<MessageBoxCommon>(row(index)->box());
  }
  static std::shared_ptr<Button> button(const Element& below, const QString& caption) {
    // Searches depth first and returns the first match; null means that no button below has this
    // caption.
    for (int i = 0; i < below.numChildren(); ++i) {
      const auto found = std::dynamic_pointer_cast<Button>(below.childAt(i));
      if (found && found->text() == caption) return found;
      if (const auto inside = button(*below.childAt(i), caption)) return inside;
    }
    return nullptr;
  }
  void SetUp() override {
    list->setMessages(messages);
    list->setWidth(720);
    list->setHeight(1000);
    frames(2);
  }

  qint64 id = 0, time = Clock::instance().now() - 60000;
  std::shared_ptr<MessageList> list = stage->add<MessageList>();
  std::shared_ptr<ListOf<MsgItem>> messages = std::make_shared<ListOf<MsgItem>>();
};

}  // namespace

TEST_F(MessageBoxes, TellTheTimeOncePerMinuteAndKnowTheirSide) {
  // Starts on a full minute, so that 40 seconds later is still the same minute. With now = 725000
  // the division gives 12, so start is 720000 - 600000 = 120000.
  const qint64 minute = 60000, start = Clock::instance().now() / minute * minute - 10 * minute;
  const struct {
    qint64 time;
    const char* type;
    bool shown;
  } rows[] = {{start, "0", true},
              {start + 30000, "0", false},
              {start + 30001, ChatTypeDatas::BELL_TYPE_TIP, false},
              {start + 40000, "0", false},
              {start + minute, "77", true}};  // a message of an unknown type shows its text
  for (const auto& one : rows) {
    time = one.time - 1000;
    const ChatMsgData record{"2", QString::number(++id), "你好", false, one.time};
    // The ids are 1 to 5, so rows 0, 2 and 4 are the user's own. Row 2 becomes a tip and belongs
    // in the middle of the 720 wide list, at 360.
    const auto item = MsgXMLAnalysis::getMsgItem(record, "1", id % 2);
    item->type = one.type;
    show(item);
  }
  for (int i = 0; i < 5; ++i) {
    EXPECT_EQ(row(i)->timeLabel->visible(), rows[i].shown) << i;
    const double middle = row(i)->box()->x() + row(i)->box()->width() / 2;
    if (i == 2)
      EXPECT_NEAR(middle, 360, 1);
    else
      EXPECT_EQ(middle > 360, messages->at(i)->isOutgoing) << i;
  }
  EXPECT_EQ(box(4)->text->block().plainText(), "你好");
  // Older messages are inserted above the first row, which is then no longer the first of its minute and shows no time.
  messages->prepend(MsgXMLAnalysis::getMsgItem({"2", "1", "在吗", false, messages->at(0)->time}, "1", false));
  frames(2);
  EXPECT_FALSE(row(1)->timeLabel->visible());
}

TEST_F(MessageBoxes, ShowTextsAsTheyWereTypedAndTellTheirLinks) {
  say(false, "<b>粗</b>/hh 打13810012345");
  // The same body goes both ways: the markup takes effect in the user's own message, while a
  // received one shows it as plain text.
  say(false, "此房享受中介费<font color=\"#FF0000\">5</font>折优惠");
  say(true, "此房享受中介费<font color=\"#FF0000\">5</font>折优惠");
  EXPECT_EQ(box(0)->text->block().plainText(), "<b>粗</b>/hh 打13810012345");
  EXPECT_TRUE(box(1)->text->block().plainText().contains("<font"));
  EXPECT_EQ(box(2)->text->block().plainText(), "此房享受中介费5折优惠");

  std::vector<std::pair<QString, QString>> links;
  list->addEventListener(MsgLinkClickEvent::CLICK_LINK, Listener([&](EventObject& event) {
                           const auto& link = dynamic_cast<MsgLinkClickEvent&>(event);
                           const auto* const number = std::any_cast<QString>(&link.data);
                           links.emplace_back(link.linktype, number ? *number : QString());
                         }));
  const auto text = box(0)->text;
  const QRectF area(0, 0, text->width(), text->height());
  // The text ends with the eleven digits of the number, so the fourth place from the end lies
  // inside the link. The second tap hits plain text and must add nothing.
  stage->tap(text->toStage(text->block().rectOf(text->block().length() - 4, area).center()));
  stage->tap(text->toStage({5, 10}));
  EXPECT_EQ(links, (std::vector<std::pair<QString, QString>>{{"2", "13810012345"}}));
}

TEST_F(MessageBoxes, LetTheirTextBeCopied) {
  say(false, "预算300万/hh 明天看房");
  const auto text = box(0)->text;
  const auto at = [&](int place) {
    return text->toStage(text->block().rectOf(place, QRectF(0, 0, text->width(), text->height())).center());
  };
  stage->touchDown(at(2));
  seconds(0.7);
  EXPECT_EQ(text->selectedText(), "预算300万/hh 明天看房");
  // Holding has selected the whole text; moving the finger narrows it. Places count from 0 and a
  // face takes one: 预 is 0, 算 is 1, 300 is 2 to 4, 万 is 5, /hh is 6 and the space is 7. From place
  // 2 up to but not including 7 gives "300万/hh".
  stage->touchMove(at(7));
  EXPECT_EQ(text->selectedText(), "300万/hh");
  stage->touchUp(at(7));
  seconds(1);
  EXPECT_EQ(PopUpManager::getInstance().numWindows(), 1);
  // Emptied first, so that the text found below comes from the copy button and not from an earlier
  // test.
  QGuiApplication::clipboard()->clear();
  const auto copy = button(*stage, "复制");
  ASSERT_TRUE(copy);
  stage->tap(copy->toStage({copy->width() / 2, copy->height() / 2}));
  seconds(1);
  EXPECT_EQ(QGuiApplication::clipboard()->text(), "300万/hh");
  EXPECT_EQ(text->selectedText(), "");
}

TEST_F(MessageBoxes, KeepThePlaceOfPictures) {
  // For a limit of 360, 1000 x 500 shrinks by 0.36 to 360 x 180, while 300 x 500 and 200 x 100
  // keep their size. The extreme sizes give up their proportions to stay at least 110 x 84 and at
  // most 900 high, even for zero, a negative number or 1 << 30.
  const struct {
    int width, height;
    QSizeF shown;
  } sizes[] = {{1000, 500, {360, 180}}, {300, 500, {300, 500}},   {200, 100, {200, 100}},
               {0, -5, {110, 84}},      {1, 1 << 30, {110, 900}}, {1 << 30, 1, {360, 84}}};
  for (const auto& one : sizes)
    EXPECT_EQ(MsgPicDisplayer::shownSize(PicUrlItem("1", 1, "", one.width, one.height), 360), one.shown)
        << one.width << " x " << one.height;

  const ImageUploadData picture{"1", "2", "no file's name", {}, 400, 300};
  const ChatMsgData record{"2", "1", MsgXMLAnalysis::createMsgXml("", "某人", &picture), false, time};
  const auto item = show(MsgXMLAnalysis::getMsgItem(record, "1", false));
  // The size comes with the message, so the row must keep this height in every state; otherwise
  // the conversation would jump when a picture arrives.
  const double high = row(0)->height();
  const auto& url = item->picUrl[0]->url;
  int fetches = 0;
  list->addEventListener(MsgLinkClickEvent::CLICK_LINK, Listener([&](EventObject&) { ++fetches; }));
  const std::pair<QString, MsgPicDisplayer::State> states[] = {{"", MsgPicDisplayer::MISSING},
                                                               {ImgDownload::LOADING_IMG, MsgPicDisplayer::LOADING},
                                                               {ImgDownload::FAIL_IMG, MsgPicDisplayer::BROKEN},
                                                               {"/no/such/file.jpg", MsgPicDisplayer::BROKEN}};
  for (const auto& [source, state] : states) {
    item->picUrl[0]->url = source;
    EXPECT_TRUE(waitFor([&, wanted = state] {
      frames(3);
      return box(0)->pictures[0]->state() == wanted;
    })) << source.toStdString();
    EXPECT_EQ(row(0)->height(), high);
    stage->tap(box(0)->pictures[0]->toStage({50, 50}));
  }
  EXPECT_EQ(url.value(), "/no/such/file.jpg");
  EXPECT_EQ(fetches, 3);  // a tap fetches nothing while the picture is being loaded
}

TEST_F(MessageBoxes, FollowAVoice) {
  const QString body = MsgXMLAnalysis::createVoiceMsgXml(QString(32, 'a'), "某人", 1500);
  const auto item = show(MsgXMLAnalysis::getMsgItem({"2", "1", body, false, time}, "1", false));
  const auto voice = box(0)->voice;
  // A length of 1500 ms is shown as 2 seconds. The negative statuses give a warning with a text of
  // their own, and an unlisted one such as 9 shows its number. Only the data is changed, so the
  // box has to notice it by itself within the frames.
  const struct {
    int status;
    const char* tip;
    bool warning, busy, running;
  } states[] = {
      {0, "2''", false, false, false},      {1, "2''", false, false, true},       {2, "2''", false, true, false},
      {3, "2''", false, true, false},       {-2, "无SD卡", true, false, false},   {-3, "语音损坏", true, false, false},
      {-4, "上传失败", true, false, false}, {-5, "下载失败", true, false, false}, {9, "错误9", true, false, false}};
  for (const auto& one : states) {
    item->msgVoiceData->voiceStatus = one.status;
    frames(2);
    EXPECT_EQ(voice->tip->text(), one.tip);
    EXPECT_EQ(voice->warning->visible(), one.warning) << one.status;
    EXPECT_EQ(voice->busy->visible(), one.busy) << one.status;
    EXPECT_EQ(voice->animation->running(), one.running) << one.status;
  }
  // The last status left the animation stopped, so it starts anew here.
  item->msgVoiceData->voiceStatus = MsgVoiceData::PLAYING;
  frames(2);
  std::vector<int> seen;
  // The picture moves on once per 350 ms; after 3 comes 1, not 0.
  for (int i = 0; i < 5; ++i) {
    Clock::instance().advance(350);
    seen.push_back(voice->animation->frame());
  }
  EXPECT_EQ(seen, (std::vector<int>{1, 2, 3, 1, 2}));
  std::shared_ptr<MsgVoiceDisplayer> tapped;
  list->addEventListener(MsgVoiceClickEvent::CLICK, Listener([&](EventObject& event) {
                           tapped = dynamic_cast<MsgVoiceClickEvent&>(event).clickMsgVoice;
                         }));
  // A tap near the corner of the box is enough; the event names the voice display inside it.
  stage->tap(box(0)->toStage({4, 4}));
  EXPECT_EQ(tapped, voice);
}
