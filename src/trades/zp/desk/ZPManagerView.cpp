/*
 * Builds the recruiter's desk on top of the shared optimisation screen: it adds a dot and a second
 * button to the optimise box, a row for each shortcut and a publish action. Taps become requests
 * from ZPDeskEvent, so the view itself changes no jobs. Once the screen is created, the
 * recruiter's city is reported, after a wait for the location service if no city is known yet.
 */
#include "zp/desk/ZPManagerView.h"

#include "desk/OperateGroup.h"
#include "events/MainScreenEvents.h"
#include "platform/PlatformManager.h"
#include "zp/Reports.h"
#include "zp/desk/ZPDeskModel.h"
#include "zp/quick/ZPQuickJobListView.h"

namespace velmora {
namespace {

constexpr double FLAG_RADIUS = 10, FLAG_INSET = 28, CUSTOM_WIDTH = 300, CUSTOM_HEIGHT = 76;
constexpr QRgb FLAG_COLOR = 0xFF5A00;
constexpr Style ZPDeskWhiteTextStyle{.color = 0xFFFFFF, .size = 32};
constexpr Style ZPDeskViewManualOptimizeButton = buttonStyle(0xF0A422, 0xFFAF24, ZPDeskWhiteTextStyle);

constexpr struct {
  const char* sign;
  const char* name;
  const char* remark;
  const Request<>& request;
} SHORTCUTS[] = {
    {"resource3_0/desk/job.png", "职位管理", "刷新、修改和关闭职位", ZPDeskEvent::JOB_MANAGER_CLICK_EVENT_WORKBENCH},
    {"resource3_0/desk/resume.png", "简历管理", "应聘和已下载的简历", ZPDeskEvent::JOBSEEKER_MANAGER_CLICK_EVENT},
    {"resource3_0/desk/search.png", "简历搜索", "按职位和城市找人才", ZPDeskEvent::SHOW_RESUME_SEARCH_VIEW_EVENT},
};

class ZPFLag : public Element {
 public:
  // The circle has its centre at (10, 10) and a radius of 10, so it exactly fills the 20 by 20
  // element.
  ZPFLag() {
    setSize(2 * FLAG_RADIUS, 2 * FLAG_RADIUS);
    graphics().beginFill(FLAG_COLOR);
    graphics().drawCircle(FLAG_RADIUS, FLAG_RADIUS, FLAG_RADIUS);
  }
};

}  // namespace

// The dot can be created in the initialiser list because the base class has already built
// winOptimizeBtn by then.
ZPManagerView::ZPManagerView() : OptimizeScreen("管理", TAB), flag(winOptimizeBtn->add<ZPFLag>()) {
  setControllerId(CONTROLLER);
  const auto jobListView = body->add<ZPQuickJobListView>(body->add<PublishGate>());
  addAction("发布", [jobListView] { jobListView->check(ZPDeskEvent::SHOW_PUBLISH_VIEW_EVENT_WORKBENCH); });
  hear(IMEvent::SHOW_ZP_DESK_TAB, [jobListView] { jobListView->setVisible(false); });

  flag->setTop(FLAG_INSET);
  flag->setRight(FLAG_INSET);
  follow([this] { flag->setVisible(zpOptimizeInfo->flagVisible()); });
  winOptimizeBtn->addEventListener(TouchEvent::CLICK, [this](EventObject&) {
    // The request is chosen at each tap, since waiting work can appear or be used up while the
    // screen is open.
    ask(zpOptimizeInfo->workWaits() ? ZPDeskEvent::WIN_OPTIMIZE_CLICK_EVENT : ZPDeskEvent::CHECK_OPTIMIZE_CLICK_EVENT);
  });
  const auto manualOptimizeBtn = optimizeBox->add<Button>(ZPDeskViewManualOptimizeButton, "定制优化");
  manualOptimizeBtn->setSize(CUSTOM_WIDTH, CUSTOM_HEIGHT);
  askOnTap(*manualOptimizeBtn, ZPDeskEvent::MANUAL_OPTIMIZE_CLICK_EVENT);

  addShortcuts();
  addEventListener(CREATION_COMPLETE, [this](EventObject&) { reportCity(); });
}

void ZPManagerView::askOnTap(Element& part, const Request<>& request) {
  // The request is captured by value, so the listener does not depend on the reference after this
  // method returns.
  part.addEventListener(TouchEvent::CLICK, [this, request](EventObject&) { ask(request); });
}

void ZPManagerView::addShortcuts() {
  const auto block = addBlock();
  for (const auto& shortcut : SHORTCUTS) {
    const auto row = block->add<OperateGroup>(shortcut.sign, shortcut.name);
    row->setRemark(shortcut.remark);
    askOnTap(*row, shortcut.request);
  }
}

void ZPManagerView::reportCity() {
  ILocationManager& location = PlatformManager::instance().locationManager();
  if (!location.city.isEmpty())
    return ZPReport::withKindField(ReportLogData::ZP_GPS_CITY, {"cityName"}, {location.city});
  // Listen before asking, so that an answer that comes at once is not missed.
  location.addEventListener(PlatformConstant::GET_LOCATION_COMPLETE, listener(this, &ZPManagerView::onLocated));
  location.getNowLocation();
}

void ZPManagerView::onLocated(EventObject&) {
  ILocationManager& location = PlatformManager::instance().locationManager();
  // One answer is enough: without the removal, each later location update would send the report
  // again.
  location.removeEventListener(PlatformConstant::GET_LOCATION_COMPLETE, listener(this, &ZPManagerView::onLocated));
  // If the city is still empty, stop here. Calling reportCity() then would ask for the location
  // again, possibly without end.
  if (!location.city.isEmpty()) reportCity();
}

}  // namespace velmora
