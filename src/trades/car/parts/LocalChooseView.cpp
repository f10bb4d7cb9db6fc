/*
 * Lets the user pick a province and a city in a pop-up whose wheels outlive each showing. Entering
 * the stage starts the request if there are no provinces yet; the answer fills the province wheel,
 * and the selected province supplies the list of the city wheel. A tap on a button reads the
 * choice, closes the pop-up and then reports the choice to the owner.
 */
#include "car/parts/LocalChooseView.h"

#include "car/parts/KeptPanel.h"
#include "runtime/DLogger.h"
#include "ui/alerts/Hints.h"
#include "ui/core/PopUpManager.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

constexpr char NO_CITIES[] = "服务异常，请稍后重试！";

template <class Place>
QString nameOf(const Item& place) {
  return static_cast<const Place&>(place).text;
}

}  // namespace

CityWheels::CityWheels(const CityOptions& options)
    : options_(options),
      provinceList_(addSpinner(nameOf<ProvinceVO>, provinceDatas_)),
      cityList_(addSpinner(nameOf<CityVO>, nullptr)),
      busyIndicator_(add<BusyIndicator>()),
      failure_(add<Label>(styles::GrayLabel_30, NO_CITIES)) {
  // Both signs are left out of the layout, so updateDisplayList() has to size and centre them
  // itself.
  failure_->setIncludeInLayout(false);
  busyIndicator_->setIncludeInLayout(false);
  provinceList_->addEventListener(SpinnerList::CHANGE, [this](EventObject&) { showCities(); });
}

void CityWheels::addedToStage() {
  SpinnerListContainerSkin::addedToStage();
  // Reopening during a request does not send a second one. After a failure the list is still
  // empty, so reopening tries again.
  if (provinceDatas_->empty() && !isLoading_) getAllProvince();
}

void CityWheels::updateDisplayList(double width, double height) {
  SpinnerListContainerSkin::updateDisplayList(width, height);
  for (Element* const sign : std::initializer_list<Element*>{busyIndicator_.get(), failure_.get()}) {
    sign->setLayoutSize(NONE, NONE);
    sign->move((width - sign->width()) / 2, (height - sign->height()) / 2);
  }
}

void CityWheels::getAllProvince() {
  isLoading_ = true;
  busyIndicator_->setVisible(true);
  failure_->setVisible(false);
  const auto take = [this](const auto& provinces) {
    DLogger::log("获取地区接口返回:" + QString::number(provinces ? ResultCode::SUCCESS : provinces.failure().code));
    isLoading_ = false;
    busyIndicator_->setVisible(false);
    if (provinces) {
      provinceDatas_->setItems(*provinces);
      recoverOption();
    } else if (stage()) {
      showFailure();
    }
  };
  web_.get("/misc/citylist").read([options = options_](const Json& list) { return provincesOf(list, options); }, take);
}

void CityWheels::showFailure() {
  // exchange() returns the old flag: false at the first failure, which goes on to close the
  // pop-up, and true from then on, which leaves it open with the text.
  if (std::exchange(hasFailed_, true)) return failure_->setVisible(true);
  // Keeps this object alive to the end of the function, even if closing the pop-up drops the last
  // other reference.
  const auto held = shared_from_this();
  PopUpManager::getInstance().cleanPool();  // closes the picker, since there is nothing to choose
  showWarning(NO_CITIES);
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
  // An entry for a whole province has the text 不限, which says nothing outside the wheels, so the
  // caption takes the province's name instead.
  return CityChoice{*city, city->isAll ? provinceDatas_->at(confirmedProvince_)->text : city->text};
}

void CityWheels::recoverOption() {
  provinceList_->setSelectedIndex(confirmedProvince_);
  // The city index counts within the confirmed province's list, so that list must be in place
  // before the index is set.
  showCities();
  cityList_->setSelectedIndex(confirmedCity_);
}

LocalChooseView::LocalChooseView(const CityOptions& options, std::function<void(const CityChoice&)> chosen)
    : PickerPanel(std::make_shared<CityWheels>(options)), chosen_(std::move(chosen)) {
  setTitle("选择城市");
  for (const auto& button : {confirm, cancle})
    button->addEventListener(TouchEvent::CLICK, listener(this, &LocalChooseView::onButton));
}

void LocalChooseView::show() {
  showKeptPanel(*this, false);
}

// Closes the picker before it calls `chosen_`, which may open another pop-up.
void LocalChooseView::onButton(EventObject& event) {
  const auto held = shared_from_this();
  // Cancelling, or confirming with no city selected, gives nullopt: the pop-up closes and
  // `chosen_` is not called.
  const auto choice =
      event.currentTarget() == confirm.get() ? static_cast<CityWheels&>(*spinners).confirm() : std::nullopt;
  PopUpManager::getInstance().cleanPool();
  if (choice) chosen_(*choice);
}

}  // namespace velmora
