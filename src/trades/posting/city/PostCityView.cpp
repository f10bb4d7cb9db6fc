/*
 * Shows the located city above the list of all cities, and opens the post form for the one tapped.
 * Both kinds of tap end in openForm_, which holds the constructor's arguments and needs only the
 * city id. The list and the location are requested independently, so either can arrive first or
 * fail alone.
 */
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
  located_ = column->add<SignRow>("resource3_0/icon/locationIcon.png");
  column->add<SectionTitle>("全部城市");
  cities_ = column->add<List>();
  cities_->setRenderer<ClassifyListRenderer>();
  column->fillParent();
  cities_->fillParent();

  // The row does nothing until a location has arrived, because locationId_ stays empty until then.
  located_->addEventListener(TouchEvent::CLICK, [this](EventObject&) {
    if (locationId_) openForm_(*locationId_);
  });
  cities_->addEventListener(List::ITEM_CLICK, listener(this, &PostCityView::onCityTap));

  // Takes any arguments, so that it serves both as the failure handler and for an empty list.
  const auto fail = [](const auto&...) { showWarning("城市信息获取失败!"); };
  ask(PostCityEvent::GET_CITIES, {}, Cover::BUSY, [=, this](const std::vector<DispLocal>& cities) {
    cities.empty() ? fail() : showCities(cities);
  }).orElse(fail);
  ask(PostCityEvent::GET_LOCATED_CITY, {}, Cover::NONE, [this](const DispLocal& city) {
    locationId_ = city.displocal_id;
    located_->label->setText(city.displocal_name);
  }).orElse([](const Failure&) { DLogger::log("当前用户地理定位为空"); });
}

void PostCityView::showCities(const std::vector<DispLocal>& cities) {
  const auto rows = std::make_shared<ListOf<DispLocal2>>();
  for (const DispLocal& city : cities) {
    const auto row = std::make_shared<DispLocal2>();
    // Copies the base part as a whole, including the displocal_id that onCityTap() reads back.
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
