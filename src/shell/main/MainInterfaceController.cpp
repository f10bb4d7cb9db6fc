/*
 * Builds the main screen, chooses its tabs by trade and memberships, and passes requests from
 * other modules on to the tab bar. showMainInterface() lays the tabs and pushes the view, and
 * onScreenCreated() then connects the listeners. The contacts may be loaded before or after that,
 * so created_ and loaded_ record both events, and the later one lets changeTab() deliver held
 * taps. tabs_ has the same order as the bar, so one index serves for both.
 */
#include "shell/main/MainInterfaceController.h"

#include "events/ChatListEvent.h"
#include "events/MainScreenEvents.h"
#include "model/Config.h"
#include "model/UnReadNews.h"
#include "runtime/DLogger.h"
#include "services/passport/PPUManager.h"
#include "shell/mipush/MipushTypeData.h"
#include "sql/proxy/ChatFastReplyProxy.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/UserActivity.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr char MESSAGE_TAB[] = "message";
constexpr char TAB_REPORT[] = "main_tab_change_";  // followed by the tab's index

// The chat's default quick replies: `recruitment` for recruiters, `general` for all other merchants.
struct DefaultReply {
  qint64 id;
  const char *general, *recruitment;
};
constexpr DefaultReply REPLIES[] = {
    {2, "您好，请问有什么可以帮助您？", "感谢您关注我发布的招聘信息"},
    {3, "货真价实，不还价的哦：）", "向您推荐一个适合的职位"},
    {4, "您来晚一步了，不过我们还有其他选择。", "您希望了解什么？"},
};

// Flattens the user type, the memberships and their categories into one sorted list that serves
// only for comparison. User type 1 and a membership of type 5 with the categories 9 and 3 give 1,
// 3, 5, 9.
QList<int> kindsOf(const VipUserInfo& memberships, const ZPUserInfo& recruiter) {
  QList<int> kinds{recruiter.userType};
  for (const VipInfo& one : memberships.userServerInfos) {
    kinds += one.qrn_type;
    for (const CateInfo& category : one.cateInfos) kinds += category.cateID;
  }
  std::ranges::sort(kinds);  // the server may send the same memberships in another order
  return kinds;
}

}  // namespace

void MainInterfaceController::showMainInterface() {
  if (!screen()) {
    navigator().popAllView();
    // Reset for each new screen. If loaded_ kept its value from an earlier login,
    // onScreenCreated() would call changeTab() before the new contacts are there.
    created_ = loaded_ = tradeHasNews_ = false;
    const auto view = std::make_shared<MainInterface>();
    view->addEventListener(Element::CREATION_COMPLETE, listener(this, &MainInterfaceController::onScreenCreated));
    // The view is passed as an argument because screen() cannot find it before it has been pushed.
    layTabs(*view);
    navigator().pushView(view, MotionType::NONE);
    view->setCanShowMainMenu(false);
  }
  if (PPUManager::getinstance().isGetPPUSuccess) return;
  AlertView::say("您的账号出现异常，导致部分功能无法使用，请尽快与客服取得联系。", "知道了");
}

void MainInterfaceController::layTabs(MainInterface& screen) {
  const TabSet set = tabSetOf(userInfo->industryId, zpUserInfo->userType);
  tabs_ = tabsOf(set);
  memberships_ = kindsOf(*vipUserInfo, *zpUserInfo);
  const auto chats = std::find_if(tabs_.begin(), tabs_.end(), [](const MainTab& tab) {
    return QLatin1String(tab.clazz) == QLatin1String("ChatListView");
  });
  // The position of the chat list in the bar, such as 1 if it is the second tab, or -1 if this
  // merchant has no such tab.
  Config::msgTabIndex = chats == tabs_.end() ? -1 : int(chats - tabs_.begin());
  setDefaultReplies(set == TabSet::RECRUITER);
  screen.tabs->setViewXML(tabXmlOf(tabs_));
}

void MainInterfaceController::followMembership() {
  const auto isLaid = [this] { return memberships_ == kindsOf(*vipUserInfo, *zpUserInfo); };
  if (!screen() || isLaid()) return;
  // The conditions are checked again when the merchant is idle, because the screen or the
  // memberships may have changed by then. If the main screen is not in front at that moment,
  // nothing happens, and onCurrent() tries again later.
  onceUserIdle(bound([this, isLaid] {
    const auto view = screen();
    if (!view || !isInFront(*view) || view->tabs->index() < 0 || isLaid()) return;
    // Must be read before layTabs() replaces tabs_. The name is kept rather than the index, since
    // the same index may mean another tab in the new set.
    const QString tab = tabs_[size_t(view->tabs->index())].name;
    layTabs(*view);
    showUnread();
    view->tabs->setTabWithName(tab);
    // The new set may lack the earlier tab. If no tab is selected now, the first one is taken.
    if (view->tabs->index() < 0) view->tabs->setIndex(0);
  }));
}

void MainInterfaceController::setDefaultReplies(bool recruiter) {
  for (const ChatFastReplyRow& row : ChatFastReplyProxy::getInstance().check_chatfastreply())
    for (const DefaultReply& reply : REPLIES) {
      // Do not replace what the merchant wrote.
      const bool isDefault = row.content == reply.general || row.content == reply.recruitment;
      const QString wanted = recruiter ? reply.recruitment : reply.general;
      // For a recruiter, row 3 with the general text gets the recruitment text. On the next run
      // the content equals wanted, so nothing is written.
      if (row.id == reply.id && isDefault && row.content != wanted)
        ChatFastReplyProxy::getInstance().update_chatfastreply(row.id, wanted);
    }
}

void MainInterfaceController::onScreenCreated(EventObject& event) {
  event.target()->removeEventListener(Element::CREATION_COMPLETE,
                                      listener(this, &MainInterfaceController::onScreenCreated));
  const auto view = screen();
  if (!view) return;
  view->addEventListener(View::TOGGLE_CURRENT_VIEW, listener(this, &MainInterfaceController::onCurrent));
  // Must be connected before setIndex(0) below, so that onTab() learns of the first selection.
  view->tabs->addEventListener(TarvikTabNavigator::TAB_INDEX_CHANGE, listener(this, &MainInterfaceController::onTab));
  UnReadNews& news = UnReadNews::getInstance();
  // A notifier works only as long as its object exists, so they are stored here. Clearing first
  // drops those from an earlier screen, which would otherwise call showUnread() a second time for
  // each change.
  counters_.clear();
  for (QProperty<int>* counter : {&news.msgNewsNum, &news.systemNewsNum, &news.footPrintNewsNum, &news.recommendNewsNum,
                                  &news.userRecommendNewsNum, &news.velmoraTeamNewsNum})
    counters_.push_back(counter->addNotifier([this] { showUnread(); }));
  // The notifiers report only later changes, so the present counts must be shown once by hand.
  showUnread();
  created_ = true;
  // While a tapped push message is held, no tab is selected yet. changeTab() makes up for it after
  // the message has been handled.
  if (!mipushReceiveModel->held()) view->tabs->setIndex(0);
  if (loaded_) changeTab();
}

void MainInterfaceController::showUnread() {
  if (const auto view = screen())
    view->tabs->changeTabFlag(MESSAGE_TAB, tradeHasNews_ || UnReadNews::getInstance().notificationNum() > 0);
}

void MainInterfaceController::onTab(EventObject&) {
  const auto view = screen();
  if (!view) return;
  if (isInFront(*view)) PopUpManager::getInstance().closeThoseOfScreen();
  const int index = view->tabs->index();
  // The index is negative while no tab is selected, so it is checked before it is used on tabs_.
  if (index >= 0 && index < int(tabs_.size())) tabs_[size_t(index)].show(*framework);
  ReportLog::report(TAB_REPORT + QString::number(index));
}

void MainInterfaceController::onCurrent(EventObject&) {
  followMembership();
  const auto view = screen();
  if (view) broadcast(IMEvent::MAININTERFACE_ACTIVE, view->tabs->index());
}

void MainInterfaceController::changeTab() {
  // Set before the early return, so that onScreenCreated() knows that it has to call this function
  // again.
  loaded_ = true;
  const auto view = screen();
  // Wait until the main screen is complete. onScreenCreated() then calls this function again.
  if (view && !created_) return;
  mipushReceiveModel->checkPushHandler();
  notificationManager->releaseTaps();
  // No tab is selected yet if the merchant had tapped a push message before the main screen was ready. Then select the
  // first tab, unless the message has opened a screen or selected a tab.
  if (view && view->tabs->index() < 0 && isInFront(*view)) view->tabs->setIndex(0);
}

void MainInterfaceController::holdTaps() {
  mipushReceiveModel->holdTaps();
  notificationManager->holdTaps();
}

bool MainInterfaceController::isInFront(const MainInterface& screen) const {
  // While one view is moving in or out, no screen counts as being in front.
  return !navigator().isViewMotioning && navigator().currentView().get() == &screen;
}

void MainInterfaceController::setTab(const QString& name, const std::optional<int>& subTab,
                                     const std::optional<bool>& popToFirst) {
  if (!screen()) return;
  if (popToFirst.value_or(false)) navigator().popToFirstView(MotionType::NONE);
  // Some customer lists are not opened through the tab bar: subTab 2 and 3 are answered with a
  // broadcast, and no tab is selected here. Without a subTab both comparisons are false.
  if (name == "myClientTab") {
    if (subTab == 2) return broadcast(ChatListEvent::SHOW_FANGKEZUJI_LIST_VIEW);
    if (subTab == 3) return broadcast(ChatListEvent::SHOW_ZHINENGTUIJIAN_LIST_VIEW);
    // A car dealer's customers have no tab, but a screen of their own.
    if (userInfo->industryId == BaseIdentityChooseType::CAR) return broadcast(IMEvent::SHOW_MY_CLIENT_TAB, 0);
  }
  static const QHash<QString, QString> aliases{
      {"contactBoostTab", MESSAGE_TAB}, {"myClientTab", "clientView"}, {"systemSettingTab", "setting"}};
  navigator().popToFirstView();  // the tabs lie under every other screen
  // A name without an alias is used unchanged: "contactBoostTab" becomes "message", while
  // "shouche" stays as it is.
  screen()->tabs->setTabWithName(aliases.value(name, name));
}

void MainInterfaceController::setTabFlag(const QString& name, bool on) {
  if (name == MESSAGE_TAB) {
    // Kept in a field because showUnread() combines it with the unread count: switching it off
    // with three unread messages leaves the dot on.
    tradeHasNews_ = on;
    showUnread();
  } else if (const auto view = screen()) {
    view->tabs->changeTabFlag(name, on);
  }
}

void MainInterfaceController::readNewsMessageHandler(const std::shared_ptr<Friend>& contact) {
  // A contact without unread messages is skipped, so repeated calls do not clear the notifications
  // again.
  if (!screen() || !contact || contact->msgNum <= 0) return;
  userInfoManager->markRead(contact);
  notificationManager->clearAllNotification(NotificationExtentionManager::CHAT_MESSAGE, {});
}

void MainInterfaceController::queryMainInterfaceState(const std::function<void(bool, int)>& callback) {
  if (!callback) return DLogger::log("查询主界面状态方法收到的callback函数为null");
  const auto view = screen();
  // Unlike isInFront(), this is also true during a transition. The index may still be -1 if no tab
  // is selected yet.
  if (view && navigator().currentView() == view)
    callback(true, view->tabs->index());
  else
    callback(false, -1);
}

void MainInterfaceController::showDeskViewGuide(const QString& className) {
  const auto view = screen();
  const ViewClass guide = ViewClass::byName(className);
  if (!view || !guide) return;
  const auto overlay = guide.make();
  overlay->fillParent();
  // The overlay becomes a child of the main screen, added after the tabs, so it covers them.
  view->addElement(overlay);
}

void MainInterfaceController::checkMiPush(const QString& from, const QString& type) {
  if (!screen() || from != MipushTypeData::FROM_MIPUSH) return;
  // Each type leads to a different tab: the default type to the first one, PUSH_TYPE_SET to the
  // settings through a broadcast, and CAR_SHOUCHE_LIST to "shouche", but only for car dealers.
  // Other types have no effect.
  if (type == MipushTypeData::PUSH_TYPE_DEFAULT) {
    navigator().popToFirstView();
    screen()->tabs->setIndex(0);
  }
  if (type == MipushTypeData::PUSH_TYPE_SET)
    broadcast(IMEvent::SET_MAININTERFACE_TAB_INDEX, QString("systemSettingTab"));
  if (type == MipushTypeData::CAR_SHOUCHE_LIST && userInfo->industryId == BaseIdentityChooseType::CAR)
    setTab("shouche", {}, {});
}

}  // namespace velmora
