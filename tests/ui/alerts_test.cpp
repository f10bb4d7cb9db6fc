/*
 * Tests messages, questions and input dialogs on a stage whose clock the tests advance themselves.
 * A test opens a window through the pop-up manager or one of the hint singletons, lets time pass,
 * taps or presses a key, and then checks the open windows, the focus and the callbacks noted in
 * the fixture. The manager and the hints outlive a test, so the fixture cleans up after each one.
 * A question that comes by itself ignores early taps, which is why many tests wait a second before
 * they tap a button.
 */
#include "UiTest.h"
#include "model/UserSession.h"
#include "mvc/ResultCode.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"
#include "ui/alerts/IMPromptWindowEvent.h"
#include "ui/alerts/InputAlertView.h"
#include "ui/alerts/OnceRead.h"
#include "ui/alerts/PassingHint.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/widgets/ConfirmPushTime.h"
#include "ui/widgets/LoadingWindow.h"

using namespace velmora;
using testing::ElementsAre;

namespace {

class Alerts : public UiTest {
 protected:
  // Runs before the base destructor takes the stage away, so the windows are closed while there
  // still is one. The manager is a singleton and would otherwise carry them into the next test.
  ~Alerts() override { popUps.cleanPool(); }

  static void tap(const Element& element) {
    element.stage()->tap(element.toStage({element.width() / 2, element.height() / 2}));
  }
  // Relies on the window under test leaving this corner of the stage free.
  void tapBackground() { stage->tap({5, 5}); }
  std::shared_ptr<AlertView> alert(const QString& text) {
    const auto made = std::make_shared<AlertView>();
    made->setAlertText(text);
    return made;
  }
  // Makes a callback that records its name, with " too early" added if a window is still open when
  // it runs. Comparing with the bare name thus checks the order as well: "first" and not "first
  // too early".
  std::function<void()> note(const char* what) {
    return [this, what] { called.push_back(what + std::string(popUps.numWindows() ? " too early" : "")); };
  }

  PopUpManager& popUps = PopUpManager::getInstance();
  TinyAlertView& hint = TinyAlertView::instance();
  PassingHint& passing = PassingHint::instance();
  std::vector<std::string> called;
};

// The cast is unchecked, so this holds only while all children of the button row are of type
// Button.
std::vector<QString> captions(const AlertView& alert) {
  std::vector<QString> all;
  for (int i = 0; i < alert.promptButtons->numChildren(); ++i)
    all.push_back(static_cast<Button&>(*alert.promptButtons->childAt(i)).text());
  return all;
}

}  // namespace

TEST_F(Alerts, AHintIsPlainUnlessItsCallerSaysOtherwise) {
  const QString lines = "一<br>二<br>三";
  hint.showMarkedUpHint(lines, "warn");
  frames(2);
  // The height of three real lines is the measure for the rest of the test. With the tags shown as
  // plain characters the text needs about one line, hence less than half of it.
  const double threeLines = hint.prompLabel->height();
  hint.showHint(lines, "warn");
  frames(2);
  EXPECT_LT(hint.prompLabel->height(), threeLines / 2);
  hint.closeHint();
  // showWarning() reads the <br> as a line break: its text may come from a server, and servers send markup.
  showWarning(lines);
  frames(2);
  EXPECT_EQ(hint.prompLabel->height(), threeLines);
}

// The same say() has two forms. Without a key or tap behind it, the message passes by and the
// field keeps the focus; as the answer to the Enter key it opens a window, which gives the focus
// back when it closes.
TEST_F(Alerts, WhatIsOnlyToldLeavesHimTheKeyboardAndAQuestionGivesItBack) {
  const auto screen = std::make_shared<View>();
  const auto field = screen->add<TextField>();
  navigator->pushView(screen, MotionType::NONE);
  seconds(1);
  field->setFocus();
  field->insertText("35");
  for (const auto& tell : {showWarning, showSuccess, AlertView::say}) {
    tell("刷新成功");
    frames(2);
    EXPECT_TRUE(field->focused());
    EXPECT_EQ(popUps.numWindows(), 0);
    EXPECT_THAT(passing.texts(), ElementsAre("刷新成功"));
    // Waits the passing hint out, so that the next round cannot find the text of this one.
    seconds(3);
  }
  field->addEventListener(TextField::ENTER, Listener([](EventObject&) { AlertView::say("请输入查询条件。"); }));
  field->pressKey(Qt::Key_Return);
  EXPECT_EQ(popUps.numWindows(), 1) << "the answer to his key";
  back();
  seconds(1);
  EXPECT_TRUE(field->focused());
  // No key is being handled here, so the message passes by again. Its "<" is expected as the
  // full-width "＜", which no longer opens a tag.
  AlertView::say("<b>三");
  frames(2);
  EXPECT_THAT(passing.texts(), ElementsAre("＜b>三"));
  const auto question = alert("有新版本");
  question->setButtonsData({{"取消"}, {"确定"}});
  question->show();
  seconds(1);
  EXPECT_FALSE(field->focused());
  back();
  seconds(1);
  EXPECT_TRUE(field->focused());
}

// Each round puts a question over a dialog with typed text, closes it in a different way, and
// expects the dialog to have its text and focus back.
TEST_F(Alerts, AQuestionThatComesByItselfLeavesHimTheDialogBelow) {
  const auto dialog = std::make_shared<DIYAlertView>();
  popUps.showWindow(dialog);
  frames(2);
  dialog->content->insertText("您好");
  const auto question = [&] {
    const auto shown = alert("有新版本");
    shown->setButtonsData({{"取消"}, {"确定"}});
    shown->show(PopUpManager::POPUP_ALIGN_MIDDLE, PopUpManager::MOTION_NONE, /*closeOnBackgroundClick=*/true);
    frames(2);
    return shown;
  };
  const std::function<void(const AlertView&)> ways[] = {
      [this](auto&) { back(); }, [this](auto&) { tapBackground(); },
      [](const AlertView& shown) { tap(*shown.promptButtons->childAt(0)); }};
  for (const auto& putAway : ways) {
    const auto shown = question();
    EXPECT_FALSE(dialog->content->focused());
    // These taps come right after the question has appeared, so they were meant for something else.
    tap(*shown->promptButtons->childAt(0));
    tapBackground();
    back();
    // A touch that begins too early must not count even if it ends a second later, when a new tap
    // would be accepted.
    stage->touchDown({5, 5});
    seconds(1);
    stage->touchUp({5, 5});
    EXPECT_TRUE(shown->parent());
    seconds(0.5);
    putAway(*shown);
    EXPECT_FALSE(shown->parent());
    EXPECT_TRUE(dialog->content->focused());
    EXPECT_EQ(dialog->content->text(), "您好");
    // The dialog was shown without closeOnBackgroundClick, so the same tap that can close the
    // question leaves it open.
    tapBackground();
    EXPECT_TRUE(dialog->parent());
    // The next round needs the focus in the field again, wherever the background tap has left it.
    dialog->content->setFocus();
  }

  // This question opens while the user's own tap is being handled, so its button works after two
  // frames, without the wait needed above.
  std::shared_ptr<AlertView> asked;
  dialog->addEventListener(TouchEvent::CLICK, Listener([&](EventObject&) { asked = question(); }));
  tap(*dialog->titleLabel);
  tap(*asked->promptButtons->childAt(0));
  EXPECT_EQ(popUps.numWindows(), 0);
}

// Passing hints let taps through to the window below, are shown in batches when there are many,
// and stop their clock while the app is in the background.
TEST_F(Alerts, WhatPassesByTakesNothingAndIsReadWhole) {
  const auto sheet = std::make_shared<AlertPanel>();
  sheet->setHeight(1000);
  sheet->setWidth(700);
  sheet->addEventListener(TouchEvent::CLICK, Listener([&](EventObject&) { called.push_back("sheet"); }));
  popUps.showWindow(sheet);
  seconds(1);
  QStringList ends;
  for (int car = 1; car <= 40; ++car) ends += QString("“车%1”刷新失败，余额不足").arg(car);
  for (const QString& end : ends) showPassingHint(end, false);
  // A text that is already waiting is not queued again: the list read below must equal the 40
  // different texts.
  showPassingHint(ends.back(), false);
  frames(2);
  EXPECT_LT(passing.texts().size(), 40) << "they would cover the screen";
  tap(passing);
  EXPECT_THAT(called, ElementsAre("sheet"));
  QStringList read = passing.texts();
  // Looks once a second and adds the whole batch when it has changed. The result equals the input
  // only if the batches follow in order without overlap; a batch shown for less than a second
  // could be missed.
  while (passing.stage()) {
    const QStringList before = passing.texts();
    seconds(1);
    if (passing.texts() != before) read += passing.texts();
  }
  EXPECT_EQ(read, ends);
  EXPECT_TRUE(sheet->parent());

  // The app is in the background.
  called.clear();
  navigator->appIsActivate = false;
  showPassingHint("刷新失败", false);
  onceRead([this] { called.push_back("read"); });
  // Much longer than a hint stays on the screen, so the hint found afterwards shows that this time
  // was not counted.
  seconds(59.5);
  navigator->appIsActivate = true;
  // The test sets the flag and sends the event to bring the app back. From then on the hint is
  // still there after one second and gone after two.
  stage->dispatchEvent(EventObject(Stage::ACTIVATE));
  seconds(1);
  EXPECT_THAT(passing.texts(), ElementsAre("刷新失败"));
  EXPECT_TRUE(called.empty());
  seconds(1);
  EXPECT_FALSE(passing.stage());
  // The callback given to onceRead() waits for the hint to go: it had not run while the hint was
  // up.
  seconds(2);
  EXPECT_THAT(called, ElementsAre("read"));

  showPassingHint("刷新失败", false);
  UserSession::instance().end();
  EXPECT_FALSE(passing.stage()) << "the next merchant would read it";
}

// The first hint ignores taps and is given 21 seconds. The second replaces it after 20, so a
// leftover timer would close it about one second in; it must still show after 1.9 seconds and be
// gone after 2.1.
TEST_F(Alerts, ABusyHintWaitsAndTheNextHintHasItsFullTime) {
  hint.showHint("正在更新房源信息...", "normal", 21, false);
  frames(2);
  tap(hint);
  tapBackground();
  seconds(20);
  EXPECT_TRUE(hint.showing());
  EXPECT_EQ(hint.currentState(), "normal");
  hint.showHint("更新成功", "success");
  seconds(1.9);
  EXPECT_TRUE(hint.showing());
  seconds(0.2);
  EXPECT_FALSE(hint.showing());
  hint.closeHint();  // does nothing, since the hint has closed already
}

TEST_F(Alerts, AHintAnswersHisTapAndClosesByItselfOrByTheNextOne) {
  const auto screen = std::make_shared<View>();
  const auto field = screen->add<TextField>();
  const auto button = screen->add<AlertPanel>();
  button->setSize(100, 100);
  button->addEventListener(TouchEvent::CLICK, Listener([&](EventObject&) {
                             called.push_back("sent");
                             showWarning("您还没有输入发布内容，请先输入内容，再选择城市，最后点发布");
                           }));
  navigator->pushView(screen, MotionType::NONE);
  seconds(1);
  // Four ways to end the hint: a tap on it, a tap beside it, the back key, or time. The last adds
  // 1.1 seconds to the 0.9 already gone, two seconds in all.
  const std::function<void()> ways[] = {[this] { tap(hint); }, [this] { tapBackground(); }, [this] { back(); },
                                        [] { seconds(1.1); }};
  for (const auto& close : ways) {
    field->setFocus();
    tap(*button);
    seconds(0.1);
    tap(*button);  // the second tap of a double tap
    seconds(0.8);
    EXPECT_TRUE(hint.showing());
    close();
    EXPECT_FALSE(hint.showing() || passing.stage());
    EXPECT_EQ(popUps.numWindows(), 0);
    // The back key must close the hint without also leaving the screen.
    EXPECT_EQ(navigator->currentView(), screen);
    // A single "sent" shows that neither the second tap of the double tap nor the closing tap
    // reached the button. The exchange also empties the list for the next round.
    EXPECT_THAT(std::exchange(called, {}), ElementsAre("sent"));
    seconds(1);
  }
  // A message that comes while the user reads the hint is shown as a passing hint.
  tap(*button);
  showSuccess("刷新成功");
  EXPECT_EQ(hint.currentState(), "warn");
  EXPECT_THAT(passing.texts(), ElementsAre("刷新成功"));
}

// A hint takes the place of an open alert without running its button function. An alert shown
// after the hint must outlast the time the hint had left.
TEST_F(Alerts, AHintReplacesAnAlertButItsTimeNeverEndsOne) {
  const auto below = alert("确定要删除吗？");
  below->setButtonsData({{"确定", {note("deleted")}}});
  below->show();
  hint.showHint("网络不给力", "warn");
  frames(2);
  EXPECT_TRUE(hint.showing());
  EXPECT_FALSE(below->parent());

  const auto above = alert("有新版本");
  above->setButtonsData({{"取消"}, {"确定"}});
  above->show();
  seconds(3);
  EXPECT_FALSE(hint.showing());
  EXPECT_EQ(popUps.numWindows(), 1);
  EXPECT_TRUE(above->parent());
  EXPECT_TRUE(called.empty());
}

TEST_F(Alerts, ALongMessageLeavesTheButtonsInTheWindow) {
  // A small stage and a message of 40 × 10 = 400 characters: the window must stay between 0 and
  // 680, with its button still open to a tap.
  stage->setSize(532, 680);
  const auto shown = alert(QString("余额不足，请先充值。").repeated(40));
  shown->show();
  seconds(1);
  const Element& buttons = *shown->promptButtons;
  EXPECT_GE(shown->toStage({0, 0}).y(), 0);
  EXPECT_LE(buttons.toStage({0, buttons.height()}).y(), 680);
  tap(*buttons.childAt(0));
  EXPECT_EQ(popUps.numWindows(), 0);
}

TEST_F(Alerts, EachButtonRunsItsOwnFunctionsOnceTheLayerIsEmpty) {
  // Gives four buttons, of which the first three are shown. Two share a caption, so the functions
  // have to be found by position and not by text.
  const auto tapButton = [&](int index) {
    const auto shown = alert("发送失败");
    shown->setButtonsData(
        {{"重试", {note("first"), note("then")}}, {"重试", {note("second")}}, {"取消"}, {"更多", {note("none")}}});
    shown->show();
    seconds(1);
    EXPECT_THAT(captions(*shown), ElementsAre("重试", "重试", "取消"));
    tap(*shown->promptButtons->childAt(index));
    EXPECT_EQ(popUps.numWindows(), 0);
    return std::exchange(called, {});
  };
  EXPECT_THAT(tapButton(0), ElementsAre("first", "then"));
  EXPECT_THAT(tapButton(1), ElementsAre("second"));
  EXPECT_THAT(tapButton(2), ElementsAre());
}

TEST_F(Alerts, AnAlertHasAButtonAndGrowsWithItsMessage) {
  const auto small = alert("密码错误");
  small->show();
  frames(2);
  // No button data was set, so the alert supplies one button itself; changedDefaultButtonData()
  // then changes the caption of the open alert.
  EXPECT_THAT(captions(*small), ElementsAre("确定"));
  EXPECT_EQ(small->width(), 620);
  EXPECT_NEAR(small->height(), 250, 8);
  small->changedDefaultButtonData("知道了");
  EXPECT_THAT(captions(*small), ElementsAre("知道了"));
  seconds(1);
  tap(*small->promptButtons->childAt(0));
  EXPECT_EQ(popUps.numWindows(), 0);

  const auto large = alert(QString("密码可能已经泄露，请尽快修改。").repeated(8));
  large->show();
  frames(3);
  EXPECT_GT(large->height(), 400);
  // The message area is at least 120 higher than its label and the buttons start 1 below it, so
  // both move down as the text grows.
  EXPECT_GE(large->prompt->height(), large->prompLabel->height() + 120);
  EXPECT_EQ(large->promptButtons->y(), large->prompt->height() + 1);
}

TEST_F(Alerts, TheInputAlertGivesTheTextAsTyped) {
  std::vector<QString> texts;
  const auto ask = [&](const QString& text) {
    const auto input = std::make_shared<DIYAlertView>();
    input->initElement(
        "添加好友", [&](const QString& given) { texts.push_back(given); }, note("cancelled"));
    input->content->setText(text);
    popUps.showWindow(input);
    frames(2);
    EXPECT_TRUE(input->content->focused()) << "what he types at once is lost";
    seconds(1);
    return input;
  };
  tap(*ask("")->okButton);
  tap(*ask(" 您好\n")->okButton);
  tap(*ask("不要了")->cancelButton);
  // The back key runs neither function: texts keeps its two entries and called its single
  // "cancelled".
  ask("按返回键");
  back();
  EXPECT_THAT(texts, ElementsAre("", " 您好\n"));
  EXPECT_THAT(called, ElementsAre("cancelled"));
}

TEST_F(Alerts, TheInputAlertRisesAboveTheKeyboard) {
  const auto input = std::make_shared<InputAlertView>();
  popUps.showWindow(input);
  frames(2);
  input->content->setFocus();
  stage->setSoftKeyboardRect({0, 700, 720, 580});
  seconds(0.5);
  // The dialog needs 520 + 240 + 20 = 780, but the keyboard begins at 700, so it moves to -80.
  // With the keyboard at 800 there is room enough and it stays at 0.
  EXPECT_EQ(input->total->y(), 700 - (520 + 240 + 20));
  stage->setFocus(nullptr);
  stage->setSoftKeyboardRect({});
  seconds(0.5);
  EXPECT_EQ(input->total->y(), 0);
  input->content->setFocus();
  stage->setSoftKeyboardRect({0, 800, 720, 480});  // the keyboard begins below the dialog anyway
  seconds(0.5);
  EXPECT_EQ(input->total->y(), 0);
}

TEST_F(Alerts, DialogsReportTheirEnd) {
  std::vector<int> days;
  const auto hear = [&](EventObject& event) {
    const auto& data = static_cast<IMPromptWindowEvent&>(event).data;
    // Given a pointer, any_cast returns null instead of throwing when the event carries no choice;
    // such an end is noted as 0.
    const auto* choice = std::any_cast<PushTimeChoice>(&data);
    days.push_back(choice ? choice->pushtime : 0);
    if (choice) {
      EXPECT_EQ(std::any_cast<int>(choice->data), 42);
    }
  };
  const auto pushTime = std::make_shared<ConfirmPushTime>();
  pushTime->data = 42;
  pushTime->addEventListener(IMPromptWindowEvent::CLOSE, Listener(hear));
  popUps.showWindow(pushTime);
  seconds(1);
  tap(*pushTime->pushTimeLst->rowAt(3));
  EXPECT_THAT(days, ElementsAre(5));
  tap(*pushTime->cancelBtn);
  popUps.cleanPool();
  // One window can report CLOSE several times: first the choice, then two ends without one from
  // cancelling and cleaning the pool. Listeners have to cope with repeats.
  EXPECT_THAT(std::exchange(days, {}), ElementsAre(5, 0, 0));

  const auto loading = std::make_shared<LoadingWindow>("正在检测新版本...");
  loading->addEventListener(IMPromptWindowEvent::CLOSE, Listener(hear));
  popUps.showWindow(loading);
  seconds(1);
  tap(*loading->okBtn);
  hint.showHint("已是最新版本", "success");
  EXPECT_THAT(days, ElementsAre(0, 0));
}
