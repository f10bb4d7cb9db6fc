/*
 * Opens the detail screen of single listings against a scripted local server and checks pushing,
 * refreshing, marking, bidding, sharing and deleting. Many tests hold an answer back, leave or
 * cover the screen, and release the answer later, to see that it reaches its own listing and no
 * other. The listing handed to the screen is shared with it, so tests read the outcome from that
 * record as well as from the switches. A listener registered before the log-in keeps what the
 * screen tells other features. Hints are read or cleared between steps, so that an old one is not
 * taken for the next.
 */
#include "contacts/ContactEvents.h"
#include "driver/Story.h"
#include "house/ListingEvents.h"
#include "house/detail/EstateDetailView.h"
#include "localserver/line/IMServer.h"
#include "localserver/posts/Posts.h"
#include "model/Friend.h"
#include "model/Settings.h"
#include "model/ShareDataVo.h"
#include "model/UserInfo.h"
#include "mvc/Configuration.h"
#include "runtime/Limits.h"
#include "screens/share/ShareCom.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/component/TextInput.h"
#include "vip/Vip.pb.h"

namespace velmora {
namespace {

using testing::ElementsAre;
using Listing = std::shared_ptr<HousePostLstData>;

// Records the events that the detail screen sends to other features.
class DetailNews : public AbstractLogicModel {
 public:
  // Each entry is the change, a space and the listing's tid, in order of arrival.
  QStringList changes;
  // Null until a promotion is opened, which lets a test show that none was.
  std::shared_ptr<HousePromotionData> promotion;
  std::shared_ptr<ShareDataVo> shared;

  void onChange(const Listing& listing, const QString& change) { changes.append(change + ' ' + listing->tid); }
  void onPromotion(const std::shared_ptr<HousePromotionData>& state, const Listing&,
                   const std::shared_ptr<VipBrokerData>&) {
    promotion = state;
  }
  void onShare(const std::shared_ptr<ShareDataVo>& item) { shared = item; }
};

class ListingDetail : public Story {
 protected:
  static constexpr localserver::Id WITH_BIDS = demo::TWO_ROOMS_TO_LET, PLAIN = demo::STUDIO_TO_LET,
                                   SHARED_ROOM = demo::SHARED_ROOM, FOR_SALE = demo::THREE_ROOMS_FOR_SALE,
                                   PUSHED = demo::PORTFOLIO[1], ALSO_PUSHED = demo::PORTFOLIO[16];

  // The listener has to be in place before a test can cause the first event, and each test starts
  // with the broker logged in.
  void SetUp() override {
    Configuration ears;
    ears.bean<DetailNews>("detailNews")
        .on(IMEvent::POST_STATUS_CHANGE_SUCCESS, &DetailNews::onChange)
        .on(BusinessPayEvent::SHOW_POST_TOP_VIEW, &DetailNews::onPromotion)
        .on(IMEvent::SHARE_TO_APP, &DetailNews::onShare);
    ears.init();
    logIn(demo::BROKER);
  }
  static DetailNews& news() { return *Framework::getInstance().bean<DetailNews>("detailNews"); }

  // Opens the detail screen of a listing. The record lacks the listing's state, so the screen has to load it.
  Listing open(const QString& id, const QString& vid = VipBrokerData::CLASSIFY_ZF) {
    const auto listing = std::make_shared<HousePostLstData>();
    listing->tid = id;
    // All listings opened through here share this title, and it is long enough to be cut on the
    // screen.
    listing->title = "国贸建外SOHO 一居室 精装修 拎包入住";
    listing->postUrl = "https://example.org/" + id;
    listing->isVip = true;
    const auto category = std::make_shared<VipBrokerData>();
    category->vid = vid;
    Framework::getInstance().broadcast(IMEvent::SHOW_ESTATE_DETAIL_VIEW, listing, category);
    see("房源详情");
    rest();
    // The screen works on this same object, so its flags and counts change under the test's eyes.
    return listing;
  }
  void leave() {
    ASSERT_TRUE(back());
    rest();
  }
  // Unlike leave(), this keeps the detail screen open underneath, so answers can still reach it
  // while it is out of sight.
  void coverWithAChat() {
    const auto customer = std::make_shared<Friend>();
    customer->uid = demo::LIN;
    Framework::getInstance().broadcast(IMEvent::SHOW_CHAT_VIEW, customer);
    waitUntil([this] { return screen() == "ChatView"; });
  }
  bool isOn(const QString& caption) { return get<ToggleSwitch>(a<ToggleSwitch>().near(caption)).selected(); }
  // Gives the hint's text only if it is shown as a warning. Otherwise the prefix makes a
  // comparison fail and tells which hint there was instead.
  QString warning() {
    const QString text = hint();
    return TinyAlertView::instance().currentState() == TinyAlertMode::STATE_WARN ? text : "no warning: " + text;
  }
};

TEST_F(ListingDetail, IsPushedRefreshedAndTakenBack) {
  const Listing listing = open(PLAIN);
  // The first 18 of the title's 21 characters are shown, followed by dots.
  see("国贸建外SOHO 一居室 精装修 拎...");
  EXPECT_FALSE(shows("刷新次数"));
  // The listing's state cannot be read after the push, so the push succeeds while the number of
  // refreshes stays unknown and is shown as "-".
  server["/infoispromte"].next().fail();
  tap("优先推送");
  tap("5天");
  EXPECT_EQ(hint(), "优先推送成功！");
  EXPECT_EQ(server["/promote"].last().value("promotionDays"), "5");
  see("刷新次数：-");

  tap("刷新");
  EXPECT_EQ(hint(), "刷新成功");
  see("刷新次数：1");
  readHints();
  tap("刷新");
  see("刷新次数：2");
  EXPECT_EQ(server["/refresh"].count(), 2);

  // On a pushed listing the same switch asks for a confirmation instead of a number of days, and
  // 确定 takes the push back.
  tap("优先推送");
  tap("确定");
  EXPECT_EQ(hint(), "取消优先推送设置成功！");
  EXPECT_FALSE(isOn("优先推送") || listing->isPushed() || shows("刷新次数"));
  readHints();
  tap("优先推送");
  tap("1天");
  // The two earlier refreshes belonged to the push that was taken back; a new push starts from 0.
  see("刷新次数：0");
  const QString id = PLAIN;
  EXPECT_THAT(news().changes, ElementsAre("vippost_push " + id, "vippost_refresh " + id, "vippost_refresh " + id,
                                          "vippost_cancelpush " + id, "vippost_push " + id));
}

TEST_F(ListingDetail, ADoubleClickRefreshesOnce) {
  open(PLAIN);
  tap("优先推送");
  tap("5天");
  see("刷新次数：0");
  readHints();
  // The place is worked out once, so that the second touch lands on the same spot 0.2 seconds
  // later whatever the button looks like by then.
  const QPointF button = get<Button>("刷新").toStage({20, 20});
  touch(button);
  wait(0.2);
  touch(button);
  wait(2);
  EXPECT_EQ(server["/refresh"].count(), 1);
}

TEST_F(ListingDetail, ASwitchGoesBackWhenNothingComesOfIt) {
  open(PLAIN);
  for (const char* row : {"优先推送", "诚信房源"}) {
    tap(row);
    // The switch turns on as soon as it is tapped, before anything is chosen, and so has to be
    // turned back on each way out.
    EXPECT_TRUE(isOn(row)) << row;
    tap("取消");
    EXPECT_FALSE(isOn(row)) << row;
    tap(row);
    // Going back closes only the question here; the detail screen stays and its switch can be
    // read.
    leave();
    EXPECT_FALSE(isOn(row)) << row;
  }
  EXPECT_EQ(server["/promote"].count() + server["vip.fangchan_post_operator"].count(), 0);

  // A refusal shows the server's own words if it has any, and general words if not. A page that
  // cannot be read leaves the outcome open, so the broker is told to look before he tries again.
  const std::pair<const char*, const char*> refusals[] = {
      {R"({"bizCode":"1","msg":"可推送条数已用完"})", "可推送条数已用完"},
      {R"({"bizCode":"0"})", "设置失败，请稍后重试！"},
      {"<html>", "推送还没有收到回复，请先查看结果，再决定是否重试"}};
  for (const auto& [page, words] : refusals) {
    server["/promote"].next().say(page);
    tap("优先推送");
    tap("1天");
    EXPECT_EQ(warning(), words);
    EXPECT_FALSE(isOn("优先推送"));
  }

  open(SHARED_ROOM);
  server.get<localserver::IMServer>().gone();
  // The app has to notice the loss first, as the warning expected below depends on its knowing
  // that it is offline.
  waitUntil([] { return !UserInfo::isOnline; });
  tap("优先推送");
  tap("1天");
  EXPECT_EQ(warning(), "您已掉线，正在重新连接，请稍后再试");
  EXPECT_FALSE(isOn("优先推送"));
  EXPECT_THAT(news().changes, ElementsAre());
}

TEST_F(ListingDetail, ASwitchWhoseAnswerIsLostShowsWhatTheServerHasDone) {
  open(PLAIN);
  for (const auto& [call, row, answer] :
       {std::tuple("/promote", "优先推送", "1天"), {"vip.fangchan_post_operator", "诚信房源", "确定"}}) {
    // The server does carry out the change and only its reply is spoilt. The screen then reads the
    // listing's state, which is why the switch ends up on.
    server[call].next().garble();
    tap(row);
    tap(answer);
    EXPECT_TRUE(hint().contains("还没有收到回复")) << row;
    readHints();
    EXPECT_TRUE(isOn(row)) << row;
  }
}

TEST_F(ListingDetail, ARefusedRefreshOrCancelChangesNothing) {
  open(PUSHED);
  see("刷新次数：1");
  server["/refresh"].next().say(R"({"bizCode":"1","msg":"今日次数已用完"})");
  tap("刷新");
  // A refused refresh names the listing by its full title, while a refused cancel gives only the
  // server's words.
  EXPECT_EQ(warning(), "“国贸建外SOHO 一居室 精装修 拎包入住”今日次数已用完");
  server["/cancelpromote"].next().say(R"({"bizCode":"1","msg":"暂时不能取消"})");
  tap("优先推送");
  tap("确定");
  EXPECT_EQ(warning(), "暂时不能取消");
  EXPECT_TRUE(isOn("优先推送") && shows("刷新次数：1"));
  EXPECT_THAT(news().changes, ElementsAre());
}

TEST_F(ListingDetail, ALatePushPutsItsOwnListingIntoThePushedList) {
  const QString first = "双井富力城 两居室 南北通透", second = "国贸建外SOHO 一居室 精装修 拎";
  tap("租房管理");
  tap(icon("guideList.png"));
  // The pushed list is visited before the push, so it has already been loaded without the first
  // listing and must take it in afterwards.
  tap("推送房源");
  tap("库存房源");
  server["/promote"].hold();
  tap(first);
  tap("优先推送");
  tap("5天");
  leave();
  tap(second);
  server["/promote"].release();
  // The closing quotation mark is the end of a title: an answer that comes when its screen is no
  // longer in front says which listing it is about. Other tests here look for late answers in the
  // same way.
  see("”优先推送成功！");
  EXPECT_FALSE(isOn("优先推送"));
  readHints();
  leave();
  tap("推送房源");
  see(first);
  EXPECT_FALSE(shows(second));
  EXPECT_THAT(server["/promote"].values("promotionDays"), ElementsAre("5"));
  EXPECT_EQ(server["vip.get_fangchan_postlist"].count(), 3) << "once more, for its count";
}

TEST_F(ListingDetail, ALateDeleteAndALateBidLeaveAnotherListingAlone) {
  // A delete normally closes the screen and a granted bid normally opens the auction stage. Both
  // answers are held until a third listing is open, where neither may happen.
  server["/delete/"].hold();
  server["/addbid"].hold();
  open(SHARED_ROOM);
  scrollTo("删除房源");
  tap("删除房源");
  tap("确定");
  leave();
  const Listing bidding = open(PUSHED);
  tap("新增竞价");
  tap(popUp().value(1));
  leave();

  const Listing other = open(WITH_BIDS);
  server["/delete/"].release();
  see("”删除成功！");
  server["/addbid"].release();
  see("”竞价申请成功");
  // Leaves time for a wrong change of screen to show itself.
  wait(1);
  EXPECT_EQ(screen(), "EstateDetailView");
  EXPECT_EQ(other->auctionID, "");
  // The granted bid is entered in the record of the listing it was asked for, although that screen
  // has been left.
  EXPECT_NE(bidding->auctionID, "");
  EXPECT_THAT(news().changes, ElementsAre(QString("vippost_delete ") + SHARED_ROOM));
}

TEST_F(ListingDetail, AStateThatWasReadBeforeAChangeDoesNotUndoIt) {
  // The state comes from two calls, and each is delayed in turn. Each round has its own pushed
  // listing, because cancelling uses it up.
  for (const auto& [late, id] : {std::pair("/infoispromte", PUSHED), {"vip.get_fangchan_post_info", ALSO_PUSHED}}) {
    server[late].next().hold();
    const Listing listing = open(id);
    tap("优先推送");
    tap("确定");
    EXPECT_EQ(hint(), "取消优先推送设置成功！");
    // This answer was asked for before the cancel, so the screen must not let it turn the switch
    // on again.
    server[late].release();
    settle();
    EXPECT_FALSE(isOn("优先推送") || listing->isPushed()) << late;
    tap(icon("back.png"));
  }
}

TEST_F(ListingDetail, AChatThatCoversAPushLeavesTheSwitchTrue) {
  open(PLAIN);
  server["/promote"].say(R"({"bizCode":"1","msg":"可推送条数已用完"})");
  server["/infoispromte"].say(R"({"result":"succ","data":{"isPromote":false}})");
  // The refusal prepared above is delivered only on release, when the chat is already in front.
  server["/promote"].hold();
  tap("优先推送");
  tap("3天");
  coverWithAChat();
  server["/promote"].release();
  see("”可推送条数已用完");
  while (screen() != "EstateDetailView") leave();
  EXPECT_FALSE(isOn("优先推送"));
  tap("优先推送");
  // The days are offered again, so the screen treats the listing as not pushed and does not ask
  // about taking a push back.
  see("3天");
}

TEST_F(ListingDetail, ANewBidOpensItsStageIfHeWaitsAndShowsInAnyCase) {
  open(PLAIN);
  for (const char* covered : {"", "by a chat"}) {
    server["/addbid"].next().hold();
    tap("新增竞价");
    tap(popUp().value(1));
    // An empty string stands for the round without a chat, as its first character is the
    // terminating zero.
    if (*covered) coverWithAChat();
    server["/addbid"].release();
    if (*covered) see("”竞价申请成功");
    while (screen() == "ChatView") leave();
    if (!*covered) waitUntil([this] { return screen() == "AuctionStageView"; });
    if (!*covered) leave();
    // Both rounds add a bid to the same listing, so the first is found at index 0 and the second
    // at index 1.
    see(Target("未出价").nth(*covered ? 1 : 0));
  }
}

TEST_F(ListingDetail, IsPushedOnceThoughHeLeavesAndTriesAgain) {
  const char* const states[] = {"/infoispromte", "vip.get_fangchan_post_info"};
  server["/promote"].hold();
  // With the state unreadable as well, the app has no way to find out whether the held push
  // succeeded.
  for (const char* state : states) server[state].fail();
  for (int tries = 0; tries < 2; ++tries) {
    open(PLAIN);
    tap("优先推送");
    tap("3天");
    if (tries == 1) tap("取消");  // does not push again, as the first push may have succeeded
    if (tries == 0) see("推送还没有收到回复", 16);
    // In the first round the switch stays on while the hint is up and goes off afterwards. In the
    // second it is already off, since he chose 取消.
    EXPECT_EQ(isOn("优先推送"), tries == 0) << "he still waits for the first";
    readHints();
    EXPECT_FALSE(isOn("优先推送"));
    if (tries == 0) leave();
  }
  for (const char* state : states) server[state].mend();
  server["/promote"].release();
  // The answer to the push of the first round arrives on the screen opened in the second, and
  // counts for it. One call to the server was enough.
  see("优先推送成功！");
  see("刷新次数：0");
  EXPECT_EQ(server["/promote"].count(), 1);

  server["/refresh"].next().hold();
  server["/refresh"].next().say(R"({"bizCode":"1","msg":"今日次数已用完"})");
  tap("刷新");
  // The hints of the push have to be gone, so that what is seen after the release can only be
  // about the refresh.
  waitUntil([this] { return hint().isEmpty(); });
  leave();
  server["/refresh"].release();
  see("”今日次数已用完");
}

TEST_F(ListingDetail, ALostPushThatHeHasCancelledIsNoNewsAndAnswersNoLaterOne) {
  for (const bool wantsItAgain : {false, true}) {
    server["/promote"].next().hold();
    open(PLAIN);
    tap("优先推送");
    tap("3天");
    see("推送还没有收到回复", 20);
    leave();
    open(PLAIN);
    tap("优先推送");
    // The question can be answered with 确定 and leads to a cancel, so the reopened screen takes the
    // listing as pushed although the answer to the push never came.
    tap("确定");
    see("取消优先推送设置成功！");
    // Watches for 130 seconds that the lost push is not reported as failed after all. This is done
    // only in the first round; in the second he pushes again straight after the cancel.
    for (int second = 0; second < 130 && !wantsItAgain; ++second) {
      wait(1);
      ASSERT_FALSE(hint().contains("失败")) << hint().toStdString();
    }
  }
  readHints();
  tap("优先推送");
  tap("3天");
  see("优先推送成功！");
  // Two pushes that were never answered and the last one, whose success must be its own.
  EXPECT_EQ(server["/promote"].count(), 3);
}

TEST_F(ListingDetail, EachCategoryHasItsOwnMark) {
  // Looks up the last call each time it is used, so it can serve for both marks.
  const auto sent = [this] {
    const localserver::Call call = server["vip.fangchan_post_operator"].last();
    return QStringList{call.value("qrn_type"), call.value("op_type"), call.value("cate_id"), call.value("city_id")};
  };
  const Listing rental = open(PLAIN);
  tap("诚信房源");
  EXPECT_EQ(alert(), "确定要设置为诚信房源？");
  tap("确定");
  EXPECT_EQ(hint(), "操作成功");
  // A rental is sent with cate_id 0, while the listing for sale below is sent with its own 12.
  // Setting the mark goes with op_type 2 and taking it back with 3.
  EXPECT_THAT(sent(), ElementsAre("4", "2", "0", "1"));
  EXPECT_TRUE(rental->isSincerity && isOn("诚信房源"));
  tap(icon("back.png"));

  open(FOR_SALE, "12");
  tap("免税房源");
  tap("确定");
  tap(icon("back.png"));
  // A new record is opened, which knows nothing of the mark set before, so the switch can be on
  // only because the server's state was read.
  const Listing forSale = open(FOR_SALE, "12");
  EXPECT_TRUE(isOn("免税房源"));
  EXPECT_FALSE(shows("诚信房源"));
  tap("免税房源");
  tap("确定");
  EXPECT_THAT(sent(), ElementsAre("5", "3", "12", "1"));
  EXPECT_FALSE(forSale->isFreeOfDuty);
  EXPECT_EQ(news().changes.last(), QString("vippost_canceltaxfree ") + FOR_SALE);
  for (const char* const rent : {VipBrokerData::CLASSIFY_ZZF, VipBrokerData::CLASSIFY_HZF})
    EXPECT_EQ(ListingMark::of(rent), ListingMark::of(VipBrokerData::CLASSIFY_ZF)) << rent;
}

TEST_F(ListingDetail, KeepsTheRefreshesOfEachMarkApart) {
  using namespace velmora::proto::vip;
  // Three different numbers, so that a count put into the wrong field would be noticed.
  server.get<localserver::Posts>().standing({PLAIN}).refreshes = {{QRN_PUSH, 2}, {QRN_REALHOUSE, 3}, {QRN_FREETAX, 5}};
  const Listing listing = open(PLAIN);
  EXPECT_THAT(QList<int>({listing->refreshNum, listing->sincerityRefreshCount, listing->freeOfDutyRefreshCount}),
              ElementsAre(2, 3, 5));
}

TEST_F(ListingDetail, ARefusedMarkIsAWarningAndThePasswordStaysOutOfTheLog) {
  velmora::proto::vip::COperatorFangChanPostResp refusal;
  refusal.set_error_code(5);
  refusal.set_error_msg("诚信房源名额已满");
  // The partial form is written even if required fields are unset; only the code and the message
  // matter here.
  server["vip.fangchan_post_operator"].say(QByteArray::fromStdString(refusal.SerializePartialAsString()));
  const Listing listing = open(PLAIN);
  tap("诚信房源");
  tap("确定");
  EXPECT_EQ(warning(), "诚信房源名额已满");
  EXPECT_FALSE(isOn("诚信房源") || listing->isSincerity);
  EXPECT_EQ(server["vip.fangchan_post_operator"].last().value("passwd"), demo::BROKER.password);
  // Shows first that requests do get into the log, as otherwise the missing password would prove
  // nothing.
  EXPECT_THAT(log.lines.filter("/infoispromte"), testing::Not(testing::IsEmpty()));
  EXPECT_THAT(log.lines.filter(demo::BROKER.password), ElementsAre());
}

TEST_F(ListingDetail, ClosesOnlyWhenItIsDeleted) {
  open(PLAIN);
  // A code with a reason is a refusal and the reason is shown. An empty object tells nothing, so
  // the outcome stays open. The screen remains in both cases.
  const std::pair<const char*, const char*> failures[] = {
      {R"([{"code":-2,"str":"信息审核中"}])", "删除失败:信息审核中"},
      {"[{}]", "删除还没有收到回复，请先查看结果，再决定是否重试"}};
  scrollTo("删除房源");
  for (const auto& [page, words] : failures) {
    server["/delete/"].next().say(page);
    tap("删除房源");
    tap("确定");
    EXPECT_EQ(warning(), words);
  }
  tap("删除房源");
  tap("确定");
  EXPECT_EQ(hint(), "删除成功！");
  EXPECT_EQ(screen(), "MainInterface");
  EXPECT_THAT(news().changes, ElementsAre(QString("vippost_delete ") + PLAIN));
  const QStringList reports = reported("delete_vippost_over");
  // The two failed attempts and the one that succeeded are each reported. "result=1" does not
  // match "result=-1", so the two filters stay apart.
  EXPECT_EQ(reports.filter("result=-1").size(), 2);
  EXPECT_EQ(reports.filter("result=1").size(), 1);
}

TEST_F(ListingDetail, APromotionOpensOnlyWhenTheServerAllowsIt) {
  server["/business/getstate"].next().refuse();
  const Listing listing = open(SHARED_ROOM);
  tap("置顶");
  EXPECT_EQ(warning(), "网络不给力，请重试");
  // Without a known state nothing is opened; the tap leads only to the warning.
  EXPECT_FALSE(news().promotion);

  // Makes the open screen read its state again, this time with an answer.
  Framework::getInstance().broadcast(IMEvent::REFRESH_ESTATE_DETAIL_VIEW, listing, std::make_shared<VipBrokerData>());
  see("未置顶");
  tap("智能推广");
  EXPECT_EQ(warning(), "合租房源暂不支持智能推广");
  tap("置顶");
  // Has to stop the test on null, because the next lines read through the pointer.
  ASSERT_TRUE(news().promotion);
  EXPECT_EQ(news().promotion->postid, SHARED_ROOM);
  EXPECT_EQ(news().promotion->currentstateid, HousePromotionData::NOT_PINNED);
}

TEST_F(ListingDetail, AtMidnightItIsReadAnewAndLosesNothingThatCannotBeRead) {
  const localserver::Route states = server["/business/getstate"], picture = server["/misc/getpostinfo"];
  picture.say(R"({"u":"/p/x.jpg"})");
  open(PLAIN);
  see("未置顶");
  // Taken before the clock moves, so that any further call shows that the screen has begun to read
  // anew.
  const int before = states.count();
  states.refuse();
  picture.fail();
  Clock::instance().setManualTime(Clock::instance().now() + 24 * 3'600'000);
  waitUntil([&] { return states.count() > before; }, 90);
  rest();
  // The jump of the clock causes complaints, such as about missing keep-alives.
  server.calls.complaints.clear();
  EXPECT_TRUE(shows("未置顶")) << describe().toStdString();
  // Reading the listing again at midnight is not reported as another showing.
  EXPECT_EQ(reported("housedetailview_show").size(), 1);
  tap("分享房源");
  tap(icon("weixin.png"));
  // The picture's address was read before midnight and survives the failed second reading.
  EXPECT_TRUE(news().shared->imageSource.endsWith("/p/x.jpg"));
}

TEST_F(ListingDetail, OpensWebPagesOnlyAndIsSharedWithItsSmallestPicture) {
  server["/misc/getpostinfo"].say(R"({"u":"/p/big/a/small/big/x.jpg"})");
  const Listing listing = open(PLAIN);
  tap("国贸建外SOHO");
  // The screen shares this record, so the next tap meets the new address. It is no web page, and
  // the list of opened pages keeps its single entry.
  listing->postUrl = "file:///etc/passwd";
  tap("国贸建外SOHO");
  EXPECT_THAT(opened, ElementsAre(QUrl(QString("https://example.org/") + PLAIN)));

  EXPECT_TRUE(shows(icon("icon_new.png")));
  tap("分享房源");
  tap(icon("weixin.png"));
  ASSERT_TRUE(news().shared);
  // Only the first "big" and the first "small" in the path become "tiny"; the second "big" stays.
  EXPECT_EQ(news().shared->imageSource, Settings::instance().pictureSite + "/p/tiny/a/tiny/big/x.jpg");
  EXPECT_EQ(news().shared->dis, listing->title);
  restart();
  see("工作台");
  open(WITH_BIDS);
  scrollTo("分享房源");
  // The mark for something new is gone after sharing was used once, even after a restart and on
  // another listing.
  EXPECT_FALSE(shows(icon("icon_new.png")));
}

TEST_F(ListingDetail, BidsAnewAndKeepsItsBidsWhenTheyCannotBeRead) {
  // The entry 新增竞价 contains the same word and is always among the texts, hence the 1 taken off:
  // one match means no bids.
  const auto bids = [this] { return scrollToEnd().filter("竞价").size() - 1; };
  open(PLAIN);
  EXPECT_EQ(bids(), 0);
  tap("新增竞价");
  tap("更多区域、商圈");
  tap("确定");
  waitUntil([this] { return screen() == "AuctionStageView"; });
  leave();
  EXPECT_EQ(bids(), 1);

  server["/infobid"].fail();
  tap("未出价");
  EXPECT_EQ(screen(), "AuctionStageView");
  leave();
  // One reading when the screen opens and one on each of the two returns from the stage. The last
  // fails, and the bid shown before stays.
  EXPECT_EQ(server["/infobid"].count(), 3);
  EXPECT_EQ(bids(), 1);
}

TEST_F(ListingDetail, OfThousandsOfBidsTheFirstHundredsAreShown) {
  const QByteArray bid = R"({"localName": "国贸"})";
  // 3000 bids with a comma and one without make a valid list of 3001.
  server["/infobid"].say(R"({"code": 0, "data": [)" + (bid + ',').repeated(3000) + bid + "]}");
  open(PLAIN);
  // The number of rows is capped at limits::ROWS; their parent holds one child more.
  EXPECT_EQ(get<DetailEntryRow>(Target("国贸竞价").nth(0)).parent()->numChildren(), limits::ROWS + 1);
}

TEST_F(ListingDetail, EachBidOpensInItsOwnZone) {
  const auto shown = [this] { return server["/bidrank"].last().value("lid"); };
  open(WITH_BIDS);
  tap("国贸竞价");
  EXPECT_EQ(shown(), "1195");
  leave();
  tap("新增竞价");
  tap(popUp().value(1));
  // The rank is asked for the zone just applied for, and not for the 1195 of the bid opened
  // before.
  EXPECT_EQ(shown(), server["/addbid"].last().value("lids"));
}

TEST_F(ListingDetail, ShowsAnOfferThatWasTakenAfterItsScreenWasLeft) {
  open(WITH_BIDS);
  tap("国贸竞价");
  server["/dobid"].next().hold();
  type(a<TextInput>(), "7");
  tap("提交");
  // The reading on the way back fails, so the row still says that nothing was offered until the
  // held answer arrives.
  server["/infobid"].next().fail();
  leave();
  see("未出价");
  server["/dobid"].release();
  see("”出价成功");
  see("第4名");
  EXPECT_FALSE(shows("未出价"));
}

TEST_F(ListingDetail, ShowsABidThatWasGrantedAfterItsScreenWasLeft) {
  open(PLAIN);
  server["/addbid"].next().hold();
  tap("新增竞价");
  tap("更多区域、商圈");
  tap("确定");
  leave();
  // The reopened screen cannot learn its bids by reading them, so the bid that appears after the
  // release comes with the late grant.
  server["/infobid"].next().fail();
  open(PLAIN);
  EXPECT_FALSE(shows("未出价"));
  server["/addbid"].release();
  see("未出价");
}

TEST_F(ListingDetail, NoBidIsAppliedForWithoutAZone) {
  open(PLAIN);
  server["/region3g"].next().fail();
  tap("新增竞价");
  tap("更多区域、商圈");
  // A failed search for zones is told as a failure, not as an empty result.
  EXPECT_EQ(hint(), "服务器繁忙，请稍后再试") << "there may be some";
  tap("确定");
  EXPECT_EQ(warning(), "请选择商圈");
  // The warning comes before anything is sent.
  EXPECT_EQ(server["/addbid"].count(), 0);

  server["/addbid"].refuse(-1);
  // The first zone lacks a name and the second an id. Neither could be offered and applied for, so
  // the choice shows only 国贸.
  server["/regionlist"].say(R"({"data":{"regionVOs":[{"id":7},{"regionName":"无"},{"id":1195,"regionName":"国贸"}]}})");
  tap("新增竞价");
  EXPECT_THAT(popUp(), testing::UnorderedElementsAre("请选择竞价区域", "国贸", "更多区域、商圈", "取消"));
  tap("国贸");
  EXPECT_EQ(warning(), "竞价申请失败，请重试");
  EXPECT_EQ(screen(), "EstateDetailView");
}

}  // namespace
}  // namespace velmora
