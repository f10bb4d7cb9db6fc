#include "zp/cities/Cities.h"

#include "events/ReportLogData.h"
#include "model/UserInfo.h"
#include "screens/pickers/ListPicker.h"
#include "services/recruiter/HireCalls.h"
#include "utils/ReportLog.h"
#include "zp/ZPStartConfig.h"

namespace velmora {
namespace {

constexpr ReadRequest<Nothing, Choices> GET_CITIES_LIST_EVENT{"get_cities_list_event"};

// The cities of the recruitment site. They are fetched until they have come.
class ZPCityListViewModel : public AbstractLogicModel {
 public:
  ZPCityListViewModel() { serve(GET_CITIES_LIST_EVENT, &ZPCityListViewModel::getAllCities); }

  std::shared_ptr<UserInfo> userInfo;

 private:
  void getAllCities(const Reply<Choices>& reply) {
    ReportLog::startReport(userInfo->selfUid, ReportLogData::ZP_FILTER_CITY);
    if (!allCities.empty()) return reply(allCities);
    hire_.command(ZPInterfaceConfig::ALL_CITIES).read([this](const Json& rows) { return keep(rows); }, reply);
  }

  std::optional<Choices> keep(const Json& rows) {
    allCities.clear();
    for (const Json& row : rows.items())
      if (const int id = row["cityid"].toInt(); id > 0)
        allCities.push_back(std::make_shared<Choice>(row["cityname"].text(), QString::number(id)));
    return allCities.empty() ? std::nullopt : std::optional(allCities);
  }

  Choices allCities;
  HireCalls hire_;
};

class ZPCityListView : public ListPicker {
 public:
  explicit ZPCityListView(ZPCityListFromViewType opener)
      : ListPicker("选择城市", [opener](const std::shared_ptr<Choice>& city) {
          Framework::getInstance().broadcast(ZPEvent::CITY_CHANGE, DispLocal{city->value.toInt(), city->text}, opener);
        }) {
    ask(GET_CITIES_LIST_EVENT, {}, Cover::LOADING, [this](const Choices& cities) {
      list->setChoices(cities);
    }).orSay("城市信息获取失败!");
  }
};

}  // namespace

void ZPStartConfig::declareCities() {
  bean<ZPCityListViewModel>("zpCityListViewModel").with(&ZPCityListViewModel::userInfo, "userInfo");
  bean<ScreenController>("zpCityListViewController")
      .with(&ScreenController::model, "zpCityListViewModel")
      .on(ZPEvent::SHOW_CITY_LIST_VIEW_EVENT, &ScreenController::open<ZPCityListView, ZPCityListFromViewType>);
}

}  // namespace velmora
