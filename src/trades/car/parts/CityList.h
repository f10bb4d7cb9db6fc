#pragma once

#include "runtime/ItemList.h"
#include "utils/Json.h"

namespace velmora {

// A city, or several as one choice.
struct CityVO : Item {
  explicit CityVO(const QString& id = {}, const QString& text = {}, bool isAll = false)
      : id(id), text(text), isAll(isAll) {}

  QString id;  // for a whole province those of its cities, each followed by ","; empty for the whole country
  QString text;
  bool isAll;  // a whole province, or the whole country
};

struct ProvinceVO : Item {
  QString text;
  std::shared_ptr<ListOf<CityVO>> citys = std::make_shared<ListOf<CityVO>>();
};

// What is offered beside single cities.
struct CityOptions {
  bool includeAll = true;          // the whole country, and each province as a whole
  bool isZhiXiaShiOption = false;  // but not a province that is one city
};

// The provinces in the server's list of cities. Nothing when that is no such list.
std::optional<std::vector<std::shared_ptr<ProvinceVO>>> provincesOf(const Json& cityList, const CityOptions& options);

}  // namespace velmora
