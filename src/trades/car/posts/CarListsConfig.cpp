#include "car/CarStartConfig.h"
#include "car/posts/CarIMSocketManager.h"
#include "car/posts/CarListView.h"
#include "ui/alerts/Hints.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {
namespace {

QString summaryOf(const CarBatchTally& tally) {
  if (tally.faildCount == 0) return "您勾选的信息已经全部推送成功";
  if (tally.successCount == 0 && tally.unanswered == tally.faildCount) return "您勾选的信息推送失败";
  return QString("您勾选的信息%1条推送成功%2条推送失败").arg(tally.successCount).arg(tally.faildCount);
}

class CarListController : public ScreenController {
 public:
  void showListView() {
    const auto screen = std::make_shared<CarListView>();
    show(screen);
    screen->setCanShowMainMenu(true);
  }

  // The dealer may have left the list by then. Over another screen only what was not done is worth a hint.
  void tellOfBatch(const CarBatchTally& tally) {
    const auto list = std::dynamic_pointer_cast<CarListView>(view.lock());
    const bool isSeen = list && !list->destroyed() && ViewNavigator::instance().isInFront(*list);
    if (tally.faildCount > 0) return showWarning(summaryOf(tally));
    if (isSeen) showSuccess(summaryOf(tally));
  }
};

}  // namespace

void CarStartConfig::declareLists() {
  using namespace CarListEvent;
  bean<CarIMSocketManager>("carIMSocketManager");
  bean<CarListController>("carListController")
      .with(&CarListController::model, "carIMSocketManager")
      .on(SHOW_MY_LIST_VIEW_EVENT, &CarListController::showListView)
      .on(BACK_TO_LIST_FROM_DETAILVIEW)
      .on(PUSH_STATUS_CHANGED)
      .on(BATCH_PUSH_ENDED)
      .on(BATCH_PUSH_ENDED, &CarListController::tellOfBatch)
      .on(CarPostEvent::JINGZHUN_STATUS_CHANGED)
      .on(CarPostEvent::POST_TAKEN)
      .on(TITLE_CHANGED)
      .on(POST_DELETED);
}

}  // namespace velmora
