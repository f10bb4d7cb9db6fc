/*
 * Opens the chat window over ChatDesk, which answers its requests at once, late or with a failure,
 * and checks what the window shows, asks for and cleans up. A test sets up the desk first, since
 * opening the window already sends requests; then open() pushes the window and lets frames pass.
 * New messages reach it through announce(), which queues a message and makes the window fetch it
 * by its id. Requests of the types in desk.holds wait in desk.held until the test answers them.
 */
#include "Window.h"
#include "../../ui/UiTest.h"
#include "chat/cards/ChatCards.h"
#include "chat/message/ChatTypeDatas.h"
#include "chat/view/ChatPictures.h"
#include "model/Settings.h"
#include "pictures/JpegFile.h"
#include "platform/PlatformManager.h"
#include "ui/alerts/PassingHint.h"

using namespace velmora;

namespace {

struct ChatWindowTest : UiTest {
  void open() {
    // A plain view goes below the window, so that the back key has something to return to. After
    // popAllView() it is pushed anew.
    if (navigator->numViews() == 0) navigator->pushView(std::make_shared<View>(), MotionType::NONE);
    frames(5);
    view = desk.makeWindow();
    navigator->pushView(view, MotionType::NONE);
    frames(10);
  }
  void fill(int count) {
    // Every third message is the user's own, and they are 20 seconds apart: three messages are 60,
    // 40 and 20 seconds old.
    for (int i = 0; i < count; ++i) desk.write(i % 3 == 0, text(i), (count - i) * 20000);
  }
  // Returns texts of different lengths, so that the rows differ in height.
  static QString text(int i) { return QString("第%1条 ").arg(i) + QString("房子还在吗？").repeated(i * 7 % 11); }
  QStringList shown() const {
    QStringList ids;
    for (const auto& item : view->messageData->toVector()) ids << item->msgid;
    return ids;
  }
  // Returns the CPU time of this thread, which does not depend on what other programs do.
  static double workedMs() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
  }
  QStringList stored() const {
    QStringList ids;
    for (const auto& one : desk.log) ids << one.msgid;
    return ids;
  }
  TextField& field() const { return *view->chatViewOperate->msgInputTxt; }

  // fresh() empties the desk and ends the session for each test, but its ids count on, so the
  // tests compare with stored() instead of fixed ids.
  ChatDesk& desk = ChatDesk::fresh();
  std::shared_ptr<ChatView> view;
};

}  // namespace

TEST_F(ChatWindowTest, OpensAtItsEndWithTheNewestAndGoesThereAgain) {
  fill(100);
  open();
  EXPECT_TRUE(desk.partner->isUse);
  // The desk answers with the newest 30 of its 100 messages, which are those from index 70.
  EXPECT_EQ(shown(), stored().mid(70));
  const auto list = view->messageList;
  EXPECT_TRUE(list->rowAt(29));
  const auto readAbove = [&] {
    list->scrollTo(0);
    frames(3);
    ASSERT_TRUE(list->rowAt(0));
    ASSERT_FALSE(list->atEnd());
  };
  readAbove();
  EXPECT_EQ(view->messageData->count(), 30);
  desk.announce(*view, desk.write(false, "还在吗？"));
  frames(3);
  EXPECT_TRUE(list->rowAt(30));
  readAbove();
  for (const QSizeF size : {QSizeF(1300, 1100), QSizeF(1300, 1000)}) {
    stage->setSize(size.width(), size.height());
    frames(3);
    EXPECT_TRUE(list->rowAt(0)) << "a window that is dragged leaves him where he reads";
  }
  view->chatViewOperate->showChatTab();
  frames(3);
  EXPECT_TRUE(list->rowAt(30));
  // Narrower rows wrap their texts anew, but a list at its end has to stay there.
  stage->setSize(600, 800);
  frames(3);
  EXPECT_TRUE(list->rowAt(30));
}

TEST_F(ChatWindowTest, AnEarlierMessageThatComesLateStandsWhereTheLogHasIt) {
  fill(3);
  open();
  const QString live = desk.announce(*view, desk.write(false, "还在吗？"));
  frames(3);
  // The id of the live message tells the window to insert this one above it. The desk appends the
  // record to its log, so stored() has another order and is not used here.
  const QString late = desk.announce(*view, desk.write(false, "周末能看房吗？", 10000), live);
  frames(3);
  EXPECT_EQ(shown().mid(3), QStringList({late, live}));
}

TEST_F(ChatWindowTest, ScrollsAndTypesWhileMessagesFloodIn) {
  fill(30);
  open();
  const auto list = view->messageList;
  const int flood = 10000;
  std::vector<ChatMsgData> incoming;
  // Copies are kept because write() returns a reference into desk.log, which a later push_back may
  // invalidate.
  for (int i = 0; i < flood; ++i) incoming.push_back(desk.write(false, text(i)));
  for (const ChatMsgData& one : incoming) desk.announce(*view, one);

  QString typed;
  double longest = 0;
  int rounds = 0;
  // The limit on rounds ends the loop if a message gets lost; the comparison with stored() then
  // fails.
  while (view->messageData->count() < flood + 30 && rounds < 5000) {
    const double before = workedMs();
    if (rounds % 5 == 4) list->scrollTo(list->maxScrollPosition() / 2);  // the next message scrolls it back to the end
    typed += QChar(u'一' + rounds++ % 100);
    field().insertText(typed.right(1));
    frames(1);
    stage->picture();
    longest = std::max(longest, workedMs() - before);
  }
  frames(2);
  EXPECT_GE(rounds, 10);  // the messages were added in several steps, with typing and scrolling in between
  EXPECT_LT(longest, 1000);
  EXPECT_EQ(shown(), stored());
  EXPECT_EQ(field().text(), typed);
  EXPECT_TRUE(list->rowAt(flood + 29));
}

TEST_F(ChatWindowTest, LosesNothingTypedWhenASendFails) {
  fill(1);
  open();
  field().insertText("周六见");
  desk.takes = false;
  field().pressKey(Qt::Key_Return);
  EXPECT_EQ(field().text(), "周六见");
  EXPECT_TRUE(PassingHint::instance().stage());

  // The answers are late, and the merchant goes on typing.
  desk.holds = {ChatEvent::SEND_MESSAGE};
  field().pressKey(Qt::Key_Return);
  field().insertText("十点");
  field().pressKey(Qt::Key_Return);
  field().insertText("南门");
  ASSERT_EQ(desk.held.size(), 2u);
  EXPECT_EQ(desk.held[1]->carried(ChatEvent::SEND_MESSAGE)->content, "十点");
  // The failed text returns in front of what has been typed since: "周六见" before "南门". When the
  // second message times out, "十点" goes between them, which keeps the order of sending.
  desk.held[0]->result(Failure{ResultCode::FAIL_CLIENT});
  EXPECT_EQ(field().text(), "周六见南门");
  seconds(ChatEvent::LONGEST_SENDING_MS / 1000 + 1);  // the second message gets no answer
  EXPECT_EQ(field().text(), "周六见十点南门");

  desk.holds.clear();
  desk.takes = true;
  field().pressKey(Qt::Key_Return);
  EXPECT_EQ(field().text(), "");
  field().pressKey(Qt::Key_Return);  // nothing to send
  // Counts the first failed attempt and the last one. The two held requests are not in desk.asked,
  // and Return in an empty field asks for nothing.
  EXPECT_EQ(desk.count(ChatEvent::SEND_MESSAGE), 2);
}

TEST_F(ChatWindowTest, LateAnswersMeetAClosedWindow) {
  fill(3);
  for (const EventName& type : {EventName(ChatEvent::GET_SQL_MESSAGES), EventName(ChatEvent::SEND_MESSAGE),
                                EventName(ChatEvent::GET_FAST_REPLY), EventName(ChatEvent::START_UPLOAD_VOICE)})
    desk.holds << type;
  open();
  const QString waiting = desk.announce(*view, desk.write(false, "在吗"));
  field().insertText("在的");
  field().pressKey(Qt::Key_Return);
  // Leaves the typing notice of the partner pending when the window closes.
  view->changeInputState(desk.partner->uid);
  const std::weak_ptr<ChatView> gone = view;
  view->chatViewOperate->setCurrentState(ChatViewOperate::VOICE);
  view->header->dispatchEvent(EventObject(BackAbleHeaderBar::BACK));
  EXPECT_FALSE(desk.partner->isUse);
  EXPECT_EQ(desk.user->chatViewStatus, "voice");
  // The fixture's own reference has to go first. Then the window must be gone, although three
  // requests are still unanswered: the history, the quick replies and the sent message.
  view = nullptr;
  seconds(1);
  EXPECT_TRUE(gone.expired());
  ASSERT_EQ(desk.held.size(), 3u);
  for (const auto& token : desk.held) token->result(Failure{ResultCode::FAIL_CLIENT});
  seconds(40);
  EXPECT_EQ(desk.count(ChatEvent::STOP_VOICE_MSG), 1);
  EXPECT_EQ(desk.count(ChatEvent::REMOVE_UPDATA_TIMER), 1);
}

TEST_F(ChatWindowTest, SendsWhatWasRecordedAndStopsWithTheWindow) {
  // Writes a real file, so that the tests can see whether it is deleted, and returns the result
  // that the test has chosen.
  struct Recorder : IRecordManager {
    int startRecord(const QString& directory, const QString& name) override {
      file = directory + name;
      EXPECT_EQ(storeFile(file, "voice"), "");
      running = true;
      return result;
    }
    void stopRecord() override { running = false; }
    QString file;
    bool running = false;
    int result = STARTED;
  };
  const auto device = std::make_shared<Recorder>();
  Recorder& recorder = *device;
  PlatformManager::instance().use({.recorder = device});
  const QTemporaryDir folder;
  const QString formerFolder = std::exchange(Settings::instance().dataFolder, folder.path());
  fill(2);
  open();
  view->chatViewOperate->setCurrentState(ChatViewOperate::VOICE);
  frames(2);
  const auto press = [&] {
    frames(3);
    stage->touchDown(view->chatViewOperate->msgVoiceBtn->toStage({50, 30}));
  };
  const auto release = [&] { stage->touchUp(view->chatViewOperate->msgVoiceBtn->toStage({50, 30})); };
  press();
  EXPECT_TRUE(recorder.running);
  seconds(2);
  release();
  EXPECT_FALSE(recorder.running);
  ASSERT_EQ(desk.count(ChatEvent::START_UPLOAD_VOICE), 1);
  const auto sent = desk.asked.back()->carried(ChatEvent::START_UPLOAD_VOICE);
  // The request carries a path relative to the data folder; cleanPath() removes a doubled slash.
  EXPECT_EQ(QDir::cleanPath(folder.path() + "/" + sent.path), recorder.file);
  EXPECT_NEAR(double(sent.len), 2000, Clock::FRAME_MS);
  seconds(1);
  press();
  seconds(0.5);
  release();
  EXPECT_EQ(view->myVoiceTipTool->text(), "录音时间太短");
  EXPECT_FALSE(QFile::exists(recorder.file));
  recorder.result = IRecordManager::FILE_ERROR;
  press();
  release();
  EXPECT_EQ(view->myVoiceTipTool->text(), "文件操作错误");
  recorder.result = IRecordManager::NOT_READY;
  press();
  release();
  EXPECT_EQ(view->myVoiceTipTool->text(), "初始化错误");

  // If the merchant leaves the app while holding the button, nothing is sent.
  recorder.result = IRecordManager::STARTED;
  press();
  seconds(2);
  EXPECT_TRUE(recorder.running);
  ViewNavigator::instance().appIsActivate = false;
  stage->dispatchEvent(EventObject(Stage::DEACTIVATE));
  EXPECT_FALSE(recorder.running);
  EXPECT_FALSE(QFile::exists(recorder.file));
  // Longer than the 30 seconds a recording may last, so that a timer still running would show up
  // as another request.
  seconds(31);
  ViewNavigator::instance().appIsActivate = true;
  release();
  EXPECT_EQ(desk.count(ChatEvent::START_UPLOAD_VOICE), 1);

  press();
  seconds(2);
  EXPECT_TRUE(recorder.running);
  back();
  seconds(1);
  EXPECT_FALSE(recorder.running);
  EXPECT_FALSE(QFile::exists(recorder.file));
  release();
  EXPECT_EQ(desk.count(ChatEvent::START_UPLOAD_VOICE), 1);
  PlatformManager::instance().use({});
  Settings::instance().dataFolder = formerFolder;
}

TEST_F(ChatWindowTest, ALongDraftStaysBelowTheHeaderOfALowWindow) {
  open();
  ChatViewOperate& bar = *view->chatViewOperate;
  field().insertText(QString("一行\n").repeated(ChatViewOperate::MOST_LINES));
  frames(3);
  const double whole = field().height();
  // The full draft and the open panel are too much for a height of 680, so the field has to give
  // way below the header. It gets its whole height back when the panel closes.
  stage->setSize(720, 680);
  bar.showChatTab();
  frames(5);
  EXPECT_GE(bar.y(), view->header->height());
  bar.hideChatTab();
  frames(5);
  EXPECT_EQ(field().height(), whole);
}

TEST_F(ChatWindowTest, TheBackKeyClosesAnOpenPanelFirst) {
  open();
  ASSERT_TRUE(view->chatViewOperate->chatTabShown());
  // An empty conversation opens with the panel shown. The first back key hides it and leaves both
  // views; the second closes the window and leaves the plain view of open().
  for (const int screens : {2, 1}) {
    back();
    seconds(1);
    EXPECT_FALSE(view->chatViewOperate->chatTabShown());
    EXPECT_EQ(navigator->numViews(), screens);
  }
}

TEST(ChatPicturesTest, AreAsWideAsThePhoneAndNeverPoor) {
  // From 160 to 480 dpi the limit rises from 720 to 1080, which is less than in proportion, so a
  // low density still gets 720. The rollback restores dpi after each pass.
  for (const auto& [dpi, most] : {std::pair{160, 720}, {480, 1080}}) {
    const QScopedValueRollback density(Settings::instance().dpi, dpi);
    EXPECT_EQ(ChatPictures::mostPixels(), most);
  }
}

TEST_F(ChatWindowTest, FetchesAVoiceWhateverItSaysOfItself) {
  // The status inside a received message tells of the sender's side. The window must not adopt
  // SENDING, but start at READY and ask for the voice.
  desk.store(false, MsgXMLAnalysis::createVoiceMsgXml(QString(32, 'a'), "某人", 3000, MsgVoiceData::SENDING));
  open();
  EXPECT_EQ(view->messageData->at(0)->msgVoiceData->voiceStatus, MsgVoiceData::READY);
  EXPECT_EQ(desk.count(ChatEvent::START_DOWN_VOICE), 1);
}

TEST_F(ChatWindowTest, ShowsEachMessageOnceAndOnlyItsPartners) {
  fill(2);
  desk.holds = {ChatEvent::GET_SQL_MESSAGES};
  open();
  // The message is stored and announced before the window has received the history.
  desk.announce(*view, desk.write(false, "刚发的"));
  frames(5);
  // The message waits for the history. That contains it too, so it must appear once: three rows,
  // not four.
  EXPECT_EQ(view->messageData->count(), 0);
  desk.holds.clear();
  desk.held[0]->result(ChatEvent::GET_SQL_MESSAGES, desk.log);
  frames(5);
  EXPECT_EQ(shown(), stored());

  // A message of the partner's and one of the user's may have the same id.
  ChatMsgData same = desk.log.back();
  same.isOutgoing = true;
  desk.announce(*view, same);
  const auto partner = std::exchange(desk.partner, std::make_shared<Friend>());
  desk.partner->uid = "3";
  desk.announce(*view, desk.write(false, "别人的"));
  desk.partner = partner;
  frames(5);
  // These are the three stored messages and the outgoing one with the same id; the one from "3" is
  // left out.
  EXPECT_EQ(view->messageData->count(), 4);
  EXPECT_TRUE(view->messageData->at(3)->isOutgoing);
}

TEST_F(ChatWindowTest, ShowsTypingAndReadNoticesOfItsPartner) {
  fill(7);  // messages 0, 3 and 6 are the user's
  open();
  view->changeInputState("3");
  EXPECT_EQ(view->header->title(), "李梦洁");
  // Every notice restarts the waiting time: the title lasts through three notices 2 seconds apart,
  // and goes back within 3.1 seconds after the last.
  for (int i = 0; i < 3; ++i) {
    view->changeInputState(desk.partner->uid);
    seconds(2);
    EXPECT_EQ(view->header->title(), "对方正在输入…");
  }
  seconds(1.1);
  EXPECT_EQ(view->header->title(), "李梦洁");

  // Only a post card has a read mark.
  PostsFCChatVo post;
  const QString msgid =
      desk.announce(*view, desk.store(true, MsgXMLAnalysis::createMsgXml("", "某人", nullptr, &post)));
  frames(5);
  const auto card = std::dynamic_pointer_cast<PostChatVo>(view->messageData->at(7)->msgBellData);
  ASSERT_TRUE(card);
  view->changeMessageReadState(msgid, "3");
  EXPECT_NE(card->showRead, "1");
  view->changeMessageReadState(msgid, desk.partner->uid);
  EXPECT_EQ(card->showRead, "1");
}

TEST_F(ChatWindowTest, SaysThatAStrangerIsAwayOnceTheServerHasToldWhereHeIs) {
  enum Presence { AWAY, ONLINE, UNKNOWN };
  for (const Presence presence : {ONLINE, AWAY, UNKNOWN}) {
    desk.partner->tid = 2;
    desk.partner->status = 0;
    desk.holds = QStringList{ChatEvent::QUERY_FRIEND_TEMP_INFO};
    desk.held.clear();
    open();
    EXPECT_EQ(view->messageData->count(), 0);
    // The answer itself is empty, so the status has to be on the partner before it arrives. With
    // UNKNOWN it is false as with AWAY, but the request fails, and the window then says nothing.
    desk.partner->mobileStatus = presence == ONLINE;
    ASSERT_EQ(desk.held.size(), 1u);
    presence == UNKNOWN ? desk.held.front()->result(Failure{ResultCode::TIMEOUT})
                        : desk.held.front()->result(ChatEvent::QUERY_FRIEND_TEMP_INFO, Nothing{});
    frames(3);
    EXPECT_EQ(view->messageData->count(), presence == AWAY ? 1 : 0);
    navigator->popAllView();
    frames(5);
  }
}

TEST_F(ChatWindowTest, HelpsToBeginAndSaysThatTheCustomerIsAway) {
  desk.partner->status = 0;
  open();
  EXPECT_TRUE(view->chatViewOperate->chatTabShown());
  ASSERT_EQ(view->messageData->count(), 1);
  const auto tip = view->messageData->at(0);
  EXPECT_EQ(tip->type, ChatTypeDatas::BELL_TYPE_TIP);
  EXPECT_EQ(tip->text, "对方离线，您的留言客户回到Orvane即可看到");
  // Asking for the same text again must not add a second row.
  view->showTipWithNoRepeat(tip->text);
  frames(3);
  EXPECT_EQ(view->messageData->count(), 1);
  EXPECT_EQ(view->chatViewOperate->myChatTab->tabReplyListArrC->count(), 4);
}
