#include "BoardStory.h"
#include "car/board/form/ErrorTipsForCar.h"
#include "forms/publication/PublicationTypeData.h"
#include "localserver/line/IMServer.h"
#include "platform/Invocation.h"
#include "sql/proxy/PublishProxy.h"
#include "ui/component/TextInput.h"
#include "ui/imcomponents/IMTextArea.h"

namespace velmora {
namespace {

class UrgentForm : public BoardStory {
 protected:
  static constexpr char FORM[] = "JJPublishView";

  void write(const QString& text) { type(a<IMTextArea>(), text); }
  void setName(const QString& name) { type(a<TextInput>().nth(0), name); }
  void setNumber(const QString& number) { type(a<TextInput>().nth(1), number); }
  // Chooses 广州.
  void chooseCity() {
    tap("发布城市");
    pickProvince(2);
  }
  void fill(const QString& text) {
    write(text);
    chooseCity();
    setName("周经理");
    setNumber("13812345678");
  }
  void addPhoto(int width) {
    album += photo(width, 100);
    const int before = uploads();
    tap(shows("添加照片") ? Target("添加照片") : icon("gallery_add.png"));
    tap("从相册选择");
    waitUntil([&] { return uploads() > before; }, 60);
  }
  int uploads() { return int(std::ranges::count(server["/"].asked(), "/", &localserver::Call::name)); }
  QString publish() {
    tap("发布");
    return told();
  }
};

TEST_F(UrgentForm, JudgesItsFieldsInTheirOrder) {
  openBoard();
  PublishData longer;  // a text over the limit, saved by an earlier version of the app
  longer.msgId = "urgent_1";
  longer.uid = QString::number(demo::DEALER.uid);
  longer.type = PostCategory::URGENT;
  longer.data = QString::number(Board::WANT);
  longer.description = QString(201, u'车');
  ASSERT_TRUE(PublishProxy::getInstance().insertPublishData(longer));
  tap("发布急求");
  EXPECT_EQ(publish(), "内容字符已超出上限");
  write("");
  EXPECT_FALSE(shows("添加照片"));
  EXPECT_EQ(publish(), "您还没有输入发布内容");
  EXPECT_TRUE(shows(a<ErrorTipsForCar>()));
  write(QString(201, u'车'));
  EXPECT_EQ(hint(), "最多200个字符，多出的没有填入");
  EXPECT_FALSE(shows(a<ErrorTipsForCar>()));
  EXPECT_EQ(publish(), "您还没有选择发布城市");
  chooseCity();
  setName("Joe");
  EXPECT_EQ(publish(), "您还没有输入姓名");
  setName("一二三四五六");
  EXPECT_EQ(publish(), "请输入汉字（5个字以内）");
  setName("一二三四五");
  EXPECT_EQ(publish(), "您还没有输入手机号码");
  for (const char* number : {"17812345678", "1381234567", "138123456789"}) {
    setNumber(number);
    EXPECT_EQ(publish(), "请输入有效的手机号码");
  }
  EXPECT_EQ(server[FASTPOST].count(), 0);
}

TEST_F(UrgentForm, ASlowSellIsPublishedOnceWithThePhotosThatAreLeft) {
  openBoard();
  tap("急售");
  tap("发布急售");
  for (const int width : {101, 102, 103}) addPhoto(width);
  server["/"].next().hold();
  addPhoto(104);
  ASSERT_EQ(server["/"].held(), 1);
  tap("发布急求");
  tap(icon("delPhoto.png").nth(0));
  server["/"].release();
  tap("发布急售");
  fill("急售 a&b=c");

  server[FASTPOST].next().hold();
  tap("发布");
  wait(10);
  server[FASTPOST].release();
  EXPECT_EQ(told(), "信息正在审核中，请耐心等待");
  EXPECT_NE(screen(), FORM);
  EXPECT_EQ(board.notices.first().name, "周经理");
  ASSERT_EQ(server[FASTPOST].count(), 1);
  EXPECT_EQ(board.countOf(demo::DEALER.uid), 5);

  const localserver::Call sent = server[FASTPOST].last();
  QList<int> widths;
  for (const QString& path : sent.value("Pic").split('|')) {
    EXPECT_TRUE(path.endsWith("?postsourceid=20"));
    widths += QImage::fromData(server.get<localserver::WebServices>().poolPicture(path.section('?', 0, 0))).width();
  }
  EXPECT_EQ(widths, QList<int>({101, 102, 103}));
  QStringList fields;
  for (const char* name : {"Source", "DispLocalID", "Content", "Phone", "IsBiz", "PostSourceID", "jqjsleixing"})
    fields += sent.value(name);
  EXPECT_EQ(fields, QStringList({"21", "3", "急售 a&b=c", "13812345678", "true", "21", "678461"}));

  // The next form is filled in with the dealer's city, phone number and name.
  tap("发布急售");
  write("再来一台");
  EXPECT_EQ(publish(), "信息正在审核中，请耐心等待");
  for (const char* name : {"DispLocalID", "Phone", "name"})
    EXPECT_EQ(server[FASTPOST].last().value(name), sent.value(name));
}

TEST_F(UrgentForm, KeepsEverythingWhenThePostFails) {
  openBoard();
  tap("发布急求");
  fill("急求一台七座车");
  server[FASTPOST].next().say(R"({"respCode":1,"respData":"含有违禁词"})");
  EXPECT_EQ(publish(), "含有违禁词");
  see("急求一台七座车");

  // If the dealer leaves before the answer comes, the post still reaches the board, and the answer closes no other
  // screen.
  server[FASTPOST].next().hold();
  tap("发布");
  back();
  EXPECT_EQ(alert(), "");
  server[FASTPOST].release();
  waitUntil([this] { return board.notices.first().name == "周经理"; }, 8);
  wait(1);
  EXPECT_EQ(screen(), "CarQuickBusinessListView");

  tap("发布急求");
  write("再求一台");
  const int sent = server[FASTPOST].count();
  server.get<localserver::IMServer>().gone();
  wait(3);
  EXPECT_EQ(publish(), "网络不稳定，请稍后再试");
  EXPECT_EQ(server[FASTPOST].count(), sent);
}

TEST_F(UrgentForm, APostWhoseAnswerIsLateOrLostIsMadeOnce) {
  openBoard();
  tap("发布急求");
  fill("急求一台七座车");
  server[FASTPOST].next().hold();
  tap("发布");
  see("发布还没有收到回复，请先查看结果，再决定是否重试", 32);
  readHints();
  tap("发布");
  server[FASTPOST].release();
  see("“急求一台七座车”信息正在审核中，请耐心等待");
  tap("取消");
  tap("发布");
  EXPECT_EQ(alert(), "“急求一台七座车”已发布，确定再发布一条吗？");
  tap("取消");
  back();

  tap("发布急求");
  write("再求一台");
  server[FASTPOST].next().garble();
  EXPECT_EQ(publish(), "发布还没有收到回复，请先查看结果，再决定是否重试");
  tap("发布");
  EXPECT_TRUE(alert().endsWith("的发布没有收到回复，可能已经成功。确定仍要发布吗？"));
  tap("取消");

  // The app also asks before it sends a corrected text, since the unanswered post may be on the board already.
  write("再求两台");
  tap("发布");
  EXPECT_TRUE(alert().startsWith("“再求一台”")) << alert().toStdString();
  tap("取消");
  back();

  // The next form contains the correction, which was not sent. Even if the dealer replaces it by a third text, the app
  // must ask before it publishes that: the first text may be on the board already, although no readable answer has
  // come.
  tap("发布急求");
  see("再求两台");
  write("三求一台");
  tap("发布");
  EXPECT_TRUE(alert().startsWith("“再求一台”")) << alert().toStdString();
  tap("确定");
  EXPECT_EQ(told(), "信息正在审核中，请耐心等待");
  EXPECT_EQ(server[FASTPOST].count(), 3);
  EXPECT_EQ(board.countOf(demo::DEALER.uid), 7);
}

TEST_F(UrgentForm, WhatIsRefusedAfterHeHasLeftIsInTheNextFormUntilHeDeletesIt) {
  openBoard();
  tap("发布急求");
  fill("急求一台七座车");
  server[FASTPOST].next().say(R"({"respCode":1,"respData":"含有违禁词"})");
  server[FASTPOST].next().hold();
  tap("发布");
  back();
  tap("发布急求");
  EXPECT_FALSE(shows("急求一台七座车")) << "it is on its way";
  back();
  server[FASTPOST].release();
  see("“急求一台七座车”含有违禁词");
  readHints();

  restart();
  openBoard();
  tap("急售");
  tap("发布急售");
  wait(1);
  EXPECT_FALSE(shows("急求一台七座车")) << "he sells";
  back();
  tap("急求");
  tap("发布急求");
  see("急求一台七座车");
  see("周经理");
  write("");
  back();
  EXPECT_EQ(alert(), "");
  tap("发布急求");
  EXPECT_FALSE(shows("急求一台七座车"));

  write("再求一台");
  stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
  restart();  // the system has ended the app in the background
  openBoard();
  tap("发布急求");
  see("再求一台");
  fill("再求一台");
  EXPECT_EQ(publish(), "信息正在审核中，请耐心等待");
  tap("发布急求");
  wait(1);
  EXPECT_FALSE(shows("再求一台"));
}

TEST_F(UrgentForm, WhatHeHasLeftUnderTheOtherTabIsThere) {
  openBoard();
  tap("发布急求");
  tap("发布急售");
  write("急售一台七座车");
  stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
  restart();
  openBoard();
  tap("发布急求");
  EXPECT_FALSE(shows("急售一台七座车"));
  tap("发布急售");
  see("急售一台七座车");
  tap("发布急求");
  see("急售一台七座车");
  write("");
  for (int i = 0; i < 2; ++i) tap("发布急售");
  EXPECT_FALSE(shows("急售一台七座车")) << "he has deleted it";
}

TEST_F(UrgentForm, ACorrectionThatHeDoesNotSendAfterAllIsInTheNextForm) {
  openBoard();
  tap("发布急求");
  fill("急求一台七座车");
  server[FASTPOST].next().hold();
  tap("发布");
  see("发布还没有收到回复", 32);
  write("急求两台七座车");
  tap("发布");
  tap("取消");
  back();
  tap("发布急求");
  see("急求两台七座车");

  // Once the corrected post (two cars in place of one) is sent, the next form must be empty. It must also stay empty
  // when the app stops waiting for the answer to the first version.
  server[FASTPOST].next().hold();
  tap("发布");
  EXPECT_TRUE(alert().startsWith("“急求一台七座车”")) << alert().toStdString();
  tap("确定");
  back();
  wait(100);
  tap("发布急求");
  wait(1);
  EXPECT_FALSE(shows("急求两台七座车"));
}

TEST_F(UrgentForm, OnlyWhatStandsInTheFormGoesOutAndThatNeedsNoQuestion) {
  openBoard();
  tap("急售");
  tap("发布急售");
  fill("急售一台七座车");
  server["/"].next().hold();
  addPhoto(101);
  tap("发布");
  Invocation::tell({R"({"from":"mipush","messageType":"car_jiqiu_list"})"});
  see("管理急求");
  back();
  write("急售两台七座车");
  server["/"].release();
  see("内容已更改，没有发出，请重新提交");
  EXPECT_EQ(server[FASTPOST].count(), 0);

  readHints();
  server[FASTPOST].next().hold();
  tap("发布");
  see("发布还没有收到回复", 32);
  drag("发布城市", {0, -0.1});
  server[FASTPOST].release();
  see("信息正在审核中，请耐心等待");
  EXPECT_EQ(server[FASTPOST].last().value("Content"), "急售两台七座车");
  readHints();
  back();
  EXPECT_EQ(alert(), "");
  EXPECT_NE(screen(), FORM);
}

// The same text may go out again each morning, even 20 minutes earlier than the day before.
TEST_F(UrgentForm, WhatHePostsEachMorningNeedsNoQuestion) {
  for (const int minutes : {24 * 60 - 20, 0}) {
    openBoard();
    tap("发布急求");
    fill("长期收购七座车");
    EXPECT_EQ(publish(), "信息正在审核中，请耐心等待");
    Clock::instance().setManualTime(Clock::instance().now() + minutes * 60'000LL);
  }
}

TEST_F(UrgentForm, ABoardThatANotificationOpensInItsPlaceLeadsBackToWhatWasWritten) {
  openBoard();
  tap("发布急求");
  write("急求七座车");
  Invocation::tell({R"({"from":"mipush","messageType":"car_jiqiu_list"})"});
  see("管理急求");
  tap("发布急求");
  see("急求七座车");
}

}  // namespace
}  // namespace velmora
