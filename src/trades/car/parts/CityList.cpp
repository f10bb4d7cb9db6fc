/*
 * Turns the server's JSON list of cities into provinces with their cities. The names under the key
 * 全国 decide which provinces appear and in what order, and each of these names is in turn the key
 * of that province's cities.
 */
#include "car/parts/CityList.h"

namespace velmora {
namespace {

constexpr char COUNTRY[] = "全国", ANY_CITY[] = "不限";

bool isMunicipality(const QString& province) {
  return QStringList{"北京", "上海", "天津", "重庆", "香港", "澳门", "台湾"}.contains(province);
}

std::shared_ptr<ProvinceVO> provinceOf(const QString& name, const Json& cities, bool asAWhole) {
  const auto province = std::make_shared<ProvinceVO>();
  province->text = name;
  QString ids;
  for (const Json& city : cities.items()) {
    province->citys->append(std::make_shared<CityVO>(city["id"].text(), city["nm"].text()));
    // Cities 1 and 2 give "1,2,". The whole country is built from no cities, so its ids stay
    // empty.
    ids += city["id"].text() + ',';
  }
  if (asAWhole) province->citys->prepend(std::make_shared<CityVO>(ids, ANY_CITY, true));
  return province;
}

}  // namespace

std::optional<std::vector<std::shared_ptr<ProvinceVO>>> provincesOf(const Json& cityList, const CityOptions& options) {
  if (!cityList.isObject()) return std::nullopt;
  // Json's operator[] takes only Latin-1 keys, and these are Chinese.
  const auto under = [&](const QString& name) { return Json(cityList.value()[name]); };
  std::vector<std::shared_ptr<ProvinceVO>> provinces;
  if (options.includeAll) provinces.push_back(provinceOf(COUNTRY, {}, true));
  QStringList names = under(COUNTRY).list(&Json::text);
  names.removeDuplicates();
  for (const QString& name : names) {
    // With both options on, 北京 gets its cities without 不限, while a province that isMunicipality()
    // does not name still starts with it.
    const bool asAWhole = options.includeAll && !(options.isZhiXiaShiOption && isMunicipality(name));
    provinces.push_back(provinceOf(name, under(name), asAWhole));
  }
  return provinces;
}

}  // namespace velmora
