/*
 * Shows the cars on offer below a bar with four filters. A tap on a filter sends a usage report
 * and opens its panel or view. The callback from there writes the choice into query_, updates the
 * label in the bar and reloads the list, so query_ is where all filters meet. The panels for city,
 * age and the other options are made at the first tap and then kept, which preserves their last
 * confirmed selection. The choices on the year wheels and in the last panel are also saved for the
 * next visit.
 */
#include "car/sourcing/list/CollectCarView.h"

#include "car/Reports.h"
#include "car/sourcing/brands/CarBrandView.h"
#include "car/sourcing/detail/OfferedCar.h"
#include "car/sourcing/filters/MoreChooseView.h"
#include "car/sourcing/filters/ReMenLocalChooseView.h"
#include "screens/GuidePicture.h"
#include "ui/component/ViewNavigator.h"
#include "ui/core/PopUpManager.h"

namespace velmora {
namespace {

constexpr double FILTER_BAR_HEIGHT = 84, FILTER_PERCENT = 25;

// Reports the brand and the series as parallel lists, where names[i] belongs to values[i]. A part
// that was not chosen is missing from both, and without any part no report is sent.
void reportBrand(const CarBrandChoice& choice) {
  // Tells a null field from an empty one, which would look the same in the joined text.
  const auto written = [](const QString& field) { return field.isNull() ? QString("null") : field; };
  QStringList names, values;
  for (const auto& [name, entry] :
       {std::pair("brand", choice.selectedCarBrand), std::pair("series", choice.selectedCarSeries)}) {
    if (!entry) continue;
    names += name;
    values += written(entry->vid) + '_' + written(entry->text) + '_' + written(entry->id);
  }
  if (!names.isEmpty()) ReportLog::report(CarReportLogData::COLLECT_CAR_BRAND_CLICK, names, values);
}

}  // namespace

CollectCarView::CollectCarView() : Screen("收车", TAB) {
  using namespace CollectCarEvent;
  setControllerId(CONTROLLER);
  addFilterBar();
  addList();
  ReportLog::report(CarReportLogData::CAR_SHOUCHE_CLICK);
  ask(INIT_COLLECTCAR_VIEW_DATAS, {}, Cover::NONE, [this](const SavedCarFilters& saved) {
    savedYears_ = saved.caragelimitOption;
    // These filters do not change the first list, which shows all cars. They apply as soon as the dealer has chosen any
    // filter.
    query_.more = saved.moreChooseOption;
  });
  // The answer may arrive after the dealer has moved on, so the guide appears only if this view is
  // still in front.
  ask(CHECK_COLLECT_CAR_VIEW_GUIDE_STATE, {}, Cover::NONE, [this](bool isDue) {
    if (isDue && ViewNavigator::instance().isInFront(*this)) showGuide();
  });
  // A panel can close by its back button without calling back, so the chevrons are reset when a
  // pop-up closes and not when a choice arrives.
  PopUpManager::getInstance().addEventListener(EventObject::CLOSE, listener(this, &CollectCarView::fold));
}

void CollectCarView::addFilterBar() {
  const auto filterItemBox = body->add<HGroup>();
  filterItemBox->fillWidth(FILTER_BAR_HEIGHT);
  filterItemBox->setGap(0);
  const auto addItem = [&](const QString& label, const char* report, void (CollectCarView::*open)()) {
    const auto item = filterItemBox->add<CollectCarFilterItem>(label);
    // Four items of 25 percent without gaps fill the bar exactly.
    item->setPercentWidth(FILTER_PERCENT);
    item->setPercentHeight(100);
    // The listener runs long after addItem() has returned, so it copies `report` and `open`.
    item->addEventListener(TouchEvent::CLICK, [this, report, open](EventObject&) {
      ReportLog::report(report);
      (this->*open)();
    });
    return item;
  };
  localItem_ = addItem("城市", CarReportLogData::CAR_SHOUCHE_CITY_CLICK, &CollectCarView::askCity);
  brandItem_ = addItem("品牌", CarReportLogData::CAR_SHOUCHE_PINPAI_CLICK, &CollectCarView::askBrand);
  agelimitItem_ = addItem("车龄", CarReportLogData::CAR_SHOUCHE_CHELING_CLICK, &CollectCarView::askAge);
  moreItem_ = addItem("更多", CarReportLogData::CAR_SHOUCHE_MORE_CLICK, &CollectCarView::askMore);
}

void CollectCarView::addList() {
  using namespace CollectCarEvent;
  const auto contentGroup = body->add<Group>();
  contentGroup->setBackgroundColor(0xFFFFFF);
  contentGroup->fillBetween(FILTER_BAR_HEIGHT, 0);
  collectCarList_ = contentGroup->add<PagedList<CollectCarListItemRenderer, CollectCarQuery>>(
      REFRESH_COLLECT_CAR_LIST, QUERY_COLLECT_CAR_LIST,
      Paging{.pageSize = CollectCarViewModel::PAGE_SIZE,
             .empty = "没有符合条件的车源，换个条件试试",
             .failedHint = SourcingModel::SERVICE_FAULT});
  collectCarList_->onTap = [](const std::shared_ptr<CollectCarListItemVO>& car) {
    // A car without an id cannot be looked up, so a tap on it does nothing.
    if (!car->infoid.isEmpty())
      Framework::getInstance().broadcast(SHOW_COLLECT_CAR_DETAIL_VIEW, CarAndSeller{car->infoid, car->uid});
  };
}

// Shows the guide. Unless a tap closes it, it is shown again the next time.
void CollectCarView::showGuide() {
  const auto guide =
      std::make_shared<GuidePicture>("resource3_0/car/collectCarViewGuide.png",
                                     bound([this] { ask(CollectCarEvent::CLOSE_COLLECT_CAR_VIEW_GUIDE_STATE); }));
  PopUpManager::getInstance().showWindow(guide, PopUpManager::POPUP_ALIGN_BOTTOM);
}

// The brand item is left out because its chevron is never turned: the brands open as a view of
// their own and not as a panel.
void CollectCarView::fold(EventObject&) {
  for (const auto& item : {localItem_, agelimitItem_, moreItem_}) item->setExtend(false);
}

// The filters

void CollectCarView::askCity() {
  if (!cityPanel_)
    cityPanel_ = std::make_shared<ReMenLocalChooseView>(bound([this](const CityChoice& choice) {
      query_.selecteCity = choice.city.id;
      localItem_->setLabel(choice.caption);
      reload();
    }));
  localItem_->setExtend(true);
  cityPanel_->show();
}

// Unlike the panels, this view is made anew for each tap.
void CollectCarView::askBrand() {
  const auto chosen = bound([this](const CarBrandChoice& choice) { takeBrand(choice); });
  ViewNavigator::instance().pushView(std::make_shared<CarBrandView>(brandMarks_, chosen), MotionType::NONE);
}

// Without a brand, an empty text replaces the earlier one. Without a series, the parameter is
// dropped, so that no series of a brand chosen before stays in the query.
void CollectCarView::takeBrand(const CarBrandChoice& choice) {
  const auto& [brand, series] = choice;
  query_.selectedCarBrand = brand ? brand->vid : QString();
  query_.selectedCarSeries = series ? std::optional(series->vid) : std::nullopt;
  reportBrand(choice);
  // The entry for all series is named after its brand. If there is neither a brand nor a series,
  // the label stays as it is.
  if (const auto named = series && !series->isAll ? series : brand) brandItem_->setLabel(named->text);
  reload();
}

// The saved rows matter just for the first opening. After that the panel restores its own
// confirmed rows.
void CollectCarView::askAge() {
  if (!agePanel_)
    agePanel_ = std::make_shared<ReMenCarAgeLimitChoose>(
        savedYears_, bound([this](const CarAgeChoice& choice) { takeAge(choice); }));
  agelimitItem_->setExtend(true);
  agePanel_->show();
}

void CollectCarView::takeAge(const CarAgeChoice& choice) {
  query_.startYear = choice.startYear;
  query_.endYear = choice.endYear;
  agelimitItem_->setLabel(choice.caption);
  // A tapped button has no rows, so the rows saved earlier are kept.
  if (choice.places) ask(CollectCarEvent::SAVE_CARAGELIMITCHOOSE_VIEW_OPTION, *choice.places);
  reload();
}

void CollectCarView::askMore() {
  // The panel starts with the saved options, which query_ has held since they were read.
  if (!morePanel_)
    morePanel_ = std::make_shared<MoreChooseView>(query_.more, bound([this](const MoreOptions& options) {
                                                    // The query must hold the new options before the
                                                    // list is reloaded.
                                                    query_.more = options;
                                                    ask(CollectCarEvent::SAVE_MORECHOOSE_VIEW_OPTION, options);
                                                    reload();
                                                  }));
  moreItem_->setExtend(true);
  morePanel_->show();
}

}  // namespace velmora
