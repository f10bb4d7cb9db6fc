/*
 * Builds the side menu: a header with a status icon and the user's name, above a list of four
 * entries. The constructor fills the list and requests the user; counts, status and name are set
 * later through the public methods. A tap on an entry goes out as a request with the index of its
 * row.
 */
#include "shell/sidemenu/MainVerticalTab.h"

#include "shell/ShellEvents.h"
#include "shell/sidemenu/MainVerticalTabListRenderer.h"

namespace velmora {
namespace {

constexpr Style NAME{.color = 0xFFFFFF, .size = 40, .fontName = fonts::LIGHT};
constexpr char MESSAGE_ITEM[] = "消息";

struct Entry {
  const char *label, *icon;
};
// The order counts: the position becomes the row's index, by which the receiver of the tap chooses
// the tab. "客户" is third, so it sends 2.
constexpr Entry ENTRIES[] = {{"工作台", "resource3_0/tab/desk_normal.png"},
                             {MESSAGE_ITEM, "resource3_0/tab/message_normal.png"},
                             {"客户", "resource3_0/tab/myclient_normal.png"},
                             {"设置", "resource3_0/tab/setting_normal.png"}};

}  // namespace

std::shared_ptr<MainVerticalTab>& MainVerticalTab::instance() {
  // This pointer is never destroyed, so that it can be used even while the app ends.
  static auto& held = *new std::shared_ptr<MainVerticalTab>;
  return held;
}

// Creates a menu on first use, but does not put it on the stage. create() replaces the instance,
// so a pointer taken before that still refers to the former menu.
std::shared_ptr<MainVerticalTab> MainVerticalTab::getInstance() {
  if (!instance()) instance() = std::make_shared<MainVerticalTab>();
  return instance();
}

std::shared_ptr<MainVerticalTab> MainVerticalTab::create() {
  const auto menu = instance() = std::make_shared<MainVerticalTab>();
  menu->fillParent();
  ApplicationInfo::stage()->addElementAt(menu, 0);
  return menu;
}

MainVerticalTab::MainVerticalTab() {
  name = "mainVerticalTab";
  setControllerId("mainVerticalTabController");
  setEffectPlayOver(true);  // marks the slide-in as done: the menu has none, but CREATION_COMPLETE waits for it
  setBackgroundColor(MainVerticalTabListRenderer::NORMAL_COLOR);
  quint32 index = 0;
  for (const Entry& entry : ENTRIES) {
    const auto row = std::make_shared<MainVerticalTabVO>();
    row->index = index++;
    row->imageSource = entry.icon;
    row->labelText = entry.label;
    menuListData->append(row);
  }
  // Without an answer, userInfo stays null, and setShowName() does nothing.
  req(IMEvent::GET_MAINTAB_USERNAME, {}, [this](const auto& user) {
    if (user) userInfo = *user;
  });
  // With the bar, the header is 108 + 40 = 148 high, and the list below starts at 148.
  const double bar = ApplicationInfo::isIOS7() ? 40 : 0;  // the device's status bar lies over the header
  const auto header = add<HGroup>();
  header->fillWidth(108 + bar);
  header->setPaddingTop(bar);
  header->setPaddingLeft(30);
  header->setGap(10);
  header->setVerticalAlign(BoxLayout::MIDDLE);
  onlineIcon_ = header->add<RichBitmapImage>("resource3_0/icon/userOnLine.png");
  onlineIcon_->setSize(50, 50);
  nameLabel_ = header->add<Label>(NAME);
  // The name starts at 30 + 50 + 10 = 90, after padding, icon and gap. Subtracting 110 leaves 20
  // free at the right edge.
  nameLabel_->setMaxSize(MainVerticalTabListRenderer::WIDTH - 110, 1e9);
  list_ = add<List>();
  list_->setRenderer<MainVerticalTabListRenderer>();
  list_->setItems(menuListData);
  list_->setWidth(MainVerticalTabListRenderer::WIDTH);
  list_->setTop(108 + bar);
  list_->setBottom(0);
  list_->addEventListener(ListBase::ITEM_CLICK, listener(this, &MainVerticalTab::onItem));
}

// Stores one kind and shows the sum of all kinds: 3 messages and 2 system news give 5, and setting
// the messages to 0 leaves 2. A negative count is taken as 0. The row is found by its label, so
// ENTRIES must keep an entry with MESSAGE_ITEM.
void MainVerticalTab::setCount(Kind kind, int count) {
  unread_[kind] = std::max(0, count);
  const auto row = menuListData->find([](const MainVerticalTabVO& one) { return one.labelText == MESSAGE_ITEM; });
  row->msgNum = std::accumulate(unread_.begin(), unread_.end(), 0);
  menuListData->itemUpdated(row.get());
}

void MainVerticalTab::statusImgJudge(int status) {
  // An invisible user is connected too, so the icon shows them as online.
  isOnline = status == UserInfo::ONLINE || status == UserInfo::INVISIBLE;
  onlineIcon_->setSource(isOnline ? "resource3_0/icon/userOnLine.png" : "resource3_0/icon/userOffline.png");
}

void MainVerticalTab::setShowName() {
  if (!userInfo) return;
  showName = userInfo->nickName.isEmpty() ? userInfo->account : userInfo->nickName;
  nameLabel_->setText(showName);
}

void MainVerticalTab::onItem(EventObject&) {
  const auto row = menuListData->value(list_->selectedIndex());
  if (row) req(IMEvent::GET_MAINTAB_MENUINDEX, row->index);
}

}  // namespace velmora
