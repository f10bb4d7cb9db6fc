/*
 * Lets the recruiter edit a place: its city, district, address and mark on the map. The place is
 * held in workAreaVo, which show() replaces, together with the rows and the map, at the start and
 * after each answer of the city list or the district picker. The typed address is the exception,
 * as it is read from its field only at the end. To finish, confirm() asks the map for its mark,
 * and complete() then hands the place to chosen_.
 */
#include "zp/jobs/workarea/ZPWorkAreaView.h"

#include "platform/PlatformManager.h"
#include "runtime/DLogger.h"
#include "screens/BusyCover.h"
#include "screens/Columns.h"
#include "screens/Pressable.h"
#include "ui/alerts/Hints.h"
#include "ui/styles/InputStyles.h"
#include "ui/styles/LabelStyles.h"
#include "zp/cities/Cities.h"
#include "zp/jobs/pickers/ZPDispLocalListView.h"

namespace velmora {
namespace {

constexpr double PLACE_ROW_HEIGHT = 96, PLACE_MARGIN = 30, PLACE_VALUE_LEFT = 140, PLACE_ARROW_ROOM = 70;
constexpr double MAP_MARGIN = 20;
constexpr QRgb WORK_AREA_GROUND = 0xF5F2F0;
constexpr Style PLACE_VALUE{.color = 0x40352D, .size = 30, .fontName = fonts::LIGHT, .maxLines = 1};

// A caption, and beside it a value.
class WorkAreaRow : public Pressable<Group> {
 public:
  explicit WorkAreaRow(const QString& caption) {
    fillWidth(PLACE_ROW_HEIGHT);
    const auto label = add<Label>(styles::GrayLabel_30, caption);
    label->setMiddleLeft(PLACE_MARGIN);
  }

  template <class Value, class... Given>
  std::shared_ptr<Value> addValue(const Given&... given) {
    const auto value = add<Value>(given...);
    // The same left edge lines up the values of all rows. The room on the right is for the arrow,
    // and stays free in the address row, which has none.
    value->setLeft(PLACE_VALUE_LEFT);
    value->setRight(PLACE_ARROW_ROOM);
    value->setVerticalCenter(0);
    return value;
  }

  // Adds a value that is chosen in a picker.
  std::shared_ptr<Label> addChoice(std::function<void()> pick) {
    const auto arrow = add<BitmapImage>("resource3_0/icon/rightArrow.png");
    arrow->setMiddleRight(PLACE_MARGIN);
    addEventListener(TouchEvent::CLICK, [pick](EventObject&) { pick(); });
    return addValue<Label>(PLACE_VALUE);
  }

 private:
  void drawBackground(double, double) override { drawGround(PLAIN, 0); }
};

// Fills in a missing city from the defaults: an id of 0 or less becomes 1, and an empty name
// becomes "北京". Each is checked on its own.
ZPWorkAreaVo withACity(ZPWorkAreaVo area) {
  const ZPWorkAreaVo usual;
  if (area.cityId <= 0) area.cityId = usual.cityId;
  if (area.cityName.isEmpty()) area.cityName = usual.cityName;
  return area;
}

}  // namespace

ZPWorkAreaView::ZPWorkAreaView(const ZPWorkAreaVo& area, OnWorkArea chosen, const std::optional<QString>& title)
    : Screen(title.value_or("工作地点")), chosen_(std::move(chosen)) {
  body->setBackgroundColor(WORK_AREA_GROUND);
  addRows();
  addAction("确定", [this] { confirm(); });
  headerBar->backable = false;
  // The header's button confirms as well, so the edits are kept. Only leave() drops them.
  headerBar->returnBtn->addEventListener(TouchEvent::CLICK, [this](EventObject&) { confirm(); });
  hear(ZPEvent::CITY_CHANGE, [this](const DispLocal& city, ZPCityListFromViewType opener) {
    // The event names the opener of the city list, so a city chosen for another screen is ignored.
    // The new district has an id but no name, which counts as none, and without a position the map
    // shows the city.
    if (opener == ZPCityListFromViewType::WORK_AREA)
      show({.cityName = city.displocal_name, .cityId = city.displocal_id, .dispLocalId = city.displocal_id});
  });
  // This needs the rows and the map, so addRows() must have run.
  show(withACity(area));

  // Locate the device, because the pickers offer its location.
  if (ILocationManager& location = PlatformManager::instance().locationManager(); location.city.isEmpty())
    location.getNowLocation();
}

void ZPWorkAreaView::addRows() {
  const auto rows = addColumn(*body);
  city_ = rows->add<WorkAreaRow>("城市")->addChoice([this] { showCityList(); });
  district_ = rows->add<WorkAreaRow>("区域")->addChoice([this] { showDispLocalList(); });
  address_ = rows->add<WorkAreaRow>("地址")->addValue<TextInput>(styles::SearchInputStyle, "请填写街道和门牌号");
  address_->setHeight(PLACE_ROW_HEIGHT);
  address_->setPaddingLeft(0);

  map_ = body->add<BaiduMapCom>();
  // Three rows of 96 and the margin of 20 put the map's top at 308. A further row moves it down by
  // itself.
  map_->setTop(rows->numChildren() * PLACE_ROW_HEIGHT + MAP_MARGIN);
  map_->setSides(MAP_MARGIN);
  map_->setBottom(MAP_MARGIN);
}

void ZPWorkAreaView::show(const ZPWorkAreaVo& area) {
  // This is the address that show() makes up itself, and it must be read before workAreaVo is
  // replaced. A text that it starts with counts as not typed: with the city "北京" and the district
  // "朝阳区", both "北京" and "北京朝阳区" do. The shorter one remains when a district is chosen later in
  // the same city. If the city changes, such a text is cleared and made up again below.
  const QString madeUp = workAreaVo.cityName + workAreaVo.dispLocalName;
  if (area.cityId != workAreaVo.cityId && madeUp.startsWith(address_->text())) address_->setText({});
  workAreaVo = area;
  city_->setText(area.cityName);
  // Go by the name, because the id has a value even when no district is chosen.
  const bool hasDistrict = !area.dispLocalName.isEmpty();
  district_->setText(hasDistrict ? area.districtText() : "请选择");
  district_->setStyle(hasDistrict ? PLACE_VALUE : styles::GrayLabel_30);
  area.hasPosition() ? map_->setPos({area.longitude, area.latitude}) : map_->setCenter(area.cityName);

  // An address that the recruiter has typed stays, whatever the city.
  if (address_->text().isEmpty())
    address_->setText(area.address.isEmpty() ? area.cityName + area.dispLocalName : area.address);
}

void ZPWorkAreaView::showCityList() {
  DLogger::log("招聘工作地点 showCityList");
  if (workAreaVo.ispromotion) return showWarning("精品职位无法修改城市！");
  Framework::getInstance().broadcast(ZPEvent::SHOW_CITY_LIST_VIEW_EVENT, ZPCityListFromViewType::WORK_AREA);
}

void ZPWorkAreaView::showDispLocalList() {
  DLogger::log("招聘工作地点 showDispLocalList");
  // Do not pass the address to the picker, which would return it. If the recruiter has emptied the address field,
  // show() would fill it in again.
  workAreaVo.address.clear();
  Framework::getInstance().broadcast(ZPJobEvent::SHOW_DISP_LOCAL_LIST_VIEW, workAreaVo,
                                     bound([this](const ZPWorkAreaVo& area) { show(area); }));
}

void ZPWorkAreaView::confirm() {
  // The first tap sets canGetPos, and further taps stop here. The map can take up to 15 seconds to
  // answer, and a second question would replace the waiting callback.
  if (std::exchange(canGetPos, true)) return;
  body->add<BusyCover>();
  map_->getPos([this](const auto& mark) { complete(mark); });
}

void ZPWorkAreaView::complete(const std::optional<BaiduMapCom::Position>& mark) {
  // Without a mark, the position stays as it was, which can be the default of -1 for none.
  if (mark) {
    workAreaVo.longitude = mark->longitude;
    workAreaVo.latitude = mark->latitude;
  }
  // If no district was chosen either, the copied name is empty and still means none, whatever the
  // id says.
  if (!workAreaVo.hasBusinessArea()) {
    workAreaVo.commerialGroupId = workAreaVo.dispLocalId;
    workAreaVo.commerialGroupName = workAreaVo.dispLocalName;
  }
  // The field is the only source of the address here, since showDispLocalList() may have cleared
  // the one in workAreaVo.
  workAreaVo.address = address_->text();
  closeAfter([this] { chosen_(workAreaVo); });
}

// Leaves without calling chosen_, so the opener keeps the place that it had.
void ZPWorkAreaView::leave() {
  DLogger::log("工作地点 systemBackMenuClickHandler");
  Screen::leave();
}

}  // namespace velmora
