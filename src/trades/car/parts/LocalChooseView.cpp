#include "car/parts/LocalChooseView.h"

#include "screens/Hints.h"
#include "ui/core/PopUpManager.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

template <class Place>
QString nameOf(const Item& place) {
  return static_cast<const Place&>(place).text;
}

}  // namespace

CityWheels::CityWheels(const CityOptions& options)
    : options_(options),
      provinceList_(addSpinner(nameOf<ProvinceVO>, provinceDatas_)),
      cityList_(addSpinner(nameOf<CityVO>, nullptr)),
      busyIndicator_(add<BusyIndicator>()) {
  busyIndicator_->setIncludeInLayout(false);
  provinceList_->addEventListener(SpinnerList::CHANGE, [this](EventObject&) { showCities(); });
}

void CityWheels::addedToStage() {
  SpinnerListContainerSkin::addedToStage();
  if (provinceDatas_->empty() && !isLoading_) load();
}

void CityWheels::updateDisplayList(double width, double height) {
  SpinnerListContainerSkin::updateDisplayList(width, height);
  busyIndicator_->setLayoutSize(NONE, NONE);
  busyIndicator_->move((width - busyIndicator_->width()) / 2, (height - busyIndicator_->height()) / 2);
}

void CityWheels::load() {
  isLoading_ = true;
  busyIndicator_->setVisible(true);
  const auto take = [this](const auto& provinces) {
    ReportLog::mtrace("获取地区接口返回:" +
                      QString::number(provinces ? ResultCode::SUCCESS : provinces.failure().code));
    isLoading_ = false;
    busyIndicator_->setVisible(false);
    if (provinces) {
      provinceDatas_->setItems(*provinces);
      showCities();
    } else if (stage()) {
      const auto held = shared_from_this();
      showWarning("服务异常，请稍后重试！");
    }
  };
  web_.get("/misc/citylist")

      .read([options = options_](const Json& list) { return provincesOf(list, options); }, take);
}

void CityWheels::showCities() {
  const auto province = provinceDatas_->value(provinceList_->selectedIndex());
  cityList_->setItems(province ? province->citys : nullptr);
}

std::optional<CityChoice> CityWheels::confirm() {
  const auto city = std::static_pointer_cast<CityVO>(cityList_->selectedItem());
  if (!city) return std::nullopt;
  confirmedProvince_ = provinceList_->selectedIndex();
  confirmedCity_ = cityList_->selectedIndex();
  return CityChoice{*city, city->isAll ? provinceDatas_->at(confirmedProvince_)->text : city->text};
}

void CityWheels::recoverOption() {
  provinceList_->setSelectedIndex(confirmedProvince_);
  showCities();
  cityList_->setSelectedIndex(confirmedCity_);
}

LocalChooseView::LocalChooseView(const CityOptions& options, std::function<void(const CityChoice&)> chosen)
    : PickerPanel(std::make_shared<CityWheels>(options)), chosen_(std::move(chosen)) {
  setTitle("选择城市");
  for (const auto& button : {confirm, cancle})
    button->addEventListener(TouchEvent::CLICK, listener(this, &LocalChooseView::onButton));
}

// Closed first, so that who hears the choice can show something of his own.
void LocalChooseView::onButton(EventObject& event) {
  const auto held = shared_from_this();
  const auto choice =
      event.currentTarget() == confirm.get() ? static_cast<CityWheels&>(*spinners).confirm() : std::nullopt;
  PopUpManager::getInstance().cleanPool();
  if (choice) chosen_(*choice);
}

}  // namespace velmora
