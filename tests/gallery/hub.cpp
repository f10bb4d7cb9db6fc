/*
 * Saves pictures of the main screen's messages tab and of the friends list beside it. Rows are
 * built by hand with feed() and chat(), and messages() stores them in the shared list before it
 * opens the main screen on that tab. The pages then scroll, press or tap through the view they get
 * back. Because the list is shared, each page hands over its full set of rows and builds on
 * nothing from the page before.
 */
#include "Gallery.h"
#include "chat/hub/ChatListView.h"
#include "chat/hub/RecentMessageListData.h"
#include "shell/main/MainInterface.h"
#include "shell/main/MainTabs.h"

using namespace velmora;

namespace {

using namespace RecentMessageType;
using Row = std::shared_ptr<RecentMessageListVo>;
constexpr qint64 MINUTE = 60 * 1000, DAY = 24 * 60 * MINUTE;

// A negative age, the default, means that the row has no time and stores 0. An age of 0 would mean
// now, and DAY gives the present time less 86,400,000 milliseconds.
Row feed(int type, const QString& title, const QString& preview, int count = 0, qint64 age = -1) {
  const auto row = std::make_shared<RecentMessageListVo>();
  row->type = type;
  row->title = title;
  row->newMessageDis = preview;
  row->newMessageCount = count;
  row->time = age < 0 ? 0 : Clock::instance().now() - age;
  return row;
}

// A chat row is a feed row plus a partner. The partner carries just its uid, as the shown name is
// already part of the title.
Row chat(const QString& uid, const QString& title, const QString& preview, int count, qint64 age) {
  const Row row = feed(RECENT_MESSAGE_CHATMESSAGE, title, preview, count, age);
  row->partner = std::make_shared<Friend>();
  row->partner->uid = uid;
  return row;
}

// Opens a broker's main screen at the tab of messages, and returns that tab's view.
std::shared_ptr<ChatListView> messages(std::vector<Row> rows) {
  RecentMessageListData::getInstance().setRows(std::move(rows));
  // The controllers are silenced and the view's name is registered before the main screen exists,
  // so both are settled when it starts to build its tabs.
  silentController(MainInterface::CONTROLLER);
  silentController("recentMessageListController");
  ViewClass::registerName("ChatListView", ViewClass::of<ChatListView>());
  const auto screen = std::make_shared<MainInterface>();
  screen->tabs->setViewXML(tabXmlOf(tabsOf(TabSet::HOUSE_MEMBER)));
  ViewNavigator::instance().pushView(screen, MotionType::NONE);
  // The clock moves once so that the tabs are built before one is chosen, and again after the
  // choice so that the chosen view is ready.
  Clock::instance().advance(200);
  screen->tabs->setTabWithName("message");
  Clock::instance().advance(200);
  // Callers use the result without a check, so the tab named "message" must hold a ChatListView.
  // The registration above provides for that.
  return std::dynamic_pointer_cast<ChatListView>(screen->tabs->getViewWithName("message"));
}

// Rows run from the newest to the oldest and end with one that has no time. Other pages count on
// the order: index 2 is the visitors' feed and index 3 is a chat. Ages reach from a minute to over
// a year, to show the different forms of time.
std::vector<Row> workday() {
  return {
      chat(demo::LIN, "李梦洁(在线)", "姐，上次说的那套能再便宜点吗？押一付三有点紧张/kb", 2, MINUTE),
      chat(demo::WANG, "王先生 九龙花园(在线)", "610万还是高了点，580万能谈吗？", 1, 4 * MINUTE),
      feed(RECENT_MESSAGE_FANGKEZUJI, "访客足迹", "赵女士访问了  双井富力城 2室1厅 精装修 拎包入住", 17, 12 * MINUTE),
      chat(demo::LIU_HAITAO, "刘海涛 预算800万(离线)", "[语音消息]", 120, 30 * MINUTE),
      feed(RECENT_MESSAGE_YONGHUTUIJIAN, "精选客户", "孙先生: 想在国贸附近租一套一居室，月租6000元以内", 3,
           50 * MINUTE),
      feed(RECENT_MESSAGE_ZHINENGTUIJIAN, "智能推荐", "欧阳建国在关注二手房信息", 0, DAY),
      chat(demo::CAO_YING, "曹颖(离线)", "[图片消息]", 0, 2 * DAY),
      chat(demo::ZHANG_WEIQIANG, "周女士(离线)",
           "<msg n=\"周女士\"><text c=\"想找望京附近的两居室，带电梯，预算6500\"/><isDjj>true</isDjj>"
           "<djjtype>3</djjtype></msg>",
           0, 3 * DAY),
      chat(demo::WU_JIANJUN, "吴叔 现代城业主（委托独家代理，钥匙在物业）(离线)", "辛苦了/lh/lh", 0, 400 * DAY),
      feed(RECENT_MESSAGE_SYSTEMMESSAGE, "系统消息", "冯磊请求添加您为好友.", 1, 401 * DAY),
      feed(RECENT_MESSAGE_VELMORATUANDUI, "Velmora团队", "欢迎您来到Velmora。"),
  };
}

const GalleryPage all("hub", [](Stage&) { messages(workday()); });

const GalleryPage end("hub-end", [](Stage&) {
  // The same rows as on the first page, so the two pictures together cover the list down to its
  // end.
  const auto view = messages(workday());
  view->recentContactsList->scrollToEnd();
});

const GalleryPage first("hub-new-user", [](Stage&) {
  messages({feed(RECENT_MESSAGE_VELMORATUANDUI, "Velmora团队", "欢迎您来到Velmora。"),
            feed(RECENT_MESSAGE_SYSTEMMESSAGE, "系统消息", "暂无系统消息"),
            feed(RECENT_MESSAGE_FANGKEZUJI, "访客足迹", "暂无最新访客，有访客会及时提醒。")});
});

// Presses at a point inside the given row, counted from 0, and lets 1100 milliseconds pass before
// the release, so the touch counts as a long press and not as a tap.
void longPress(Stage& stage, const ChatListView& view, int row) {
  stage.touchDown(view.recentContactsList->rowAt(row)->toStage({100, 50}));
  Clock::instance().advance(1100);
  stage.touchUp({100, 50});
}
// Row 3 is a chat with a partner.
const GalleryPage deleting("hub-delete", [](Stage& stage) { longPress(stage, *messages(workday()), 3); });
// Row 2 is a feed without a partner, for comparison with the page above.
const GalleryPage fixed("hub-delete-fixed", [](Stage& stage) { longPress(stage, *messages(workday()), 2); });

std::shared_ptr<Friend> member(const QString& uid, const QString& name, int desktop, int mobile, int unread = 0) {
  const auto one = std::make_shared<Friend>();
  one->uid = uid;
  one->showName = name;
  one->status = desktop;
  one->mobileStatus = mobile;
  one->msgNum = unread;
  return one;
}
// The counts are not worked out from the members, so the caller has to keep them in step. In the
// second group below the unread count of 3 is the 2 and 1 of its first two members.
std::shared_ptr<Friend> group(const QString& name, int online, int unread,
                              const std::vector<std::shared_ptr<Friend>>& members) {
  const auto one = std::make_shared<Friend>();
  one->showName = name;
  one->onLineNum = online;
  one->msgNum = unread;
  one->children.setItems(members);
  return one;
}
const GalleryPage friends("hub-friends", [](Stage& stage) {
  const auto view = messages(workday());
  const auto tree = std::make_shared<ListOf<Friend>>();
  tree->setItems({group("我的好友", 1, 0, {member("1", "冯磊 同行", 1, 0)}),
                  group("看房客户", 2, 3,
                        {member("2", "李梦洁", 1, 0, 2), member("3", "王先生 九龙花园", 0, 1, 1),
                         member("4", "刘海涛 预算800万 首付已备好，周末可以看房", 5, 0), member("5", "赵女士", 5, 0)}),
                  group("业主", 0, 0, {}), group("陌生人", 0, 0, {}), group("黑名单", 0, 0, {})});
  view->friendList->setItems(tree);
  view->tab->selectedIndex(1);
  // Gives the list time to lay out its rows, since the tap below needs the position of one. Row 1
  // is the second group, the one with four members.
  Clock::instance().advance(100);
  stage.tap(view->friendList->rowAt(1)->toStage({100, 30}));
});

}  // namespace
