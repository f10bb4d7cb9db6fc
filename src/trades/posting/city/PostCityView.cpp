#include "posting/city/PostCityView.h"

#include "posting/PostRoads.h"
#include "posting/city/PostCityModel.h"
#include "ui/alerts/Hints.h"

namespace velmora {

PostCityView::PostCityView(const QString& listKey, const std::shared_ptr<PublicationTypeData>& category, bool isVip)
    : Screen("选择城市"), openForm_([=](int cityId) { openPostForm(listKey, category, cityId, isVip); }) {
  const auto column = body->add<VGroup>();
  column->setGap(0);
  column->add<SectionTitle>("当前城市");
  located_ = column->add<SignRow>("resource3_0/icon/locationIcon.png", "正在定位…");
  column->add<SectionTitle>("全部城市");
  const auto rest = column->add<Group>();
  rest->setClipped(true);
  cities_ = rest->add<List>();
  cities_->setRenderer<ClassifyListRenderer>();
  placeholder_ = rest->add<Placeholder>([this] { loadCities(); });
  column->fillParent();
  rest->fillParent();
  cities_->fillParent();

  located_->addEventListener(TouchEvent::CLICK, [this](EventObject&) {
    if (locationId_) openForm_(*locationId_);
  });
  cities_->addEventListener(List::ITEM_CLICK, listener(this, &PostCityView::onCityTap));
  loadCities();
  locate();
}

void PostCityView::locate() {
  ask(PostCityEvent::GET_LOCATED_CITY, {}, Cover::NONE, [this](const DispLocal& city) {
    locationId_ = city.displocal_id;
    located_->label->setText(city.displocal_name);
  }).orElse([this](const Failure&) {
    DLogger::log("当前用户地理定位为空");
    located_->label->setText("未能定位，请在下方选择");
  });
}

void PostCityView::loadCities() {
  placeholder_->hide();
  ask(PostCityEvent::GET_CITIES, {}, Cover::BUSY, [this](const std::vector<DispLocal>& cities) {
    cities.empty() ? showFailure() : showCities(cities);
  }).orElse([this](const Failure&) { showFailure(); });
}

void PostCityView::showFailure() {
  placeholder_->showFailed("城市列表未能加载");
  showWarning("城市信息获取失败!");
}

void PostCityView::showCities(const std::vector<DispLocal>& cities) {
  placeholder_->hide();
  const auto rows = std::make_shared<ListOf<DispLocal2>>();
  for (const DispLocal& city : cities) {
    const auto row = std::make_shared<DispLocal2>();
    static_cast<DispLocal&>(*row) = city;
    row->text = city.displocal_name;
    rows->append(row);
  }
  cities_->setItems(rows);
}

void PostCityView::onCityTap(IndexChangeEvent& event) {
  openForm_(static_cast<const DispLocal2&>(*cities_->items()->item(event.newIndex)).displocal_id);
}

}  // namespace velmora
