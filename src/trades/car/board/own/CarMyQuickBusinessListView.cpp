/*
 * Connects the buttons of the dealer's post cards to sharing, deleting and refreshing. Each tap
 * passes through offer(), which drops it if the post is already deleted; deletion and refresh then
 * go as changes to the model, with the post described by own().
 */
#include "car/board/own/CarMyQuickBusinessListView.h"

#include "car/Reports.h"
#include "car/board/own/CarMyQuickBusinessListModel.h"
#include "forms/publication/PublishedPost.h"
#include "screens/share/ShareCom.h"
#include "utils/Thumbnail.h"

namespace velmora {
// The list must exist before showKind() runs, since that sets its texts and filter.
CarMyQuickBusinessListView::CarMyQuickBusinessListView(const UrgentKind& first)
    : QuickBusinessScreen("我的", first), list_(addList<CarMyQuickBusinessListSkin>(*body, Paging::FIRST_PAGE)) {
  offer(QuickItemEvent::FENXIANG_CLICK, &CarMyQuickBusinessListView::share);
  offer(QuickItemEvent::ITEM_DELETE_CLICK, &CarMyQuickBusinessListView::remove);
  offer(QuickItemEvent::UPDATE_CLICK, &CarMyQuickBusinessListView::update);
  showKind();
}

// Looks up the id at the time of the tap, not when the handler is registered, so one check covers
// posts that are deleted later.
void CarMyQuickBusinessListView::offer(const char* eventType, UserAction action) {
  onItem(eventType, [this, action](const QuickBusinessListVO& post) {
    if (!deleted_.contains(post.infoid)) (this->*action)(post);
  });
}

void CarMyQuickBusinessListView::showKind() {
  list_->setEmptyText(kind().noOwnPosts);
  list_->offerWhenEmpty(kind().publishFirst, [this] { publish(); });
  list_->setFilter({&kind()});
}

void CarMyQuickBusinessListView::share(const QuickBusinessListVO& post) {
  const QString site = Config::UPDATE_LINK();
  ShareCom::offer({.title = "我为大家推荐",
                   .titleLink = site,
                   .imageSource = post.pic.isEmpty() ? sharePictureOf({}) : pictureAt(post.showPic()),
                   .dis = post.content,
                   .disLink = site});
  ReportLog::report(kind().shareReport);
}

void CarMyQuickBusinessListView::remove(const QuickBusinessListVO& post) {
  ReportLog::report(CarReportLogData::CAR_QUICK_BUSINESS_DELETE_CLICK);
  // The id is noted only once the deletion has succeeded, so the buttons still work after a
  // failure.
  ask(CarQuickBusinessListEvent::DELETE_CLICK, own(post), Cover::BUSY,
      [this, id = post.infoid] { deleted_.insert(id); });
}

void CarMyQuickBusinessListView::update(const QuickBusinessListVO& post) {
  ReportLog::report(kind().updateReport);
  ask(CarQuickBusinessListEvent::UPDATE_JIQIU_POST, own(post));
}

// Stores a pointer to the kind on display. The model reads `updatedReport` through it after the
// answer, so the kind must still exist then.
OwnUrgentPost CarMyQuickBusinessListView::own(const QuickBusinessListVO& post) const {
  return {post.infoid, OwnUrgentPost::nameFor(post.content), &kind()};
}

}  // namespace velmora
