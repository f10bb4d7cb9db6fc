// Tests the Eye, which looks during other tests for faults that a merchant would notice. Breaks each of its rules.
#include <gmock/gmock.h>

#include "driver/Sight.h"
#include "driver/actions/Road.h"
#include "driver/eye/Eye.h"
#include "localserver/World.h"
#include "localserver/chat/ChatServer.h"
#include "runtime/TextField.h"
#include "services/calls/RelayCalls.h"
#include "services/membership/OwnPosts.h"
#include "sql/SQLConnect.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"
#include "ui/component/Button.h"
#include "ui/component/TextInput.h"
#include "ui/component/View.h"
#include "ui/component/ViewNavigator.h"
#include "ui/styles/views/ButtonStyles.h"
#include "ui/styles/views/InputStyles.h"

namespace velmora {
namespace {

using testing::HasSubstr, testing::Not;

TEST(Bookkeeper, FindsWhatIsToldWronglyOrDoneTwice) {
  Driver app({.dpi = 160});
  app.logIn(demo::OTHER);
  Eye eye(app);
  RelayCalls relay;
  const localserver::Route calls = app.server["/external/velmorarefresh/"];
  const auto refresh = [&](const QString& words) {
    app.wait(5);  // until the former hint has disappeared
    postRefresh(relay, localserver::demo::FURNITURE[0], [words](const auto&) { showSuccess(words); });
    app.wait(1);
    return eye.close().join('\n').toStdString();
  };
  EXPECT_EQ(refresh("刷新成功"), "");
  calls.next().refuse(0, "余额不足");
  EXPECT_EQ(refresh("余额不足"), "");
  calls.next().refuse(0, "余额不足");
  EXPECT_THAT(refresh("刷新成功"), HasSubstr("no such call was taken"));
  EXPECT_THAT(refresh("刷新失败"), HasSubstr("never told what was done"));

  app.wait(5);
  calls.next().hold();
  postRefresh(relay, localserver::demo::FURNITURE[0], [](const auto&) {});
  EXPECT_THAT(refresh("刷新成功"), HasSubstr("done twice"));

  // A hint that no answer has come does not allow the app to make the change again unasked. The Eye still complains.
  app.wait(5);
  calls.next().hold();
  postRefresh(relay, localserver::demo::FURNITURE[0], [](const auto&) {});
  showWarning("刷新还没有收到回复");
  EXPECT_THAT(refresh("刷新成功"), HasSubstr("done twice"));

  // After a garbled answer, too, the Eye complains if the app makes the same change again, unless the merchant has
  // touched the screen in between.
  app.wait(5);
  calls.next().garble(1);
  postRefresh(relay, localserver::demo::FURNITURE[0], [](const auto&) {});
  EXPECT_THAT(refresh("刷新成功"), HasSubstr("done twice"));
}

TEST(Bookkeeper, NeedsNoWordOfARunThatIsSeenWhereItBegan) {
  Driver app({.dpi = 160});
  app.logIn(demo::RECRUITER);
  Eye eye(app);
  app.server["hire.batchdooptimized"].hold();
  followRoad(app, "管理 > 一键优化");
  app.wait(3);
  while (app.screen() != "MainInterface") app.back();
  app.tap("消息");
  app.wait(200);
  EXPECT_EQ(eye.takeFindings(), QStringList());
  EXPECT_GT(eye.userActionCount(), 0);
  app.tap("管理");
  app.see("亲，再次检测试下吧！");
}

class PlainForm : public View {
 public:
  const std::shared_ptr<TextInput> title = std::make_shared<TextInput>(views::PostTextInputStyle, "标题");
  const std::shared_ptr<TextInput> note = std::make_shared<TextInput>(views::PostTextInputStyle, "补充");

 protected:
  void createChildren() override {
    View::createChildren();
    addElement(title);
    title->move(0, 200);
    title->setPercentWidth(100);
    addElement(note);
    note->move(0, 300);
    note->setPercentWidth(100);
    add<Button>(views::LoginButtonStyle, "提交")->move(0, 400);
  }
  QString leaveQuestion() const override { return title->text().isEmpty() ? "" : "是否放弃？"; }
};

class OpenEye : public testing::Test {
 protected:
  OpenEye() {
    app.logIn(demo::OTHER);
    eye.emplace(app);
  }

  PlainForm& openForm() {
    const auto form = std::make_shared<PlainForm>();
    ViewNavigator::instance().pushView(form);
    app.rest();
    return *form;
  }
  // Acts as if the app had sent this call.
  void send(const QString& text, const char* name = "/leavewordsubmit/") {
    const localserver::Call call{.name = name, .values = {{"content", text}}, .uid = demo::OTHER.uid};
    app.server.calls.onReceive(call, {});
    const auto witness = app.server.calls.onChange(call, {});
    witness.served(true);
    witness.answered();
  }
  std::string wrong() {
    app.wait(3);
    return eye->takeFindings().join('\n').toStdString();
  }

  Driver app{{.dpi = 160}};
  std::optional<Eye> eye;
};

TEST_F(OpenEye, FindsASuccessThatIsNoneOrOfSomethingElse) {
  openForm();
  app.type("标题", "第一稿");
  app.tap("提交");
  send("第一稿");
  showSuccess("信息已提交");
  EXPECT_EQ(wrong(), "");
  app.wait(5);
  showSuccess("信息已提交");
  EXPECT_THAT(wrong(), HasSubstr("no such call was taken"));

  app.tap("提交");
  send("第一稿");
  app.type("第一稿", "第二稿");
  app.tap("提交");
  showPassingHint("信息已提交", true);
  EXPECT_THAT(wrong(), HasSubstr("what he has corrected since never went out"));
}

TEST_F(OpenEye, FindsACorrectionFromAnotherScreenThatNeverWentOut) {
  PlainForm& form = openForm();
  const auto correct = [&](const QString& text, bool isTakenOver) {
    app.type("标题", "第一稿");
    app.tap("提交");
    send("第一稿");
    openForm();
    app.type("标题", text);
    ViewNavigator::instance().popView();
    app.rest();
    if (isTakenOver) form.title->setText(text);
    app.tap("提交");
    showPassingHint("信息已提交", true);
    const std::string found = wrong();
    form.title->setText("");
    app.wait(5);
    return found;
  };
  EXPECT_THAT(correct("随时看房", false), Not(HasSubstr("what he has corrected")));
  EXPECT_THAT(correct("第二稿", true), HasSubstr("what he has corrected since never went out"));
}

TEST_F(OpenEye, TakesNoNumberFromElsewhereForACorrection) {
  openForm();
  app.type("补充", "13800001002");
  app.type("标题", "第一稿");
  app.tap("提交");
  send("第一稿");
  openForm();
  app.type("标题", "2");
  ViewNavigator::instance().popView();
  app.rest();
  app.tap("提交");
  showPassingHint("信息已提交", true);
  EXPECT_EQ(wrong(), "");
}

TEST_F(OpenEye, KnowsACorrectionThatWentOutAfterAQuestion) {
  openForm();
  app.type("标题", "第一稿");
  app.tap("提交");
  send("第一稿");
  app.type("第一稿", "第二稿");
  app.tap("提交");
  AlertView::ask("确定仍要提交吗？", [] {});
  app.tap("确定");
  send("第二稿");
  for (int ends = 0; ends < 2; ++ends) {
    showPassingHint("信息已提交", true);
    EXPECT_EQ(wrong(), "");
    app.wait(5);
  }
}

TEST_F(OpenEye, KnowsWhichOfSeveralCallsAreMeant) {
  send("推广", "/business/advt/commitadvt");
  send("推送", "/cancelpromote");
  for (const char* words : {"取消优先推送设置成功", "操作成功", "0条刷新成功\n2条还没有收到回复"}) {
    showSuccess(words);
    EXPECT_EQ(wrong(), "");
    app.wait(5);
  }
  showSuccess("操作成功");
  EXPECT_THAT(wrong(), HasSubstr("no such call was taken"));
}

TEST_F(OpenEye, BelievesALateSuccessOnlyOfWhatMayStillBeUnknown) {
  const auto tellLate = [this] {
    app.wait(300);
    showSuccess("信息已提交");
    // Touch the screen, since the test may send another change after this. The Eye complains about changes that the app
    // sends long after the merchant's last input.
    app.touch({app.stage().width() / 2, 5});
    return wrong();
  };
  send("第一稿");
  app.wait(30);
  showWarning("刷新还没有收到回复");
  EXPECT_THAT(tellLate(), HasSubstr("no such call was taken"));

  // The Eye accepts this late success. The hint that no answer has come was shown after the answer. But hints sometimes
  // have to wait until others were read, so this one may still concern the answered call.
  send("第二稿");
  showWarning("提交还没有收到回复");
  EXPECT_EQ(tellLate(), "");

  // The Eye does not accept this late success, and complains as if there were no call for it. The answer has come 5
  // seconds after the hint about the missing answer, so the app should have reported the success at once.
  const localserver::Call call{.name = "/leavewordsubmit/", .uid = demo::OTHER.uid};
  const auto witness = app.server.calls.onChange(call, {});
  showWarning("提交还没有收到回复");
  app.wait(5);
  witness.answered();
  EXPECT_THAT(tellLate(), HasSubstr("no such call was taken"));
}

TEST_F(OpenEye, FindsWhatGoesOutLongAfterHeWished) {
  app.wait(300);
  send("第一稿", "/refresh");
  EXPECT_THAT(wrong(), HasSubstr("he did nothing for 300"));
}

TEST_F(OpenEye, FindsWhatIsTypedAndLostOrSentAlthoughItWasGivenUp) {
  PlainForm& form = openForm();
  app.type("标题", "第一稿");
  app.wait(3);
  form.title->setText("");
  EXPECT_THAT(wrong(), HasSubstr("nowhere any more: \"第一稿\""));

  app.type("标题", "第二稿");
  app.tap("提交");
  const auto question = std::make_shared<AlertView>();
  question->setAlertText("是否放弃？");
  question->setButtonsData({{"放弃", {[] { ViewNavigator::instance().popView(); }}}});
  question->show();
  app.tap("放弃");
  EXPECT_EQ(wrong(), "");
  send("第二稿");
  EXPECT_THAT(wrong(), HasSubstr("he has given up \"第二稿\""));
}

TEST_F(OpenEye, FindsWhatIsLostAfterHeHasTouchedItAndTypedElsewhere) {
  PlainForm& form = openForm();
  app.type("标题", "第一稿");
  app.touch({app.stage().width() / 2, app.stage().height() - 100});  // beside the field
  app.type("补充", "随时看房");
  form.title->setText("");
  EXPECT_THAT(wrong(), HasSubstr("nowhere any more: \"第一稿\""));

  app.type("标题", "第二稿");
  app.tap("第二稿");
  app.type("随时看房", "拎包入住");
  form.title->setText("");
  EXPECT_THAT(wrong(), HasSubstr("nowhere any more: \"第二稿\""));
}

TEST_F(OpenEye, FindsWhatIsLostOnTheWayToAnotherScreen) {
  const auto lose = [this](const QString& takenOver, bool closesBoth) {
    PlainForm& below = openForm();
    openForm();
    app.type("标题", "第一稿");
    below.title->setText(takenOver);
    ViewNavigator::instance().popView();
    app.rest();
    closesBoth ? ViewNavigator::instance().popView() : below.title->setText("");
    return wrong();
  };
  EXPECT_EQ(lose("第一稿", true), "");
  EXPECT_THAT(lose("第一稿", false), HasSubstr("nowhere any more: \"第一稿\""));
  EXPECT_THAT(lose("", true), HasSubstr("nowhere any more: \"第一稿\""));
}

TEST_F(OpenEye, FindsWhatIsDeletedThoughHeHasSaidNo) {
  const auto lose = [this](const QString& answer) {
    openForm();
    app.type("标题", "第一稿");
    CustomKeyValueProxy::getInstance().insert("draft", "第一稿");
    ViewNavigator::instance().popView();
    app.wait(3);
    AlertView::ask("确定要删除？", [] {});
    answer.isEmpty() ? void(app.back()) : app.tap(answer);
    CustomKeyValueProxy::getInstance().deleteInfo("draft");
    app.wait(3);
    send("第二稿");
    return wrong();
  };
  EXPECT_THAT(lose("确定"), Not(HasSubstr("nowhere any more")));
  for (const char* no : {"取消", ""}) EXPECT_THAT(lose(no), HasSubstr("nowhere any more: \"第一稿\"")) << no;
}

TEST_F(OpenEye, FindsWhatDisturbsHim) {
  openForm();
  app.type("标题", "第一稿");
  EXPECT_EQ(wrong(), "");
  app.stage().setFocus(nullptr);
  EXPECT_THAT(wrong(), HasSubstr("takes the keyboard while he types"));
  const auto cover = [this] {
    openForm();
    app.stage().setFocus(nullptr);
    ViewNavigator::instance().popView();
    app.rest();
    return wrong();
  };
  EXPECT_EQ(cover(), "");  // the same loss as before
  app.type("第一稿", "第二稿");
  EXPECT_THAT(cover(), HasSubstr("takes the keyboard while he types \"第二稿\""));
  app.back();

  app.server.get<localserver::ChatServer>().customers.say(demo::LIN, demo::OTHER.uid, "在吗？");
  app.tap("消息");
  app.see("在吗？");
  const Sight::Thing row = Sight(app.stage()).seen("在吗？").front();
  // The Eye takes a text in a list row for a button if it listens to clicks.
  row.element->addEventListener(TouchEvent::CLICK, [](EventObject&) {});
  for (Element* one = row.element; one; one = one->parent()) one->mouseEnabled = one->mouseChildren = true;
  app.stage().touchDown(row.middle());
  dynamic_cast<TextLabel&>(*row.element).setText("想租两居");
  app.stage().touchUp(row.middle());
  EXPECT_THAT(wrong(), HasSubstr("he has pressed"));
}

TEST_F(OpenEye, FindsRequestsThatGoInCircles) {
  for (int i = 0; i < 40; ++i) app.server.calls.onReceive({.name = "/list", .values = {{"page", "2"}}}, {});
  EXPECT_THAT(wrong(), HasSubstr("again and again: /list"));
}

TEST_F(OpenEye, FindsATalkOutOfItsOrder) {
  auto& customers = app.server.get<localserver::ChatServer>().customers;
  for (const char* words : {"在吗？", "想租两居"}) {
    customers.say(demo::LIN, demo::OTHER.uid, words);
    app.wait(1);
  }
  EXPECT_EQ(wrong(), "");
  SQLConnect::getInstance().sqlConnect_private().write(
      "UPDATE msglog SET id = id + 100 WHERE id = (SELECT max(id) - 1 FROM msglog)");
  EXPECT_THAT(wrong(), HasSubstr("\"在吗？\""));
}

// The Eye reads only the newest rows of the message log. When an old conversation moves there, the Eye must not take
// its messages for new ones.
TEST_F(OpenEye, KnowsAnOldTalkAgain) {
  SqlDatabase& log = SQLConnect::getInstance().sqlConnect_private();
  const auto store = [&](int uid, int id, bool isOwn) {
    log.write("INSERT INTO msglog(uid, msgid, content, isrecrived) VALUES (?, ?, '<msg/>', ?)", uid, id, isOwn);
    EXPECT_EQ(wrong(), "");
  };
  store(1, 1, false);
  store(1, 2, true);
  for (int id = 3; id < 302; ++id) store(2, id, false);
  log.write("UPDATE msglog SET id = id + 1000 WHERE uid = 1");
  EXPECT_EQ(wrong(), "");
}

}  // namespace
}  // namespace velmora
