/*
 * Wires up the three screens of the urgent board: the public lists, the dealer's own posts and the
 * form for a new post. For each screen a model bean and a controller bean are declared; the
 * controller gets its model by the bean's name and opens its view when the registered event
 * arrives. The controllers share no state and are reached through events only.
 */
#include "car/CarStartConfig.h"
#include "car/Reports.h"
#include "car/board/form/JJPublishView.h"
#include "car/board/list/CarQuickBusinessListModel.h"
#include "car/board/list/CarQuickBusinessListView.h"
#include "car/board/own/CarMyQuickBusinessListModel.h"
#include "car/board/own/CarMyQuickBusinessListView.h"
#include "events/CarWorkbenchEvent.h"
#include "events/NotificationEvents.h"
#include "screens/ScreenOpener.h"

namespace velmora {
namespace {

class CarQuickBusinessListController : public ScreenOpener {
 public:
  void showQuickBusinessList() {
    openAnew<CarQuickBusinessListView>();
    ReportLog::report(CarReportLogData::CAR_CHESHANGQUAN_CLICK);
  }
  // Listens to clicks on push messages of every kind and lets through only those that lead to the
  // board. It broadcasts the opening event instead of calling showQuickBusinessList, so a push
  // takes the same path as other openings.
  void checkMiPush(const QString& from, const QString& type) {
    if (from == "mipush" && type == "car_jiqiu_list")
      Framework::getInstance().broadcast(IMEvent::SHOW_CAR_QUICK_BUSINESS_LIST);
  }
};

class CarMyQuickBusinessListController : public ScreenOpener {
 public:
  // `listType` counts from 1, UrgentKind::index from 0. nullopt shows the first list.
  void showMyQuickBusinessList(std::optional<int> listType) {
    // Converts the event's number to an index: nullopt becomes 1 and then 0, the wanted cars; 2
    // becomes 1, the cars for sale. A 0 would become -1, for which UrgentKind::at returns the cars
    // for sale.
    openAnew<CarMyQuickBusinessListView>(UrgentKind::at(listType.value_or(1) - 1));
  }
};

class JJPublishlViewController : public ScreenOpener {
 public:
  // Returns to the form if it is still open, since it may contain a half-written post.
  void showView(int type) { openOnce<JJPublishView>(UrgentKind::at(type)); }
};

}  // namespace

void CarStartConfig::declareBoard() {
  using namespace CarQuickBusinessListEvent;
  using namespace JJPublishEvents;
  // The names are plain strings that link the beans, so a model's name here must match the one
  // given to its controller below.
  bean<CarQuickBusinessListModel>("carQuickBusinessListModel")
      .with(&CarQuickBusinessListModel::friendTempInfo, "friendTempInfoManager");
  bean<CarQuickBusinessListController>("carQuickBusinessListController")
      .with(&ScreenController::model, "carQuickBusinessListModel")
      .on(IMEvent::SHOW_CAR_QUICK_BUSINESS_LIST, &CarQuickBusinessListController::showQuickBusinessList)
      .on(IMEvent::MIPUSH_CLICK, &CarQuickBusinessListController::checkMiPush);

  bean<CarMyQuickBusinessListModel>("carMyQuickBusinessListModel");
  bean<CarMyQuickBusinessListController>("carMyQuickBusinessListController")
      .with(&ScreenController::model, "carMyQuickBusinessListModel")
      .on(IMEvent::SHOW_CAR_MY_QUICK_BUSINESS_LIST, &CarMyQuickBusinessListController::showMyQuickBusinessList);

  bean<JJPublishViewModel>("jjPublishViewModel");
  bean<JJPublishlViewController>("jjPublishlViewController")
      .with(&ScreenController::model, "jjPublishViewModel")
      .on(SHOW_JJ_VIEW, &JJPublishlViewController::showView);
}

}  // namespace velmora
