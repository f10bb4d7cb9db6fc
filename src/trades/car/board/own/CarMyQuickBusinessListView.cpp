#include "car/board/own/CarMyQuickBusinessListView.h"

#include "car/CarReportLogData.h"
#include "car/board/own/CarMyQuickBusinessListModel.h"
#include "forms/publication/PublishedPost.h"
#include "screens/share/ShareCom.h"
#include "ui/alerts/Hints.h"

namespace velmora {
namespace {

QString wordsForOwnPost(const Failure& failure, const QString& otherwise) {
  const bool isUnsteady = failure.code == ResultCode::TIMEOUT || failure.code == ResultCode::FAIL_OFFLINE;
  return isUnsteady ? UrgentWords::UNSTEADY : otherwise;
}

}  // namespace

CarMyQuickBusinessListView::CarMyQuickBusinessListView(const UrgentKind& first)
    : QuickBusinessScreen("我的", first), list_(addList<CarMyQuickBusinessListSkin>(*body)) {
  offer(QuickItemEvent::FENXIANG_CLICK, &CarMyQuickBusinessListView::share);
  offer(QuickItemEvent::DELETE_CLICK, &CarMyQuickBusinessListView::remove);
  offer(QuickItemEvent::UPDATE_CLICK, &CarMyQuickBusinessListView::update);
  showKind();
}

void CarMyQuickBusinessListView::offer(const char* eventType, Deed deed) {
  onItem(eventType, [this, deed](const QuickBusinessListVO& post) {
    if (!deleted_.contains(post.infoid)) (this->*deed)(post);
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
                   .imageSource = sharePictureOf(post.showPic()),
                   .dis = post.content,
                   .disLink = site});
  CarReportLogData::send(kind().shareReport);
}

void CarMyQuickBusinessListView::remove(const QuickBusinessListVO& post) {
  CarReportLogData::send(CarReportLogData::CAR_QUICK_BUSINESS_DELETE_CLICK);
  ask(CarQuickBusinessListEvent::DELETE_CLICK, post.infoid, Cover::BUSY, [this, id = post.infoid] {
    deleted_.insert(id);
    showSuccess("信息删除成功");
  }).orElse([](const Failure& failure) { showWarning(wordsForOwnPost(failure, "信息删除失败，请重试")); });
}

void CarMyQuickBusinessListView::update(const QuickBusinessListVO& post) {
  CarReportLogData::send(kind().updateReport);
  ask(CarQuickBusinessListEvent::UPDATE_JIQIU_POST, post.infoid, Cover::BUSY, [report = kind().updatedReport] {
    CarReportLogData::send(report);
    showSuccess("信息刷新成功");
  }).orElse([](const Failure& failure) {
    showWarning(wordsForOwnPost(failure, textOf(failure, "信息刷新失败，请重试")));
  });
}

}  // namespace velmora
