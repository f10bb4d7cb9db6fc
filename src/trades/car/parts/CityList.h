#pragma once

#include "runtime/ItemList.h"
#include "utils/Json.h"

namespace velmora {

// A city, or several cities as one choice.
struct CityVO : Item {
  explicit CityVO(const QString& id = {}, const QString& text = {}, bool isAll = false)
      : id(id), text(text), isAll(isAll) {}

  QString id;  // for a whole province the ids of its cities, each followed by ","; empty for the whole country
  QString text;
  bool isAll;  // a whole province, or the whole country
};

struct ProvinceVO : Item {
  QString text;
  std::shared_ptr<ListOf<CityVO>> citys = std::make_shared<ListOf<CityVO>>();
};

// The choices that are offered beside single cities.
struct CityOptions {
  bool includeAll = true;  // the whole country, and each province as a whole
  // If true, a municipality, such as 北京, has no additional entry for the whole province. Nor have 香港, 澳门 and
  // 台湾.
  bool isZhiXiaShiOption = false;
};

// Returns the provinces in the server's list of cities; nullopt if `cityList` is no JSON object.
std::optional<std::vector<std::shared_ptr<ProvinceVO>>> provincesOf(const Json& cityList, const CityOptions& options);

}  // namespace velmora
