/*
 * Drives the customer cards through the screens of the app. A test fills the store, taps and types
 * as the user would, and then checks hints, alerts, links and reports as well as the rows of the
 * table. The broker is logged in before each test, so cards given later are his unless the test
 * changes the user. Texts on the screen serve as handles: type() can find a field by what it shows
 * now, so a value typed earlier is needed to change it again.
 */
#include "BookStory.h"
#include "contacts/ContactEvents.h"
#include "driver/Sight.h"
#include "imsocket/IMSocket.h"
#include "localserver/people/UserService.h"
#include "model/Friend.h"
#include "model/UserInfo.h"
#include "mvc/Framework.h"
#include "runtime/TextField.h"
#include "test_support/FullDisk.h"

namespace velmora {
namespace {

class CardScreen : public BookStory {
 protected:
  void SetUp() override { logIn(demo::BROKER); }
  // Saves only the follow-up form. The card stays an unsaved edit until the test taps 保存 once
  // more.
  void addFollowUp(const QString& kind) {
    tap("添加跟进");
    tap("方式");
    tap(kind);
    tap("保存");
  }
  // Opens a chat above any screen, as a tap on a notification does.
  void talk() {
    const auto partner = std::make_shared<Friend>();
    partner->uid = demo::LIN;
    partner->showName = "小林找房";
    Framework::getInstance().broadcast(IMEvent::SHOW_CHAT_VIEW, partner);
  }
  // Searches the whole picture for one pixel of pure red, so it tells something only while nothing
  // else on the screen has exactly this colour.
  bool marksAField() {
    // Format_RGB32 keeps 0xFF in the unused byte, as qRgb() does, so whole pixels can be compared.
    // At four bytes a pixel the lines have no padding, and one span covers the picture.
    const QImage screen = picture().convertToFormat(QImage::Format_RGB32);
    const std::span pixels(reinterpret_cast<const QRgb*>(screen.constBits()), size_t(screen.width() * screen.height()));
    return std::ranges::find(pixels, qRgb(0xFF, 0, 0)) != pixels.end();
  }
};

TEST_F(CardScreen, WhatIsSavedIsThereAfterARestart) {
  openCards();
  tap("添加客户");
  type("客户的称呼", "王&<姐😀");
  tap("保存");
  EXPECT_EQ(hint(), "电话不能为空！");
  wait(3);
  EXPECT_TRUE(marksAField());
  type("手机或座机号码", "13800000001");
  EXPECT_FALSE(marksAField());
  type("预算、偏好等", "三居\n近地铁");
  tap("需求");
  tap("求租");
  tap("添加跟进");
  tap("方式");
  tap("带看房");
  // Eleven characters go in, and the eleventh, 多, must be cut off.
  type("最多10个字", "一二三四五六七八九十多");
  see("一二三四五六七八九十");
  // The first 保存 closes the follow-up form, the second stores the card.
  tap("保存");
  tap("保存");
  EXPECT_EQ(hint(), "添加成功！");
  const CRMCustomerCardVO saved = *store().selectCustomers()->at(0);
  EXPECT_THAT(reported("add_crm_customercard").filter(QRegularExpression("from=1.*need=102.*diary=104")), SizeIs(1));

  restart();
  openCards();
  tap("王&<姐😀");
  for (const char* text : {"客户详情", "13800000001", "求租", "三居\n近地铁", "手动添加名片"}) see(text);
  EXPECT_TRUE(texts().contains("一二三四五六七八九十"));
  EXPECT_EQ(*store().selectCustomers()->at(0), saved);
  const Row row = table().at(0);
  EXPECT_EQ(row.name + row.type, "王&<姐😀insert");
  // The pattern fits <cTel> and the empty <cTel/> but not the closing </cTel>, so a count of 1
  // means that the member is written exactly once.
  for (const char* member :
       {"editTime", "cDiaries", "cEdited", "cFrom", "cName", "cNeed", "cNeedContent", "cRemand", "cTel"})
    EXPECT_EQ(row.data.count(QRegularExpression(QString("<%1/?>").arg(member))), 1) << member;
}

TEST_F(CardScreen, WhicheverFieldHeFillsInIsThereAfterARestart) {
  openCards();
  tap("添加客户");
  // The fields are counted, not named, so a field that is added to the form is tested too. Each
  // gets a number of its own: 1380000, 1380001 and so on.
  const int fields = int(Sight(stage()).reached(a<TextField>()).size());
  const auto textOf = [](int field) { return QString::number(1380000 + field); };
  for (int field = 0; field < fields; ++field) type(a<TextField>().nth(field), textOf(field));
  tap("保存");
  restart();
  openCards();
  tap(textOf(0));
  ASSERT_GT(fields, 2);
  for (int field = 0; field < fields; ++field) see(textOf(field));
}

TEST_F(CardScreen, OnlyWhatCanBeDialledCanBeCalledOrTexted) {
  give("甲", "12");
  give("乙", "00 1");
  give("丙", "110");
  openCards();
  // nth() counts from 0. An icon that is there without an nth(1) means that just one of the three
  // cards has the button.
  for (const char* button : {"callImage.png", "sendMsgImage.png"}) {
    EXPECT_TRUE(shows(icon(button)));
    EXPECT_FALSE(shows(icon(button).nth(1)));
  }
  tap("甲");
  see("客户详情");
  EXPECT_FALSE(shows(icon("callImage.png")));
  EXPECT_FALSE(shows("发送房源"));
  edit();
  // Once saved, the text has lost 微信abc. The link also drops the space and turns 转12 into a comma
  // and the extension.
  type("12", "微信abc010-8888 6666转12");
  tap("保存");
  see("010-8888 6666转12");
  EXPECT_TRUE(shows("发送房源"));
  tap(icon("callImage.png"));
  EXPECT_THAT(links(), ElementsAre("tel:010-88886666,12"));
}

TEST_F(CardScreen, TwoNumbersStayTwoHoweverTheyAreSetApart) {
  give("甲", "111");
  openCards();
  tap("甲");
  QString shown = "111";
  for (const char* between : {"，", "；", "|", "或", "\n"}) {
    // arg() would read two digits and take %11 as its marker, which would swallow the first digit
    // of 13900000002. Hence replace().
    const QString pasted = QString("（０１０）88886666%113900000002").replace("%1", between);
    edit();
    type(shown, pasted);
    tap("保存");
    // The card shows plain digits for the full-width ones and a space for the line break. The
    // result is also the handle by which the next round finds the field.
    shown = QString(pasted).replace('\n', ' ').replace("０１０", "010");
    see(shown);
    tap(icon("callImage.png"));
  }
  EXPECT_THAT(links(), testing::AllOf(SizeIs(5), testing::Each(QString("tel:01088886666"))));
}

TEST_F(CardScreen, ANeedInHisOwnWordsIsStored) {
  give("甲", "111");
  openCards();
  tap("甲");
  edit();
  tap("需求");
  tap("手动填写");
  type(a<TextField>(), "换房\n");
  tap("好");
  tap("保存");
  edit();
  // A second edit of another field makes the card go through reading and writing once more, which
  // the need in his own words must survive.
  type("甲", "甲先生");
  tap("保存");
  const std::string stored = table().at(0).data.toStdString();
  EXPECT_THAT(stored, testing::AllOf(testing::HasSubstr("<cNeed>0<"), testing::HasSubstr("<cNeedContent>换房<")));
}

TEST_F(CardScreen, ANumberMovesButNeverOntoAnotherCard) {
  give("甲", "111");
  give("乙", "222");
  // table() sorts by number, so before[0] is 甲 with 111 and before[1] is 乙 with 222.
  const auto before = table();
  openCards();
  tap("甲");
  edit();
  type("111", "222");
  tap("保存");
  EXPECT_EQ(hint(), "该联系人已存在!");
  EXPECT_EQ(table(), before);

  type("222", "333");
  tap("保存");
  // The second move starts from 333 on the same open screen. If it still went by 111, the row with
  // 333 would be left behind.
  edit();
  type("333", "444");
  tap("保存");
  tap(icon("callImage.png"));
  tap("发送房源");
  tap("直接发短信");
  EXPECT_THAT(links(), ElementsAre("tel:444", "sms:444"));
  EXPECT_THAT(table(), ElementsAre(before[1], testing::Field(&Row::tel, "444")));
  back();
  back();
  EXPECT_LT(texts().indexOf("甲"), texts().indexOf("乙"));
}

TEST_F(CardScreen, AnEditThatWasNotStoredStaysAnEdit) {
  give("甲", "111");
  openCards();
  tap("甲");
  edit();
  type("甲", "甲先生");
  breakTable("INSERT", "1");
  // The second round shows that a failed save leaves the screen in a state from which it can be
  // tried again.
  for (int i = 0; i < 2; ++i) {
    tap("保存");
    EXPECT_EQ(hint(), "更新失败,请重试！");
    wait(3);
  }
  EXPECT_EQ(store().selectCustomers()->at(0)->cName, "甲");
  back();
  EXPECT_EQ(alert(), "是否放弃已编辑的内容？");
  tap("取消");
  mendTable();
  tap("保存");
  EXPECT_EQ(hint(), "更新成功");
  EXPECT_EQ(table().at(0).name, "甲先生");
}

TEST_F(CardScreen, AFullBookTakesACardOnceThereIsRoom) {
  ASSERT_TRUE(store().insterCustomerData(CRMCustomerCardVO(CRMCustomerFromType::ChatVisitor, "小林找房", "999")));
  // The visitor and 299 strangers make 300. The strangers count from 1000 to 1298, so none of them
  // clashes with 999.
  ASSERT_TRUE(store().insterCustomersData(strangers(299)));
  talk();
  tap("加客户");
  type("手机或座机号码", "微信号lin2014");
  tap("保存");
  EXPECT_EQ(hint(), "客户名片已达到300条上限!");
  // Room is made in the store behind the open form, which has kept its text, so another tap on 保存
  // is enough.
  ASSERT_TRUE(store().deleteCustomerData("999"));
  tap("保存");
  EXPECT_EQ(hint(), "添加成功！");
  EXPECT_TRUE(shows("微信号lin2014"));
}

TEST_F(CardScreen, AFollowUpThatIsLeftOpenOverNightIsOfToday) {
  openCards();
  tap("添加客户");
  tap("添加跟进");
  see(today().toString(Qt::ISODate));
  // The clock jumps to the first moment of the next day. The wait of more than a minute leaves
  // time for a screen that looks at the date only now and then.
  Clock::instance().setManualTime(today().addDays(1).startOfDay().toMSecsSinceEpoch());
  wait(61);
  // The jump of the clock causes complaints, such as about missing keep-alives.
  server.calls.complaints.clear();
  EXPECT_TRUE(shows(today().toString(Qt::ISODate))) << describe().toStdString();
}

TEST_F(CardScreen, FollowUpsCountOnlyOnceTheCardIsSaved) {
  CRMCustomerCardVO card(CRMCustomerFromType::ManualAdd, "甲", "111");
  // A new card already has one follow-up, so 48 more make 49. 签约 is the 50th, and the next one is
  // refused.
  card.cDiaries.insert(0, 48, {CRMDiaryIco::Interview, {QDate(2014, 3, 5), QTime(9, 0)}});
  ASSERT_TRUE(store().insterCustomerData(card));
  const auto before = table();
  openCards();
  see("2014-03-05");
  tap("甲");
  addFollowUp("签约");
  see("客户编辑");
  tap("添加跟进");
  EXPECT_EQ(hint(), "跟进记录已达50上限！");
  tap("返回");
  tap("确定");
  EXPECT_EQ(table(), before);

  tap("甲");
  edit();
  // One of the 49 goes and one comes, so 49 are stored. The new one stands first, with the time
  // 00:00 because its day was picked, and with 打电话 because no other kind was chosen.
  tap(icon("delBtnIcon.png").nth(0));
  EXPECT_EQ(alert(), "是否要删除2014-03-05的跟进记录？");
  tap("确定");
  tap("添加跟进");
  tap("日期");
  tap("确定");
  tap("保存");
  tap("保存");
  const auto diaries = store().selectCustomers()->at(0)->cDiaries;
  ASSERT_THAT(diaries, SizeIs(49));
  EXPECT_EQ(diaries[0].diaryTime.time(), QTime(0, 0));
  EXPECT_EQ(diaries[0].diaryContent, "打电话");
}

TEST_F(CardScreen, OfTwoLikeFollowUpsTheTappedOneGoes) {
  const QDateTime day = QDate(2014, 3, 5).startOfDay();
  const CRMCustomerDiarieVO call{CRMDiaryIco::Telephone, day, "打电话"}, talk{CRMDiaryIco::Interview, day, "面谈"};
  CRMCustomerCardVO card(CRMCustomerFromType::ManualAdd, "甲", "111");
  card.cDiaries = QList{call, talk, call} + card.cDiaries;
  ASSERT_TRUE(store().insterCustomerData(card));
  openCards();
  tap("甲");
  edit();
  scrollTo("手动添加名片");
  // The list is call, talk, call and the card's own entry, so nth(2) is the second call. Removing
  // the first equal entry instead would leave talk before call.
  tap(icon("delBtnIcon.png").nth(2));
  tap("确定");
  tap("保存");
  EXPECT_THAT(store().selectCustomers()->at(0)->cDiaries, ElementsAre(call, talk, card.cDiaries.last()));
}

TEST_F(CardScreen, ANewCardOutlastsAFullDisk) {
  openCards();
  tap("添加客户");
  type("客户的称呼", " ");
  type("手机或座机号码", "111");
  {
    // The disk is full only until the end of this block, so the later 保存 can succeed with the same
    // text.
    const FullDisk full;
    tap("保存");
    EXPECT_EQ(hint(), "保存失败！");
    EXPECT_THAT(*store().selectCustomers(), IsEmpty());
  }
  wait(3);
  back();
  EXPECT_EQ(alert(), "是否放弃已编辑的内容？");
  tap("取消");
  tap("保存");
  restart();
  // The name was a single blank, so the number takes its place.
  EXPECT_THAT(table(), ElementsAre(testing::Field(&Row::name, "111")));
}

TEST_F(CardScreen, ACardGoesOnlyWhenItsRowHas) {
  give("甲", "111");
  openCards();
  tap("甲");
  const auto remove = [this](const char* answer = "确定") {
    tap("更多");
    tap("删除");
    tap(answer);
  };
  remove("取消");
  EXPECT_THAT(table(), SizeIs(1));
  breakTable("DELETE", "1");
  remove();
  EXPECT_EQ(hint(), "删除失败,请重试！");
  mendTable();
  // The menu must still open and close after the failed deletion, before the next try.
  tap("更多");
  tap("取消");
  remove();
  see("还没有客户名片");
  // Takes the hints given so far, so that the next hint() speaks only of the tap on 群发短信.
  readHints();
  tap("群发短信");
  EXPECT_EQ(hint(), "");
  EXPECT_EQ(screen(), "MainInterface");
  EXPECT_THAT(table(), IsEmpty());
  EXPECT_THAT(reported("crm_customercard_cancel_btn_click"), SizeIs(1));
}

TEST_F(CardScreen, AChatsPartnerBecomesACardAboveAnotherThatIsEdited) {
  give("甲", "111");
  openCards();
  tap("甲");
  edit();
  type("甲", "甲先生");
  talk();
  tap("加客户");
  see("Orvane客户");
  type("手机或座机号码", "222");
  addFollowUp("面谈");
  tap("保存");
  wait(3);
  back();
  tap("返回");
  tap("保存");
  const CustomerCards cards = *store().selectCustomers();
  ASSERT_THAT(cards, SizeIs(2));
  EXPECT_EQ(cards[0]->cName + cards[1]->cName, "小林找房甲先生");
  // A new card starts with one follow-up, and 面谈 is the second. 甲先生 has only the first.
  EXPECT_THAT(cards[0]->cDiaries, SizeIs(2));
  EXPECT_THAT(cards[1]->cDiaries, SizeIs(1));
}

TEST_F(CardScreen, TheNextUserSeesHisOwnCardsAloneAlsoOffline) {
  logIn(demo::OTHER);
  give("乙的客户", "222");
  logIn(demo::BROKER);
  give("甲的客户", "111");
  openCards();
  see("甲的客户");
  logIn(demo::OTHER);
  // The connection goes after the login and before the book is opened, so the cards have to come
  // from the phone itself.
  IMSocket::socket().closeSocket();
  UserInfo::getInstance().isOnline = false;
  openCards();
  see("乙的客户");
  EXPECT_FALSE(shows("甲的客户"));
}

TEST_F(CardScreen, WhoIsLoggedInElsewhereGoesOnWithWhatHeHadTypedUntilHeSavesItOrGivesItUp) {
  give("甲", "13800000001");
  openCards();
  tap("甲");
  const auto beginEditing = [this] {
    edit();
    type("13800000001", "13");
    server.get<localserver::UserService>().kickOut(demo::BROKER.uid);
    wait(2);
    EXPECT_EQ(screen(), "LoginView");
    logIn(demo::BROKER);
    openCards();
    tap("甲");
    // The unfinished edit comes back without a question: the tap on 甲 leads to 客户编辑 and not to
    // 客户详情.
    EXPECT_EQ(popUp(), QStringList());
    see("客户编辑");
  };
  beginEditing();
  back();
  // Giving up drops the edit, so the stored number is shown again. The next beginEditing() needs
  // it to find the field.
  tap("确定");
  tap("甲");
  see("13800000001");
  beginEditing();
  restart();
  openCards();
  tap("甲");
  type("13", "13900000002");
  tap("保存");
  EXPECT_EQ(hint(), "更新成功");
  back();
  tap("甲");
  see("客户详情");
  see("13900000002");
}

TEST_F(CardScreen, AHalfWrittenNewCardIsNobodyElses) {
  openCards();
  tap("添加客户");
  type("客户的称呼", "王女士");
  server.get<localserver::UserService>().kickOut(demo::BROKER.uid);
  wait(2);
  logIn(demo::BROKER);
  talk();
  tap("加客户");
  see("Orvane客户");
  // The form opened from a chat must not take over what was typed under 添加客户. That text waits
  // there until it is saved.
  EXPECT_FALSE(shows("王女士"));
  while (screen() != "MainInterface") back();
  openCards();
  tap("添加客户");
  see("王女士");
  type("手机或座机号码", "13800000001");
  tap("保存");
  back();
  tap("添加客户");
  EXPECT_FALSE(shows("王女士"));
}

TEST_F(CardScreen, CardsReadBetweenTwoUsersAreNotTheSecondOnes) {
  give("甲的客户", "111");
  // This read matters: a list that the store might keep from it would show up below as the second
  // user's.
  ASSERT_THAT(*store().selectCustomers(), SizeIs(1));
  // Changes the database without a login, which is the state between two users.
  SQLConnect::getInstance().initSQLConnection_Private(QString::number(demo::OTHER.uid));
  EXPECT_THAT(store().selectCustomers().value_or(CustomerCards()), IsEmpty());
}

}  // namespace
}  // namespace velmora
