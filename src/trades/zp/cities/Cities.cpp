/*
 * Lets the recruiter choose a city, either from a list or from a row with the device's own city.
 * The model fetches the cities and answers the view's request; the view turns them into rows. Both
 * kinds of tap end in choose(), which broadcasts the city together with the screen that opened the
 * picker.
 */
#include "zp/cities/Cities.h"

#include "forms/dictionary/PostDisplocalManager.h"
#include "model/PostForm.h"
#include "runtime/DLogger.h"
#include "screens/Screen.h"
#include "ui/lists/ClassifyList.h"
#include "zp/ZPStartConfig.h"
#include "zp/cities/LocatedPlace.h"

namespace velmora {
namespace {

using CityList = std::vector<DispLocal>;

constexpr ReadRequest<Nothing, CityList> GET_CITY_DATA{"get_city_data"};

class ZPCityListViewModel : public AbstractLogicModel {
 public:
  ZPCityListViewModel() { serve(GET_CITY_DATA, &ZPCityListViewModel::getCities); }

  std::shared_ptr<PostDisplocalManager> cityAddressManager;

 private:
  void getCities(const Reply<CityList>& reply) {
    // The callback keeps its own copy of reply, so it can still answer after getCities has
    // returned.
    cityAddressManager->getLocalChild(PostDisplocalManager::COUNTRY, [reply](const Outcome<CityList>& cities) {
      // An empty list counts as a failure, so the view shows its error message instead of a blank
      // list.
      if (cities && !cities->empty()) return reply(cities);
      DLogger::log("getLocalChildCallBack　获取城市信息失败");
      reply(Failure{ResultCode::FAIL_SERVER_DATA});
    });
  }
};

// The city picker. Shows all cities grouped by their initials, and above them the city that the device is in.
class ZPCityListView : public Screen {
 public:
  explicit ZPCityListView(ZPCityListFromViewType opener) : Screen("选择城市"), fromViewId(opener) {
    // Without a known location there is no extra row, and the body keeps its usual top edge.
    if (const auto place = locatedPlace()) offer({place->cityId, place->cityName});
    list_->fillParent();
    list_->list->addEventListener(List::ITEM_CLICK, listener(this, &ZPCityListView::onRowTap));
    ask(GET_CITY_DATA, {}, Cover::BUSY, [this](const CityList& cities) { show(cities); }).orSay("城市信息获取失败!");
  }

 private:
  void offer(const DispLocal& city) {
    const auto row = add<LocatedPlaceRow>("当前定位城市", city.displocal_name);
    row->setTop(headerBar->headBarHeight);
    row->addEventListener(TouchEvent::CLICK, [this, city](EventObject&) { choose(city); });
    // Moves the list down by the row's height, so that the row does not cover its first entries.
    setBodyTop(headerBar->headBarHeight + LocatedPlaceRow::HEIGHT);
  }

  void show(const CityList& cities) {
    std::vector<std::shared_ptr<DispLocal2>> rows;
    for (const DispLocal& city : cities) {
      DispLocal2& row = *rows.emplace_back(std::make_shared<DispLocal2>());
      // Copies only the DispLocal part of the row; the row's text is a separate field and is set
      // on its own.
      static_cast<DispLocal&>(row) = city;
      row.text = city.displocal_name;
    }
    rows_->setItems(rows);
    list_->list->setItems(rows_);
  }

  void onRowTap(IndexChangeEvent& event) {
    // Rows with classifyFlag set are not choices, so tapping them does nothing. The index refers
    // to rows_, which must remain the collection that the list shows.
    if (const auto row = rows_->at(event.newIndex); !row->classifyFlag) choose(*row);
  }

  void choose(const DispLocal& city) {
    // The lambda captures the city by reference, so it relies on being run before closeAfter
    // returns.
    closeAfter([&] { Framework::getInstance().broadcast(ZPEvent::CITY_CHANGE, city, fromViewId); });
  }

  const ZPCityListFromViewType fromViewId;
  const std::shared_ptr<ClassifyIndexList> list_ = body->add<ClassifyIndexList>();
  const std::shared_ptr<ListOf<DispLocal2>> rows_ = std::make_shared<ListOf<DispLocal2>>();
};

}  // namespace

void ZPStartConfig::declareCities() {
  // The property name links the manager to the model, which uses it without a null check. The
  // controller below finds the model by its bean name, so the two strings must match.
  bean<ZPCityListViewModel>("zpCityListViewModel").with(&ZPCityListViewModel::cityAddressManager, "cityAddressManager");
  bean<ScreenController>("zpCityListViewController")
      .with(&ScreenController::model, "zpCityListViewModel")
      .on(ZPEvent::SHOW_CITY_LIST_VIEW_EVENT, &ScreenController::open<ZPCityListView, ZPCityListFromViewType>);
}

}  // namespace velmora
