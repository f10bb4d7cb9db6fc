/*
 * Saves pictures of lists, tabs, badges and the side menu without a server. The first part defines
 * its own message record and row renderer, fills a pull-to-refresh list with them and plays
 * touches on it to reach the pulled, refreshing and loading states. The later pages build widgets
 * directly and set their state by hand. Several steps advance the clock, because layout and
 * touches need time to take effect before the next step or the picture.
 */
#include "Gallery.h"
#include "shell/sidemenu/MainVerticalTab.h"
#include "ui/badges/DynamicMessageIcon.h"
#include "ui/badges/MessageDigital.h"
#include "ui/badges/RecentListIconCom.h"
#include "ui/badges/RowIcons.h"
#include "ui/lists/ClassifyList.h"
#include "ui/lists/PullDropList.h"
#include "ui/lists/PullDropListRenderer.h"
#include "ui/tabs/IMTabItem.h"
#include "ui/tabs/TarvikTabNavigator.h"
#include "ui/widgets/ListButtons.h"
#include "utils/RandomImage.h"

using namespace velmora;

namespace {

constexpr Style TITLE{.color = 0x40352D, .size = 30, .fontName = fonts::LIGHT};
constexpr Style SMALL{.color = 0x99928D, .size = 24, .fontName = fonts::LIGHT};
constexpr Style ON_AMBER{.color = 0xFFFFFF, .size = 26, .fontName = fonts::LIGHT};
constexpr Style PRICE{.color = 0xFF5A00, .size = 28, .fontName = fonts::LIGHT};

void fill(Element& element) {
  element.setPercentWidth(100);
  element.setPercentHeight(100);
}

// Recent messages in a pull-to-refresh list

struct Message : PullDropListDataItem {
  // An empty icon makes the row use an image picked by the name.
  QString name, text, time, icon;
  int unread = 0;
};

// Draws one message in the pull-to-refresh list. The same class also serves the list's prompt
// rows, which carry no Message. So each override that depends on the record runs the base version
// first and then returns early, or skips its own part, when isPrompt() is true. A new override
// that reads the record or places the labels needs the same check.
struct MessageRow : PullDropListRenderer {
  void createChildren() override {
    PullDropListRenderer::createChildren();
    icon = add<RecentListIconCom>();
    name = add<Label>(TITLE);
    text = add<Label>(SMALL);
    time = add<Label>(SMALL);
  }
  void commitProperties() override {
    PullDropListRenderer::commitProperties();
    if (isPrompt()) return;
    const auto& message = record<Message>();
    if (message.icon.isEmpty()) {
      const auto look = RandomImage::getInstance().getImage(message.name);
      // The filter holds its own copy of look, because it may run long after this method has
      // returned.
      icon->btBitmapImage->setFilter([look](const QImage& drawing) { return look->colored(drawing); });
      icon->setImgSouce(look->url);
    } else {
      // Clears the filter that the other branch sets. Without this, a row that goes from a message
      // without an icon to one with an icon would keep the old colouring.
      icon->btBitmapImage->setFilter({});
      icon->setImgSouce(message.icon);
    }
    icon->setCount(message.unread);
    name->setText(message.name);
    text->setText(message.text);
    time->setText(message.time);
  }
  void measure() override {
    PullDropListRenderer::measure();
    // Messages have a fixed height of 120, while prompt rows keep the height that the base class
    // measured.
    if (!isPrompt()) setMeasuredSize(measuredWidth(), 120);
  }
  void layoutContents(double w, double h) override {
    PullDropListRenderer::layoutContents(w, h);
    if (isPrompt()) return;
    // The time is placed first at its natural width, and the name gets what is left. With w = 640
    // and a time 80 wide, right is 616, the time starts at 536 and the name gets 616 - 80 - 20 -
    // 130 = 386. The text below does not share its line with the time and gets 616 - 130 = 486.
    const double right = w - 24, left = 130, tw = getElementPreferredWidth(*time);
    setElementPosition(*icon, 24, (h - icon->height()) / 2);
    setElementSize(*time, tw, getElementPreferredHeight(*time));
    setElementPosition(*time, right - tw, 24);
    setElementSize(*name, right - tw - 20 - left, getElementPreferredHeight(*name));
    setElementPosition(*name, left, 18);
    setElementSize(*text, right - left, getElementPreferredHeight(*text));
    setElementPosition(*text, left, 66);
  }
  void drawBackground(double w, double h) override {
    PullDropListRenderer::drawBackground(w, h);
    if (isPrompt()) return;
    // Drops what the base class has drawn, then paints a white row with a line of height 1 along
    // its bottom edge.
    graphics().clear();
    graphics().beginFill(0xFFFFFF);
    graphics().drawRect(0, 0, w, h);
    graphics().beginFill(0xE0DBD7);
    graphics().drawRect(0, h - 1, w, 1);
  }
  std::shared_ptr<RecentListIconCom> icon;
  std::shared_ptr<Label> name, text, time;
};

// Builds the list that the next three pages share. The clock advances at the end so the rows are
// laid out before a page touches or scrolls them.
std::shared_ptr<PullDropList> messages(Stage& stage) {
  const auto all = std::make_shared<ListOf<Message>>();
  const auto add = [&](const QString& name, const QString& text, const QString& time, int unread,
                       const QString& icon = {}) {
    const auto one = std::make_shared<Message>();
    one->name = name;
    one->text = text;
    one->time = time;
    one->unread = unread;
    one->icon = icon;
    all->append(one);
  };
  add("系统消息", "您的帖子“望京西园三区 3室2厅”已通过审核", "刚刚", 1, "resource3_0/zp/system.png");
  add("王先生", "好的", "13:45", 3);
  add("李女士（看过望京西园三区精装修三居室）",
      "您好，请问这套房子还在吗？今天下午三点以后方便看房的话我带家人一起过来", "昨天 09:12", 120);
  add("张", "[图片]", "12月24日", 0);
  // Adds 19 plain rows so the list is longer than the stage. Dates count down from the 22nd for i
  // = 1 to the 4th for i = 19, and the third row alone has unread messages.
  for (int i = 1; i < 20; ++i)
    add(QString("客户%1").arg(i), "价格还能再谈一谈吗", QString("12月%1日").arg(23 - i), i == 3 ? 12 : 0);
  const auto list = std::make_shared<PullDropList>();
  list->setItemRenderer<MessageRow>();
  list->setData(all);
  fill(*list);
  stage.addElement(list);
  Clock::instance().advance(100);
  return list;
}

// Drags in 11 moves with a frame after each, as a finger would. For a distance of 260 the y goes
// from 70 to 330 in steps of 26. The finger stays down, so the caller decides whether to let go.
void pull(Stage& stage, double distance) {
  stage.touchDown({100, 50});
  for (int i = 0; i <= 10; ++i) {
    stage.touchMove({100, 70 + distance * i / 10});
    Clock::instance().advance(Clock::FRAME_MS);
  }
}

// The finger is never lifted here, so the picture shows the list while it is held down.
const GalleryPage pulled("list-pulled", [](Stage& stage) {
  messages(stage);
  pull(stage, 260);
});

const GalleryPage refreshed("list-refreshed", [](Stage& stage) {
  const auto list = messages(stage);
  pull(stage, 260);
  stage.touchUp({100, 400});
  // Ends the refresh 500 milliseconds after the release, in place of an answer from a server. The
  // list is captured by value, so it still exists when the call comes.
  callLater(500, [list] { list->removeRefresh(); });
});

const GalleryPage loading("list-loading", [](Stage& stage) { messages(stage)->list->scrollToEnd(); });

const GalleryPage cities("list-classified", [](Stage& stage) {
  const auto all = std::make_shared<ListOf<ClassifyListDataItem>>();
  for (const char* name : {"北京", "上海", "广州", "深圳", "天津", "重庆", "安庆", "保定", "包头", "长春", "长沙",
                           "成都", "大连", "东莞", "鄂尔多斯", "福州", "阿坝藏族羌族自治州", "亳州"}) {
    all->append(std::make_shared<ClassifyListDataItem>());
    // The item is already in the list when it gets its text, so it is reached through the last
    // index. The names are not grouped by initial: some with A and B stand at the very end.
    all->at(all->count() - 1)->text = name;
  }
  const auto list = std::make_shared<ClassifyIndexList>();
  list->list->setItems(all);
  fill(*list);
  stage.addElement(list);
});

// Tabs

struct Page : VGroup {
  // Content for the tabs below, which doubles as a display of tab items: a strip with text and
  // counts, then a row with icons in the normal and the selected state.
  Page() {
    setPaddingTop(24);
    setPaddingLeft(24);
    setGap(24);
    const auto strip = add<HGroup>();
    strip->setGap(0);
    int index = 0;
    for (const char* text : {"个人房源", "经纪人房源", "写字楼"}) {
      const auto item = strip->add<IMTabItem>();
      item->setWidth(200);
      item->setHeight(80);
      item->normalBackgroundColor = 0x40352D;
      item->selectedBackgroundColor = 0x1A1614;
      item->iconText = text;
      item->newsNum = index;
      // The increment comes after the comparison and after the count has been set. The items
      // therefore get the counts 0, 1 and 2, and the first one is selected.
      item->setSelected(index++ == 0);
    }
    const auto row = add<HGroup>();
    for (int i = 0; i < 2; ++i) {
      const auto item = row->add<IMTabItem>();
      item->setWidth(160);
      item->setHeight(130);
      item->normalImg = "resource3_0/zp/share.png";
      item->selectedImg = "resource3_0/zp/share.png";
      item->iconText = "快捷回复";
      item->normalBackgroundColor = 0x40352D;
      item->selectedBackgroundColor = 0x1A1614;
      item->setSelected(i == 1);
    }
  }
};

// The four styles form a chain of pointers: TABS refers to TAB, which refers to the two text
// styles. They must stay at namespace level so these addresses remain valid.
constexpr Style TAB_NORMAL{.color = 0xEFD8CF, .size = 22, .fontName = fonts::LIGHT};
constexpr Style TAB_SELECTED{.color = 0xFFAF24, .size = 22, .fontName = fonts::LIGHT};
constexpr Style TAB{.normalTextStyle = &TAB_NORMAL, .selectedTextStyle = &TAB_SELECTED};
constexpr Style TABS{.tabStyle = &TAB, .tabBackgroundColor = 0x40352D, .tabBorderColor = 0x1A1614};

const GalleryPage tabs("tabs", [](Stage& stage) {
  // The XML below names this class as text, so the name has to be registered before setViewXML()
  // reads it.
  ViewClass::registerName("gallery.Page", ViewClass::of<Page>());
  QString xml = "<tabs>";
  // The icon is listed apart from the name because the two differ for the customers' tab: "client"
  // uses the files of "myclient".
  for (const auto& [name, text, icon] : {std::tuple("desk", "工作台", "desk"),
                                         {"message", "消息", "message"},
                                         {"client", "客户", "myclient"},
                                         {"setting", "设置", "setting"}})
    xml += QString(
               "<view name='%1' clazz='gallery.Page' tabText='%2' normalIcon='resource3_0/tab/%3_normal.png' "
               "selectedIcon='resource3_0/tab/%3_selected.png'/>")
               .arg(name, text, icon);
  const auto navigator = std::make_shared<TarvikTabNavigator>();
  navigator->setStyle(TABS);
  navigator->setViewXML(xml + "</tabs>");
  navigator->setIndex(0);
  // The flag goes to a tab other than the selected one, so the picture shows both marks at once.
  navigator->changeTabFlag("message", true);
  fill(*navigator);
  stage.addElement(navigator);
});

const GalleryPage badges("badges", [](Stage& stage) {
  const auto column = stage.add<VGroup>();
  column->setLeft(32);
  column->setRight(32);
  column->setTop(32);
  column->setGap(32);
  // Starts a new section with a caption and an empty row, which it returns to be filled. It
  // captures column by reference and is used only inside this function.
  const auto line = [&column](const char* title) {
    column->add<Label>(SMALL, title);
    const auto row = column->add<HGroup>();
    row->setGap(24);
    row->setVerticalAlign(BoxLayout::MIDDLE);
    return row;
  };
  const auto counts = line("数字");
  // The numbers 99 and 100 lie on both sides of the step from two to three digits, where a badge
  // is most likely to change its width or text.
  for (const int count : {1, 12, 99, 100}) counts->add<MessageDigital>()->setMsgNum(count);
  for (const int count : {1, 12, 99, 100}) counts->add<ChatListMessageDigital>()->setCount(count);
  const auto pictures = line("列表图标");
  for (const auto& [picture, count] : {std::pair("chat", 0), {"system", 1}, {"chat", 27}, {"system", 300}}) {
    const auto icon = pictures->add<RecentListIconCom>();
    icon->setImgSouce(QString("resource3_0/zp/%1.png").arg(picture));
    icon->setCount(count);
  }
  const auto news = line("新消息");
  for (const bool hasNew : {false, true}) news->add<DynamicMessageIcon>()->setHasNewMessage(hasNew);
  const auto sweeping = news->add<DynamicMessageIcon>();
  // The angle is set once the icon reports that it has been created. The listener holds a raw
  // pointer, since a shared one kept by the icon's own listener would stop the icon from ever
  // being freed.
  sweeping->addEventListener(Element::CREATION_COMPLETE,
                             Listener([icon = sweeping.get()](EventObject&) { icon->setAngle(120); }));
  const auto states = line("在线状态与展开标记");
  // The mobile state is 1 both times, so the two icons differ only in the desktop state.
  for (const int state : {1, 0}) {
    const auto friendState = states->add<IMFriendStateIcon>();
    friendState->setWidth(60);
    friendState->setHeight(60);
    friendState->setState(state);
    friendState->setMobileState(1);
  }
  // Both kinds of mark in both states, which makes four marks in the row.
  for (const char* type : {IMNextIcon::TRIANGLE, IMNextIcon::ARROW})
    for (const char* state : {"close", "open"}) {
      const auto mark = states->add<IMNextIcon>(type);
      mark->setWidth(40);
      mark->setHeight(40);
      mark->setState(state);
    }
  const auto prices = line("价格");
  prices->setPaddingLeft(40);
  prices->setGap(60);
  for (const char* icon : {"seller", "individual"})
    prices->add<IconLabel>(PRICE, "12.8万")->setIconSource(QString("resource3_0/car/%1.png").arg(icon));
  const auto buttons = line("列表按钮");
  const auto refresh = buttons->add<ListRefreshButton>();
  refresh->setWidth(120);
  refresh->setHeight(117);
  const auto pressed = buttons->add<ListRefreshButton>();
  pressed->setWidth(120);
  pressed->setHeight(117);
  // Sends a touch down with no release after it, so this button stays pressed next to the
  // untouched one.
  pressed->dispatchEvent(TouchEvent(TouchEvent::DOWN, {}));
  const auto share = std::make_shared<ListItemButton>();
  share->btn->showIcon = true;
  buttons->addElement(share);
  share->setWidth(180);
  share->setHeight(100);
  // The style object itself is temporary, but the text style it points to is a constant at
  // namespace level.
  share->btn->setStyle(Style{.normalBackgroundColor = 0xFFAF24, .textStyle = &ON_AMBER});
  share->btn->setIcon("resource3_0/zp/share.png");
  share->btn->setText("分享");
  share->key_isFristOperate = true;
  buttons->setBackgroundColor(0xF5F3F0);
  const auto bubble = buttons->add<Bubble>();
  bubble->setWidth(140);
});

const GalleryPage sideMenu("side-menu", [](Stage&) {
  const auto menu = MainVerticalTab::create();
  menu->destory();  // cancels its requests, which nobody would answer
  // The user is filled in by hand and must be there before setShowName(), which takes no name of
  // its own.
  menu->userInfo = std::make_shared<UserInfo>();
  menu->userInfo->nickName = "王经理（望京西园三区门店）";
  menu->setShowName();
  menu->setMessageNum(3);
  menu->setFootNum(2);
  const auto screen = std::make_shared<View>();
  screen->add<Label>(TITLE, "主界面")->move(24, 24);
  ViewNavigator::instance().pushView(screen);
  // Lets the pushed screen settle before it is slid aside to uncover the menu.
  Clock::instance().advance(1000);
  ViewNavigator::instance().autoSlideToAnchorOrLeft();
});

}  // namespace
