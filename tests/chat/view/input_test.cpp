/*
 * Puts the input bar of the chat on the stage by itself and checks what it dispatches and how it
 * lays itself out. The bar leaves recording and sending to others: taps and keys lead to events,
 * which the fixture collects in steps, duration and sent, while the tests play the recorder's part
 * by calling the bar back. Talking begins with READY, goes on after voiceIsReady() and ends with
 * SHORT, STOP or QUIT.
 */
#include "../../ui/UiTest.h"
#include "chat/view/input/ChatViewOperate.h"
#include "events/ViewEvents.h"

using namespace velmora;

namespace {

struct InputBar : UiTest {
  void SetUp() override {
    bar->setLeft(0);
    bar->setRight(0);
    bar->setBottom(0);
    for (const char* type : {IMVoiceEvent::READY, IMVoiceEvent::SHORT, IMVoiceEvent::STOP, IMVoiceEvent::QUIT})
      bar->addEventListener(type, Listener([this](EventObject& event) {
                              steps << event.type();
                              const auto& voice = dynamic_cast<IMVoiceEvent&>(event).data;
                              // An event may come without a recording; duration then keeps its
                              // former value.
                              if (voice) duration = voice->voiceDuration;
                            }));
    bar->addEventListener(IMMessageEvent::SEND_MSG,
                          Listener([this](EventObject& event) { sent << dynamic_cast<IMMessageEvent&>(event).data; }));
    frames(3);
  }
  static QPointF middle(const Element& element) { return element.toStage({element.width() / 2, element.height() / 2}); }
  void tap(const Element& element) {
    stage->tap(middle(element));
    frames(2);
  }

  std::shared_ptr<ChatViewOperate> bar = stage->add<ChatViewOperate>();
  QStringList steps, sent;
  qint64 duration = 0;
};

}  // namespace

TEST_F(InputBar, TimesThePressOnTheTalkButton) {
  tap(*bar->voiceBtn);
  // The shortest valid press lies between 992 and 1024 ms. Sliding off ends a press like a
  // release, and after 30 seconds it ends by itself, so 32000 ms give a recording of about 30000.
  const struct {
    qint64 milliseconds;
    bool slidesOff;
    const char* end;
  } presses[] = {{992, false, IMVoiceEvent::SHORT},
                 {1024, false, IMVoiceEvent::STOP},
                 {2000, true, IMVoiceEvent::STOP},
                 {32000, false, IMVoiceEvent::QUIT}};
  for (const auto& press : presses) {
    steps.clear();
    stage->touchDown(middle(*bar->msgVoiceBtn));
    EXPECT_EQ(bar->msgVoiceBtn->text(), "松开结束");
    EXPECT_EQ(steps, QStringList{IMVoiceEvent::READY});
    bar->voiceIsReady();
    Clock::instance().advance(press.milliseconds);
    press.slidesOff ? stage->touchMove({5, 5}) : stage->touchUp(middle(*bar->msgVoiceBtn));
    // Checked before the finger is lifted when it has slid off. For the longest press, the release
    // after QUIT must not add a second end.
    EXPECT_EQ(steps, (QStringList{IMVoiceEvent::READY, press.end})) << press.milliseconds;
    if (press.end != QLatin1StringView(IMVoiceEvent::SHORT)) {
      EXPECT_NEAR(double(duration), double(std::min<qint64>(press.milliseconds, 30000)), Clock::FRAME_MS);
    }
    EXPECT_EQ(bar->msgVoiceBtn->text(), "按住说话");
    if (press.slidesOff) stage->touchUp({5, 5});
    frames(3);
  }
  // If the recorder does not start, the press ends without a recording.
  steps.clear();
  stage->touchDown(middle(*bar->msgVoiceBtn));
  bar->voiceCloseHandler();
  seconds(2);
  stage->touchUp(middle(*bar->msgVoiceBtn));
  EXPECT_EQ(steps, QStringList{IMVoiceEvent::READY});
}

TEST_F(InputBar, GrowsWithItsTextUpToAHandfulOfLines) {
  // The bar is tied to the bottom edge and grows upwards, so the button must stay where it is.
  const double low = bar->height(), button = middle(*bar->sendMsgBtn).y();
  double former = low;
  // Each pass leaves the text one line longer, up to five lines. From there on the height no
  // longer grows.
  for (int line = 2; line <= 5; ++line) {
    bar->msgInputTxt->insertText("一行\n");
    frames(2);
    EXPECT_GT(bar->height(), former) << line;
    former = bar->height();
  }
  bar->msgInputTxt->insertText(QString("很长的一段话，").repeated(30));
  frames(2);
  EXPECT_EQ(bar->height(), former);
  EXPECT_EQ(bar->y() + bar->height(), 1280);
  EXPECT_EQ(middle(*bar->sendMsgBtn).y(), button);
  bar->msgInputTxt->setText("");
  bar->invalidateSize();
  frames(2);
  EXPECT_EQ(bar->height(), low);
}

TEST_F(InputBar, SendsByButtonAndReturnKeyUnlessOffline) {
  bar->msgInputTxt->insertText("你好");
  tap(*bar->sendMsgBtn);
  // The bar leaves its text in place after dispatching it, which is why the key sends "你好" a
  // second time.
  bar->msgInputTxt->pressKey(Qt::Key_Return);
  EXPECT_EQ(sent, (QStringList{"你好", "你好"}));
  bar->setMsgInputTxtEditable(false);
  tap(*bar->sendMsgBtn);
  bar->msgInputTxt->pressKey(Qt::Key_Return);
  EXPECT_EQ(sent.size(), 2);
  EXPECT_EQ(bar->msgInputTxt->text(), "你好");
}

TEST_F(InputBar, ABackspaceBehindAFaceTakesAllOfIt) {
  // A face is removed whole, but "/hhh" is a face followed by a plain h and loses just that h. In
  // an address "/hh" is no face, so one letter goes there too.
  const std::pair<const char*, const char*> cases[] = {
      {"好的/hh", "好的"}, {"/hh/sj", "/hh"}, {"/hhh", "/hh"}, {"1/2", "1/"}, {"www.a.com/hh", "www.a.com/h"}};
  for (const auto& [typed, left] : cases) {
    bar->msgInputTxt->selectAll();
    bar->msgInputTxt->insertText(typed);
    bar->msgInputTxt->pressKey(Qt::Key_Backspace);
    EXPECT_EQ(bar->msgInputTxt->text(), left);
  }
}

TEST_F(InputBar, TakesRepliesAndFacesFromItsPanel) {
  bar->myChatTab->tabReplyListArrC->setItems({std::make_shared<QuickReply>("房子还在")});
  // Starts from voice input, so that opening the panel has to bring the text field back.
  tap(*bar->voiceBtn);
  bar->msgInputTxt->setText("您好，");
  tap(*bar->changeChatTabBtn);
  EXPECT_EQ(bar->currentState(), "text");
  ASSERT_TRUE(bar->chatTabShown());
  stage->tap(middle(*bar->myChatTab->tabReplyList->rowAt(0)));
  frames(2);
  EXPECT_EQ(bar->msgInputTxt->text(), "您好，房子还在");
  EXPECT_TRUE(bar->msgInputTxt->focused());
  EXPECT_FALSE(bar->chatTabShown());  // closed, since the keyboard takes its place

  tap(*bar->changeChatTabBtn);
  tap(*bar->myChatTab->face_rbtn);
  const FacePage& faces = *bar->myChatTab->tabFaceView;
  stage->tap(faces.toStage({faces.width() * 0.22, faces.height() * 0.1}));
  EXPECT_EQ(bar->msgInputTxt->text(), "您好，房子还在/sj");
  EXPECT_TRUE(bar->chatTabShown());
  bar->msgInputTxt->setText("看https://a.example/123.shtml");
  bar->addFaceHandle("/hh");
  EXPECT_EQ(bar->msgInputTxt->text(), "看https://a.example/123.shtml /hh") << "no part of the address";

  // The panel has no page for pictures. A tap on the picture button dispatches an event, and switches the panel from
  // the faces back to the quick replies.
  int asked = 0;
  bar->myChatTab->addEventListener(ChatTab::EVENT_CLICK_SELECTIMAGE, Listener([&](EventObject&) { ++asked; }));
  // Pressing is enough; the event does not wait for the release.
  stage->touchDown(middle(*bar->myChatTab->pic_rbtn));
  EXPECT_EQ(asked, 1);
  EXPECT_EQ(bar->myChatTab->currentState(), ChatTab::REPLY);
}
