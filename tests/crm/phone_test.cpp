/*
 * Tests what the customer book does with the phone: reading contacts and the call log, dialling,
 * importing cards and writing text messages. Contacts and calls come from files that a test writes
 * before the app reads them, and posts and short links from the local server, whose answers can be
 * held back, failed or replaced. Links that the app opens are collected and compared, so nothing
 * is really dialled or sent. An answer has to be set up before the tap that asks for it.
 */
#include "BookStory.h"
#include "crm/phone/CRMCommunicationUtils.h"
#include "crm/phone/PhoneBooks.h"
#include "events/MainScreenEvents.h"
#include "localserver/people/People.h"
#include "model/Settings.h"
#include "model/ZPUserInfo.h"
#include "mvc/Framework.h"
#include "platform/PlatformConstant.h"
#include "platform/PlatformManager.h"
#include "runtime/Stage.h"
#include "ui/component/TextInput.h"

namespace velmora {
namespace {

QStringList namesOf(const CRMContacts& contacts) {
  QStringList names;
  for (const CRMContactVO& contact : contacts) names += contact.name;
  return names;
}

TEST(PhoneBookTexts, AreSortedFoldedAndCleaned) {
  // Entries without a usable number are dropped, such as 无号 and 独, while the nameless 4 is listed
  // under its number. The order ignores case and puts 白雪 between amy and Carl, by its sound.
  EXPECT_THAT(namesOf(PhoneBooks::contactsIn("张伟,1;Carl,2,x;;白雪,3;,4;无号,;Li, Wei;独;amy,5")),
              ElementsAre("4", "amy", "白雪", "Carl", "张伟"));
  // Both entries of number 1 become one caller with the later call, which is missed and has no
  // name, so he is listed as 1 and not as 甲. An unreadable time, soon, does not cost 乙 his place.
  const CRMContacts callers =
      PhoneBooks::callersIn("1,,2014-03-05 09:04:03,0,3;2,乙,soon,5,1;1,甲,2014-03-04 08:00:00,9,2;3,短;,丙,x,1,1");
  EXPECT_THAT(namesOf(callers), ElementsAre("1", "乙"));
  EXPECT_EQ(callers[0].lastCall, (CRMCallRecordVO{{QDate(2014, 3, 5), QTime(9, 4, 3)}, CRMCallType::Missed}));
}

class PhonePages : public BookStory {
 protected:
  static void setCalls(const QList<std::pair<QString, QString>>& calls) {
    QJsonArray records;
    for (const auto& [name, number] : calls)
      records += QJsonObject{{"name", name}, {"number", number}, {"start", "2014-03-05 09:04:03"}, {"type", 1}};
    setDeviceFile("calls.json", records);
  }
};

TEST_F(PhonePages, OnIosAContactIsFoundCalledAndMadeACard) {
  Settings::instance().phone = "ios";
  restart();
  // The first name contains the comma and the semicolon that separate fields and entries in the
  // texts of the phone book, and must still arrive as one contact. The second number has spaces,
  // and still belongs to the card of 老张.
  setContacts({{"Li, Wei; boss", "13800000001"}, {"张伟", "138 0000 0002"}});
  logIn(demo::OTHER);
  give("老张", "13800000002");
  openBook();
  EXPECT_TRUE(shows("老张")) << "however the book writes his number";
  tap("搜索");
  type("搜索姓名", "Wei");
  EXPECT_FALSE(shows("老张"));
  tap("boss");
  EXPECT_THAT(links(), ElementsAre("tel:13800000001"));
  tap(icon("addCoutomerYellow.png"));
  tap("保存");
  wait(3);
  back();
  see("老张");
  see("从通讯录导入名片");
  // Making the card has not dialled again: the one link is still that of the call.
  EXPECT_THAT(opened, SizeIs(1));
  EXPECT_THAT(reported("call_crm_telphone").filter("from=3"), SizeIs(1));
  EXPECT_EQ(CRMCommunicationUtils::recipients({"13800000002", "+86 138-0000-0002"}), "13800000002") << "he is one";
  // Two numbers are joined by a comma, and a single one stands alone.
  EXPECT_EQ(CRMCommunicationUtils::recipients({"1", "2"}) + CRMCommunicationUtils::recipients({"3"}), "1,23");
}

TEST_F(PhonePages, AnotherWordShowsWhatItFindsFromTheTop) {
  logIn(demo::OTHER);
  ASSERT_TRUE(store().insterCustomersData(strangers(40)));
  openCards();
  tap("搜索");
  type(a<TextInput>(), "客");
  scrollTo("客1039");
  // 客10 still fits all of 客1000 to 客1039, so seeing the first card shows that the list has gone
  // back to its top.
  type(a<TextInput>(), "客10");
  see("客1000");
  type(a<TextInput>(), "客2");
  see("没有找到客户");
}

TEST_F(PhonePages, TheCallLogShowsCardsAndIsReadAgainAfterACall) {
  setCalls({{"张伟", "111"}});
  logIn(demo::OTHER);
  give("老张", "111");
  openBook();
  see("03-05 09:04");
  tap(icon("customerInfo.png"));
  see("客户详情");
  back();
  tap("老张");
  EXPECT_THAT(links(), ElementsAre("tel:111"));

  setCalls({{"李娜", "222"}, {"张伟", "111"}});
  tap("消息");
  openBook();
  // Opening the book again is not enough to read the log again. It takes the return of the app to
  // the front, which the event below stands for.
  EXPECT_FALSE(shows("李娜"));
  stage().dispatchEvent(EventObject(Stage::ACTIVATE));
  tap("消息");
  openBook();
  see("李娜");
}

TEST_F(PhonePages, APhoneThatStaysSilentIsAskedAgain) {
  setCalls({{"张伟", "111"}});
  logIn(demo::OTHER);
  // Stops the notice for listeners that come after this one, so it must be added before the book
  // opens and asks for the calls.
  const Listener swallow([](EventObject& notice) { notice.stopImmediatePropagation(); });
  ISystemmManager& device = PlatformManager::instance().systemManager();
  device.addEventListeners(PlatformConstant::GET_HISTORYCALL_COMPLETE, swallow);
  openBook();
  // openBook() has already waited one second, so 20 have passed when the failure is expected.
  wait(19);
  device.removeEventListeners(PlatformConstant::GET_HISTORYCALL_COMPLETE, swallow);
  see("通话记录加载失败，请重新尝试");
  tap("客户名片");
  tap("通讯录");
  see("张伟");
}

TEST_F(PhonePages, AnExtensionIsDialledAfterAPauseAndNeverTexted) {
  setCalls({{"前台", "010-88886666;801"}});
  logIn(demo::OTHER);
  openBook();
  tap("前台");
  EXPECT_THAT(links(), ElementsAre("tel:010-88886666,801"));
  // The extension after the comma is left out, since a text message cannot go to it.
  EXPECT_EQ(CRMCommunicationUtils::recipients({"010-88886666,801", "2"}), "010-88886666;2");
  give("乙", "微信同号");
  tap("客户名片");
  see("乙");
  EXPECT_FALSE(shows(icon("callImage.png")));
}

TEST_F(PhonePages, ADealerGetsTheBookAsAScreen) {
  logIn(demo::DEALER);
  // One 返回 below must lead back to the main screen, so the second request may not put another book
  // on top of the first.
  for (int i = 0; i < 2; ++i) {
    Framework::getInstance().broadcast(IMEvent::SHOW_MY_CLIENT_TAB, 0);
    see("暂无通话记录");
  }
  tap("返回");
  EXPECT_EQ(screen(), "MainInterface");
}

TEST_F(PhonePages, TheTitlesFollowARecruitersProfileThatComesLate) {
  logIn(demo::OTHER);
  openBook();
  see("客户管理");
  tap("消息");
  // The book has been open once with the other titles, so they have to be set anew when it opens
  // again.
  Framework::getInstance().bean<ZPUserInfo>("zpUserInfo")->userType = ZPUserType::ZPUserVIP;
  openBook();
  see("求职者管理");
  EXPECT_TRUE(texts().contains("名片"));
}

TEST_F(PhonePages, AnImportLeavesTheCardsThatAreThere) {
  setContacts({{"甲", "111"}, {"乙\x01", "222"}, {"", "333"}});
  logIn(demo::BROKER);
  CRMCustomerCardVO card(CRMCustomerFromType::ManualAdd, "老甲", "111");
  card.cDiaries.prepend({CRMDiaryIco::Contract, {QDate(2014, 3, 5), QTime(9, 0)}, "签了"});
  ASSERT_TRUE(store().insterCustomerData(card));
  const Row before = table().at(0);
  openCards();
  tap("导入");
  tap("全选");
  // Only the row of 222 fails, yet the import as a whole is reported as failed.
  breakTable("INSERT", "NEW.tel = '222'");
  tap("导入");
  EXPECT_EQ(hint(), "导入失败！");
  mendTable();
  wait(3);
  // The choice has outlasted the failure, so 全选 is not needed again. Of three contacts two count,
  // because 111 already has a card, which keeps its name and follow-up.
  tap("导入");
  EXPECT_EQ(hint(), "已成功导入2条客户名片!");
  wait(4);
  see("老甲");
  see("333");
  EXPECT_THAT(table(), ElementsAre(before, testing::Field(&Row::name, "乙"), testing::Field(&Row::name, "333")));
  EXPECT_THAT(reported("import_crm_customercard_count").filter("count=2"), SizeIs(1));

  tap("导入");
  tap("全选");
  // Each contact has a card by now, so no number is announced and the screen closes by itself.
  tap("导入");
  EXPECT_EQ(hint(), "");
  waitUntil([this] { return screen() == "MainInterface"; }, 4);
}

class Messages : public BookStory {
 protected:
  // Ends with the tap that asks for the posts. An answer to that request must be set up before
  // this call, one for the short link can be set up after it.
  void writeToTheCard(const Merchant& merchant, int posts) {
    logIn(merchant);
    auto& own = server.get<localserver::People>().find(merchant.uid)->posts;
    own.clear();
    for (int i = 1; i <= posts; ++i) own.append({quint64(7000 + i), 12, QString("第%1套").arg(i)});
    give("甲", "111");
    openCards();
    tap(icon("sendMsgImage.png"));
  }
};

TEST_F(Messages, APostKeepsItsOwnLinkWhenNoShortOneComes) {
  writeToTheCard(demo::BROKER, 2);
  server["vip.get_short_url"].next().hold();
  tap("第1套");
  wait(6);
  // Now both answers are held back. After the release the second post gets its short link, while
  // the late answer to the first must open nothing more.
  server["vip.get_short_url"].next().hold();
  tap("第2套");
  server["vip.get_short_url"].release();
  wait(1);
  const QString own = server["vip.get_short_url"].values("url").at(0);
  EXPECT_THAT(links(), ElementsAre("sms:111?body=您好，新出了【第1套】" + own + " 欢迎来电",
                                   "sms:111?body=您好，新出了【第2套】" + server.webAddress() + "/s/2 欢迎来电"));
  EXPECT_THAT(reported("sms_crm_telphone").filter("type=2"), SizeIs(2));
}

TEST_F(Messages, WhatIsNoLinkDoesNotTakeThePlaceOfOne) {
  writeToTheCard(demo::BROKER, 1);
  // The byte before the text is its length, 4 here and 8 for t.cn/abc in the next test, so it has
  // to change with the text.
  server["vip.get_short_url"].next().say("\x0a\x04null");
  tap("第1套");
  wait(1);
  EXPECT_THAT(links().filter(server["vip.get_short_url"].values("url").at(0)), SizeIs(1));
}

TEST_F(Messages, AShortLinkMayLackItsScheme) {
  writeToTheCard(demo::BROKER, 1);
  server["vip.get_short_url"].next().say("\x0a\x08t.cn/abc");
  tap("第1套");
  wait(1);
  EXPECT_THAT(links(), ElementsAre("sms:111?body=您好，新出了【第1套】t.cn/abc 欢迎来电"));
}

TEST_F(Messages, WithoutPostsTheComposerOpensEmpty) {
  writeToTheCard(demo::OTHER, 0);
  wait(1);
  EXPECT_THAT(links(), ElementsAre("sms:111"));
  // Here a single number ends with a semicolon, unlike on iOS, but the link above is free of it.
  EXPECT_EQ(CRMCommunicationUtils::recipients({"111"}), "111;");
  EXPECT_THAT(reported("sms_crm_telphone").filter("type=1"), SizeIs(1));
  EXPECT_THAT(server["vip.get_crm_post_list"].values("qrn_father_type"), ElementsAre("100000"));
  // Without an answer the composer must open all the same, which makes two links with the first.
  server["vip.get_crm_post_list"].next().silent();
  tap(icon("sendMsgImage.png"));
  wait(6);
  EXPECT_THAT(opened, SizeIs(2));
}

TEST_F(Messages, NothingOpensForAMerchantWhoHasGoneOn) {
  server["vip.get_crm_post_list"].next().hold();
  writeToTheCard(demo::OTHER, 0);
  // He leaves while the posts are still awaited, so their late answer must not open the composer.
  tap("消息");
  server["vip.get_crm_post_list"].release();
  wait(1);
  EXPECT_THAT(opened, IsEmpty());
}

TEST_F(Messages, ThePostsArePagedAndCanBeAskedForAgain) {
  server["vip.get_crm_post_list"].next().fail();
  writeToTheCard(demo::BROKER, 75);
  see("重试");
  EXPECT_EQ(hint(), "");
  tap("重试");
  EXPECT_THAT(scrollToEnd().filter("套"), SizeIs(75));
  // Page 1 is asked for twice because the first request failed. The 75 posts then take three
  // pages.
  EXPECT_THAT(server["vip.get_crm_post_list"].values("pagenum"), ElementsAre("1", "1", "2", "3"));
  // Reloading replaces the list. If it added to it, there would be 150.
  pull();
  EXPECT_THAT(scrollToEnd().filter("套"), SizeIs(75));
}

TEST_F(Messages, ABrokerWithoutPostsIsToldSo) {
  server["vip.get_crm_post_list"].sayNothing();
  writeToTheCard(demo::BROKER, 0);
  see("暂时没有找到您的房源信息");
  tap("直接发短信");
  EXPECT_THAT(links(), ElementsAre("sms:111"));
}

TEST_F(Messages, GoToFiftyAtMost) {
  logIn(demo::BROKER);
  ASSERT_TRUE(store().insterCustomersData(strangers(51)));
  openCards();
  tap("群发短信");
  tap("发送短信");
  EXPECT_EQ(hint(), "请选择用户");
  // These are 51 taps, and the last, on 客1050, is refused. Taking 客1049 off makes room for it, so
  // the recipients end with 1048 and 1050.
  for (int i = 1000; i <= 1050; ++i) {
    const QString name = QString("客%1").arg(i);
    if (!shows(name)) scrollTo(name);
    tap(name);
  }
  EXPECT_EQ(hint(), "所选联系人已到达50人上限");
  tap("客1049");
  tap("客1050");
  tap("发送短信");
  tap("直接发短信");
  const QStringList recipients = opened.at(0).path().split(',');
  EXPECT_THAT(recipients, SizeIs(50));
  EXPECT_THAT(recipients.last(2), ElementsAre("1048", "1050"));
  EXPECT_THAT(reported("sms_crm_telphone").filter("type=3"), SizeIs(1));
}

TEST_F(Messages, AllCardsButOneCanBeChosen) {
  logIn(demo::BROKER);
  server.get<localserver::People>().find(demo::BROKER.uid)->posts = {{7001, 12, "第1套"}};
  ASSERT_TRUE(store().insterCustomersData(strangers(3)));
  Framework::getInstance().broadcast(CRMCustomerEvents::SHOW_BATCH_SEND_MSG_FROM_CUSTOMER_LIST);
  see("客1001");
  tap("全选");
  tap("客1001");
  tap("确认发送");
  // The list of posts stays open after this message, so a post can be tapped for a second one to
  // the same recipients.
  tap("直接发短信");
  tap("第1套");
  EXPECT_THAT(links(), ElementsAre("sms:1000,1002", testing::Truly([](const QString& link) {
                                     return link.startsWith("sms:1000,1002?body=您好，新出了【第1套】");
                                   })));
}

}  // namespace
}  // namespace velmora
