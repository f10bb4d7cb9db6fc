/*
 * Checks how an offered car is read from the server's JSON and how its detail screen behaves. The
 * first tests parse a record directly, without a screen. The others prepare the offers or the
 * details route and then open the screen, by an event with the ids of car and seller or by a tap
 * in the list. That order matters, because an answer is set up for the next request. Results are
 * read from the texts on the screen, the URLs that the app opened and the requests that the server
 * got.
 */
#include "SourcingStory.h"
#include "car/sourcing/detail/OfferedCar.h"
#include "localserver/chat/ChatServer.h"
#include "model/Settings.h"
#include "mvc/Framework.h"
#include "runtime/Limits.h"
#include "screens/share/ShareCom.h"

namespace velmora {
namespace {

OfferedCar carFrom(const QString& members) {
  return OfferedCar::of(Json::parse('{' + members + '}')).value();
}

TEST(OfferedCarRecord, BuildsItsHistoryFromPricesAndRefreshes) {
  // The rows come newest first, with the publication last. An unreadable date gives an empty time,
  // a missing price 0万. In the fourth case both refreshes show the price 10 that held on their
  // day. In the fifth, the first entry of tjjl stays the publication although its day is the
  // latest, and the p of 0 shows the 8 of an hour earlier.
  const std::pair<const char*, QStringList> cases[] = {
      {R"("addDate": "2014-03-01 08:00:00", "price": "9.8")", {"发布 2014-03-01 9.8万"}},
      {R"("addDate": "soon")", {"发布  0万"}},
      {R"("addDate": "2014-03-01", "price": 128.8888)", {"发布 2014-03-01 128.8888万"}},
      {R"("tjjl": [{"d": "2014-03-01", "p": 10}], "refresh": [{"d": "2014/03/05 09:00:00"}, {"d": "2014-3-3 9:00"}])",
       {"刷新 2014-03-05 10万", "刷新 2014-03-03 10万", "发布 2014-03-01 10万"}},
      {R"("tjjl": [{"d": "2014-03-09", "p": 10}, {"d": "2014-03-04 10:00:00", "p": 0}, {"d": "2014-03-04 09:00:00", "p": 8}])",
       {"改价 2014-03-04 8万", "改价 2014-03-04 8万", "发布 2014-03-09 10万"}},
  };
  for (const auto& [members, expected] : cases) {
    QStringList rows;
    for (const auto& entry : carFrom(members).historyArr) rows += entry.state + ' ' + entry.time + ' ' + entry.price;
    EXPECT_EQ(rows, expected) << members;
  }
}

TEST(OfferedCarRecord, ReadsWhatTheSellerLeftOpen) {
  const OfferedCar car =
      carFrom(R"("brand": "白鹭", "spsj": 0, "njdq": "", "qxdq": "2016年5月", "by": false, "price": 0, "isBiz": true,
                 "pic": ["/p/tiny/a.jpg", "@evil.example/b.jpg", null], "phoneUrl": "file:///etc")");
  EXPECT_EQ(car.carInfo, "白鹭  ");
  EXPECT_THAT((std::array{car.licensePlate, car.annualSurvey, car.businessInsurance, car.maintain, car.accident}),
              testing::Each(QString("未填写")));
  EXPECT_EQ(car.insurance, "2016年5月");
  // Joined and compared with an empty string, both must be empty: a price of 0 counts as not
  // given, and the file: address is not taken over.
  EXPECT_EQ(car.price + car.mUrl, "");
  EXPECT_EQ(car.ownerStyle + carFrom("").ownerStyle, "(商家)(个人)");
  const QString site = Settings::instance().pictureSite;
  // The tiny picture is exchanged for the big one, and the null is dropped. The slash before the @
  // matters: right behind a host, an @ would turn that host into user info and evil.example into
  // the host.
  EXPECT_EQ(car.photoUrls, QStringList({site + "/p/big/a.jpg", site + "/@evil.example/b.jpg"}));
}

class CarForSale : public SourcingStory {
 protected:
  void open(const Offer& car, quint64 seller = 0) {
    const CarAndSeller post{QString::number(car.id), QString::number(seller ? seller : car.seller->uid)};
    Framework::getInstance().broadcast(CollectCarEvent::SHOW_COLLECT_CAR_DETAIL_VIEW, post);
    wait(1);
  }
  // Sets up one answer, so it has to be called before the open() that it is meant for.
  void answerWith(const QByteArray& members) { details.next().say(R"({"respCode":0,"respData":{)" + members + "}}"); }

  const localserver::Route details = server["/ershouche/getpostdetailinfo"];
};

TEST_F(CarForSale, ShowsEachPriceWithTheDayFromWhichItHeld) {
  const auto day = [](int number) { return QDateTime({2024, 3, number}, {12, 0}); };
  offers[0].prices = {{day(1), 10}, {day(4), 9}};
  offers[0].refreshes = {day(6)};
  offers.resize(1);
  openTab();
  tap("9万");
  // Two prices and one refresh make three entries; the refresh on the 6th repeats the 9 that has
  // held since the 4th.
  see("3条更新记录");
  tap("调过价");
  EXPECT_EQ(texts().filter(QRegularExpression("^\\d+万$")), QStringList({"9万", "9万", "10万"}));
  EXPECT_EQ(texts().filter(QRegularExpression("^(发布|改价|刷新)$")), QStringList({"刷新", "改价", "发布"}));
  EXPECT_EQ(texts().filter("2024-03"), QStringList({"2024-03-06", "2024-03-04", "2024-03-01"}));
  for (const char* key :
       {"car_collect_detail_view", "car_collect_detail_click_changePrice", "car_collect_history_view"})
    EXPECT_EQ(reported(key).size(), 1) << key;
}

TEST_F(CarForSale, OfALongHistoryTheNewestAndTheFirstAreShown) {
  const QByteArray refresh = R"({"d": "2024-03-02"})";
  // One price, 3000 equal refreshes and a newer one make 3002 entries. The newest stands last in
  // the JSON, so showing the entries in the order in which they come would miss it.
  answerWith(R"("tjjl": [{"d": "2024-03-01", "p": 10}], "refresh": [)" + (refresh + ',').repeated(3000) +
             R"({"d": "2024-03-03"}])");
  open(offers[0]);
  tap("3002条更新记录");
  see("2024-03-03");
  const Element& rows = *get<Label>("2024-03-03").parent()->parent();
  const auto textAt = [](const Element& row) { return static_cast<const Label&>(*row.childAt(0)).text(); };
  EXPECT_EQ(textAt(*rows.childAt(rows.numChildren() - 1)), "发布");
  EXPECT_EQ(rows.numChildren(), limits::ROWS + 2) << "below the car and a gap";
}

TEST_F(CarForSale, ASecondCarTakesThePlaceOfTheFirstWithItsOwnSeller) {
  const Offer& first = offers[0];
  const Offer& second = *std::ranges::find_if(offers, [&](const Offer& car) { return car.seller != first.seller; });
  localserver::Pace& pace = server.get<localserver::ChatServer>().customers.pace = localserver::Pace::instant();
  pace.opens = false;
  // The answer about the first car arrives after the second car was opened. If it replaced the
  // second, the title and the recipient below would be wrong.
  details.next().hold();
  open(first);
  open(second);
  details.release();
  see(second.title());
  tap("聊天");
  waitUntil([this] { return screen() == "ChatView"; });
  see(second.brand->name + second.series->name);  // on the car's card in the chat
  EXPECT_EQ(server["/misc/getpostinfo"].values("postid"), QStringList{QString::number(second.id)});
  EXPECT_EQ(server["msg.send_tmp"].values("to_uid"), QStringList{QString::number(second.seller->uid)});
  see("好的，谢谢");
  while (screen() == "ChatView") ASSERT_TRUE(back());
  back();
  see("工作台");
}

TEST_F(CarForSale, ARowTellsTheKindOfItsSellerAndLeadsToHim) {
  offers.resize(1);
  offers[0].isBiz = true;
  openTab();
  see(icon("seller.png"));
  tap(offers[0].title());
  see("(商家)");
  tap("分享");
  const localserver::Person& seller = *offers[0].seller;
  EXPECT_EQ(get<ShareCom>().data->disLink,
            server.get<localserver::Posts>().link(*localserver::Posts::find(seller, offers[0].id)));
  back();
  tap("聊天");
  waitUntil([this] { return server["msg.send_tmp"].count() > 0; });
  EXPECT_EQ(server["msg.send_tmp"].values("to_uid").first(), QString::number(offers[0].seller->uid));
}

TEST_F(CarForSale, DialsNumbersOnlyAndNeverTheDealerHimself) {
  answerWith(R"("phone": "*#06# 138 0013-8000")");
  open(offers[0]);
  tap("电话");
  ASSERT_EQ(opened.size(), 1);
  // The * and # are dropped, since they could form a service code such as *#06#; the digits and
  // the hyphen stay.
  EXPECT_EQ(opened.takeFirst().toString(), "tel:061380013-8000");

  answerWith(R"("phone": "１３８００１３８０００")");
  open(offers[0]);
  tap("电话");
  // Full-width digits become ASCII digits. The exchange empties the list for the check at the end
  // of the test.
  EXPECT_EQ(std::exchange(opened, {}), QList{QUrl("tel:13800138000")});

  answerWith(R"("phone": "保密")");
  open(offers[0]);
  tap(Target("电话").nth(0));
  EXPECT_EQ(hint(), "无法获取电话号码");
  // The hint contains 电话 itself, so it has to close before the loop taps 电话.
  wait(3);
  open(offers[0], demo::DEALER.uid);
  for (const char* way : {"电话", "聊天"}) {
    tap(way);
    EXPECT_EQ(hint(), "此车源由您自己发布");
  }
  EXPECT_THAT(opened, testing::IsEmpty());
}

TEST_F(CarForSale, SaysWhenTheCarOrItsSellerCannotBeHad) {
  details.next().refuse(-1, "已删除");
  open(offers[0], 42);
  see("查询车源信息失败");
  EXPECT_FALSE(shows("分享") || shows("聊天"));
  back();
  // This time the details arrive, but no user has the id 42, so it is the chat that fails.
  open(offers[0], 42);
  tap("聊天");
  waitUntil([this] { return hint() == "无法发起聊天，请稍候"; }, 20);
  server.calls.complaints.clear();  // about the seller, who does not exist
}

TEST_F(CarForSale, ASellerWhomHeHasWrittenToIsFoundWithoutTheLine) {
  open(offers[0]);
  tap("聊天");
  waitUntil([this] { return screen() == "ChatView"; });
  while (screen() == "ChatView") ASSERT_TRUE(back());
  server.get<localserver::IMServer>().gone();
  waitUntil([] { return !UserInfo::isOnline; });
  tap("聊天");
  EXPECT_EQ(screen(), "ChatView");
}

TEST_F(CarForSale, OfflineItsHistoryTheSharePanelAndTheWayBackStillWork) {
  // With just a brand, the car has neither a photo nor a link, so the share panel falls back on
  // share.png and the server's web address.
  answerWith(R"("brand": "白鹭")");
  open(offers[0]);
  const QScopedValueRollback refusesOffline(UserInfo::imLogin, true);
  UserInfo::isOnline = false;
  tap("1条更新记录");
  see("发布");
  tap("返回");
  tap("分享");
  const ShareDataVo& shared = *get<ShareCom>().data;
  EXPECT_EQ(shared.disLink, server.webAddress());
  EXPECT_TRUE(shared.imageSource.endsWith("/share.png"));
  back();
  tap("返回");
  see("工作台");
}

}  // namespace
}  // namespace velmora
