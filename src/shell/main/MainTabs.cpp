/*
 * Keeps the tab bars of the main screen as constant tables, one for each tab set. tabsOf() picks a
 * table, and tabXmlOf() turns the tabs it is given into XML. Selection takes another path: each
 * tab carries a function pointer that broadcasts that tab's event on the bus it receives. The
 * tables have static storage, so a returned span never dangles.
 */
#include "shell/main/MainTabs.h"

#include "events/CarWorkbenchEvent.h"
#include "events/ChatListEvent.h"
#include "events/MainScreenEvents.h"
#include "shell/ShellEvents.h"

namespace velmora {
namespace {

// The event and its values are template arguments, so each instantiation is a plain function
// without captures, and its address fits MainTab::show. CUSTOMERS, for example, sends
// SHOW_MY_CLIENT_TAB with 0.
template <const auto& EVENT, auto... CARRIED>
void tell(Framework& bus) {
  bus.broadcast(EVENT, CARRIED...);
}

// Expands to two initializers, which fill normalIcon and then selectedIcon. The argument must be a
// string literal, since adjacent literals are joined: "desk" gives
// "resource3_0/tab/desk_normal.png" first.
#define ICONS(name) "resource3_0/tab/" name "_normal.png", "resource3_0/tab/" name "_selected.png"

// The three desk tabs share the name "deskView" and differ in class and event. No table below
// holds two of them, so names stay unique within a set.
constexpr MainTab DESK{"deskView", "BaseDeskView", "工作台", ICONS("desk"), tell<IMEvent::SHOW_BASE_DESK_TAB>};
constexpr MainTab HOUSE_DESK{"deskView", "HouseDeskView", "工作台", ICONS("desk"), tell<IMEvent::SHOW_DESK_TAB>};
constexpr MainTab CAR_DESK{"deskView", "CarWorkbench", "工作台", ICONS("desk"),
                           tell<CarWorkbenchEvent::SHOW_CAR_DEST_TAB>};
constexpr MainTab COLLECT_CAR{"shouche",
                              "CollectCarView",
                              "收车",
                              "resource3_0/car/collectCarTabIconNorm.png",
                              "resource3_0/car/collectCarTabIcon.png",
                              tell<IMEvent::SHOW_COLLECT_CAR_VIEW>};
constexpr MainTab CHATS{"message", "ChatListView", "消息", ICONS("message"), tell<ChatListEvent::SHOW_CHAT_LIST_VIEW>};
constexpr MainTab RECRUITER_MESSAGES{"message", "ZPMessageView", "消息", ICONS("message"),
                                     tell<IMEvent::SHOW_ZP_DESK_TAB>};
constexpr MainTab SHOP_DESK{"message", "Deskview", "消息", ICONS("message"), tell<IMEvent::SHOW_SH_DESK_TAB>};
constexpr MainTab CUSTOMERS{"clientView", "MyClientView", "客户", ICONS("myclient"),
                            tell<IMEvent::SHOW_MY_CLIENT_TAB, 0>};
constexpr MainTab JOBS{"zpManagerView", "ZPManagerView", "管理", ICONS("manager"), tell<IMEvent::SHOW_ZP_MANAGER_TAB>};
constexpr MainTab SHOP_POSTS{"shManagerView", "ManagermentView", "管理", ICONS("manager"),
                             tell<IMEvent::SHOW_SH_MANAGER_TAB>};
constexpr MainTab SETTINGS_TAB{"setting", "SystemSettingView", "设置", ICONS("setting"),
                               tell<IMEvent::SHOW_SYSTEM_SETTING_VIEW>};

#undef ICONS

constexpr MainTab HOUSE_MEMBER[] = {HOUSE_DESK, CHATS, CUSTOMERS, SETTINGS_TAB};
constexpr MainTab CAR_MEMBER[] = {CAR_DESK, COLLECT_CAR, CHATS, SETTINGS_TAB};
constexpr MainTab RECRUITER[] = {RECRUITER_MESSAGES, JOBS, SETTINGS_TAB};
constexpr MainTab SHOP[] = {SHOP_DESK, SHOP_POSTS, SETTINGS_TAB};
constexpr MainTab CAR[] = {DESK, COLLECT_CAR, CHATS, SETTINGS_TAB};
constexpr MainTab GENERAL[] = {DESK, CHATS, CUSTOMERS, SETTINGS_TAB};

}  // namespace

std::span<const MainTab> tabsOf(TabSet set) {
  switch (set) {
    case TabSet::HOUSE_MEMBER:
      return HOUSE_MEMBER;
    case TabSet::CAR_MEMBER:
      return CAR_MEMBER;
    case TabSet::RECRUITER:
      return RECRUITER;
    case TabSet::SHOP:
      return SHOP;
    case TabSet::CAR:
      return CAR;
    case TabSet::GENERAL:
      break;
  }
  // Also reached by a value that matches no enumerator, so callers get a usable tab bar in that
  // case too.
  return GENERAL;
}

// Values are inserted without XML escaping, so the tables must not contain quotes, "&" or "<". An
// empty span gives just the root element.
QString tabXmlOf(std::span<const MainTab> tabs) {
  QString xml = "<mainInterfaceView>";
  for (const MainTab& tab : tabs)
    xml += QString(R"(<view name="%1" clazz="%2" tabText="%3" normalIcon="%4" selectedIcon="%5"/>)")
               .arg(tab.name, tab.clazz, tab.caption, tab.normalIcon, tab.selectedIcon);
  return xml + "</mainInterfaceView>";
}

}  // namespace velmora
