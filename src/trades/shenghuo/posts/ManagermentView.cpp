/*
 * Shows the shop's posts and carries out what the merchant chooses in the bar under a post. open_
 * holds the one post whose bar is shown: toggleMenu() moves it, and on() lets a button act only
 * for that post. Refreshing, deleting and sharing go out as requests, and the list is corrected
 * when the matching change is heard. The second screen loads a post's page in a web frame.
 */
#include "shenghuo/posts/ManagermentView.h"

#include "events/MainScreenEvents.h"
#include "screens/Placeholder.h"
#include "screens/web/PageFrame.h"
#include "shenghuo/Reports.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"
#include "utils/WebLink.h"

namespace velmora {
namespace {

constexpr int POSTS_A_PAGE = 30;

}  // namespace

ManagermentView::ManagermentView() : Screen("信息管理", TAB) {
  using Row = SHManagermentRanderer;
  setControllerId(CONTROLLER);
  // Nothing is loaded here: the first load comes with SHOW_SH_MANAGER_TAB below.
  postlist_ = body->add<PagedList<Row>>(
      ManagementEvent::GET_MANAGEMENT_NEW_INFO, ManagementEvent::GET_MANAGEMENT_LIST_INFO,
      Paging{.pageSize = POSTS_A_PAGE, .empty = "暂无生活服务信息", .loadsAtOnce = false});
  postlist_->onTap = [this](const ShopPostPtr& post) { toggleMenu(post); };
  postlist_->onPage = [this](const auto&) {
    // A loaded page may hold a new object for the open post. Move open_ to it, because on() and
    // toggleMenu() compare pointers and would otherwise no longer recognize the post.
    const ShopPostPtr again = open_ ? postlist_->find(open_->id) : nullptr;
    if (!again || again == open_) return;
    (open_ = again)->isShowMenu = true;
    postlist_->redraw(*again);
  };
  on(Row::ITEM_REFRESH, ReportLogKey::SH_BUTTON_REFRESH_POST, &ManagermentView::refresh);
  on(Row::ITEM_DELETE, ReportLogKey::SH_BUTTON_DELETE_POST, &ManagermentView::askToDelete);
  on(Row::ITEM_CLICK, ReportLogKey::SH_BUTTON_DETAIL_POST, &ManagermentView::view);
  on(Row::ITEM_SHARE, ReportLogKey::SH_BUTTON_SHARE_POST, &ManagermentView::share);
  hear(IMEvent::SHOW_SH_MANAGER_TAB, [this] {
    ReportLog::report(ReportLogKey::SH_SHOW_TAB_MANAGERMENT);
    // Forget the open post before reloading, or onPage would open its bar again.
    open_.reset();
    postlist_->reload();
  });
  // Show the new date at once: a refresh costs money, and with the old date the merchant might pay for another one.
  hear(ManagementEvent::REFRESH_MANAGEMENT_INFO, [this](const ManagementEvent::Chosen& chosen, auto&) {
    postlist_->change(chosen.post->id, [](InfoManagerVO& post) { post.posttime = Clock::instance().now(); });
  });
  hear(ManagementEvent::DELETE_MANAGEMENT_INFO,
       [this](const ManagementEvent::Chosen& chosen, auto&) { postlist_->remove(chosen.post->id); });
}

void ManagermentView::on(const char* operation, const char* report,
                         void (ManagermentView::*carryOut)(const ShopPostPtr&)) {
  addEventListener(operation, [this, report, carryOut](EventObject& event) {
    // The cast is unchecked, so events with these names must be ManagementControlEvents.
    const ShopPostPtr& post = static_cast<ManagementControlEvent&>(event).eventData;
    if (post != open_) return;  // ignore a quick second tap: the first one has closed the bar with the buttons
    ReportLog::report(report);
    (this->*carryOut)(post);
  });
}

void ManagermentView::toggleMenu(const ShopPostPtr& post) {
  // With A open, a tap on B gives before = A and open_ = B: A's bar is hidden and B's shown. A
  // second tap on B leaves open_ null, so only B is redrawn, without its bar.
  const ShopPostPtr before = std::exchange(open_, post == open_ ? nullptr : post);
  for (const ShopPostPtr& changed : {before, open_}) {
    if (!changed) continue;
    changed->isShowMenu = changed == open_;
    postlist_->redraw(*changed);
  }
  // The bar makes the row taller, so a row near the lower edge may need scrolling.
  if (open_) postlist_->list->list->ensureIndexIsVisible(postlist_->list->data()->indexOf(open_.get()));
}

void ManagermentView::refresh(const ShopPostPtr& post) {
  // VIP posts are turned away before any request is made.
  if (post->isvip) return showWarning("暂不支持对VIP信息的刷新");
  ask(ManagementEvent::REFRESH_MANAGEMENT_INFO, ManagementEvent::Chosen{post});
}

void ManagermentView::askToDelete(const ShopPostPtr& post) {
  // Holds the post itself, so the answer applies to it even if open_ changes while the question is
  // shown.
  const auto carryOut = [this, post] { ask(ManagementEvent::DELETE_MANAGEMENT_INFO, ManagementEvent::Chosen{post}); };
  AlertView::ask("确认要删除", bound(carryOut));
}

void ManagermentView::view(const ShopPostPtr& post) {
  Framework::getInstance().broadcast(SHEvent::SHOW_MANAGEMENT_DETAIL_VIEW, post);
}

void ManagermentView::share(const ShopPostPtr& post) {
  ask(ManagementEvent::SHARE_MANAGEMENT_INFO, post);
}

ManagermentDetailView::ManagermentDetailView(const ShopPostPtr& postitem) : Screen("信息详情") {
  // Without a usable link, show the reason instead of an empty frame.
  if (webLink(postitem->posturl).isEmpty()) {
    body->add<Placeholder>([] {})->showReason("这条信息的页面无法打开");
    return;
  }
  const QString address = withQuery(postitem->posturl.trimmed(), {{"-15", 1}, {"refresh", QString("false")}});
  body->add<PageFrame>()->load(address);
}

}  // namespace velmora
