#include "localserver/car/Provinces.h"

#include <QtCore/QJsonArray>

#include "localserver/web/WebServices.h"

namespace localserver {

const QList<Province>& Province::all() {
  static const QList<Province> provinces{
      {"北京", {{1, "北京"}}},
      {"上海", {{2, "上海"}}},
      {"广东", {{3, "广州"}, {4, "深圳"}, {222, "佛山"}, {413, "东莞"}}},
      {"重庆", {{37, "重庆"}}},
      {"四川", {{102, "成都"}, {1057, "绵阳"}}},
      {"河北", {{241, "石家庄"}, {276, "唐山"}, {424, "保定"}}},
      {"山东", {{265, "济南"}, {122, "青岛"}}},
      {"辽宁", {{188, "沈阳"}, {147, "大连"}}},
      {"吉林", {{319, "长春"}}},
      {"黑龙江", {{202, "哈尔滨"}, {375, "大庆"}}},
  };
  return provinces;
}

namespace {

struct CityListPage {
  explicit CityListPage(World& world) {
    WebServices& web = world.get<WebServices>();
    web.http.on("/misc/citylist", web.loggedIn([](const HttpRequest&) {
      QJsonObject list;
      QJsonArray names;
      for (const Province& province : Province::all()) {
        QJsonArray cities;
        for (const auto& [id, name] : province.cities) cities += QJsonObject{{"id", id}, {"nm", name}};
        list[province.name] = cities;
        names += province.name;
      }
      list["全国"] = names;
      return answered(list);
    }));
  }
};

const World::Member<CityListPage> cityListPage;

}  // namespace
}  // namespace localserver
