/*
 * Loads the car brands and their series from the server and keeps them in memory, so that later
 * requests need no call. The brands stay in the model, and the series in the entry of their brand.
 * In both places an empty list means "not loaded yet", so a failed call leaves the next request
 * free to try again.
 */
#include "car/sourcing/brands/CarBrands.h"

#include "model/UserSession.h"

namespace velmora {
namespace {

std::optional<CarBrandList> entriesOf(const Json& rows) {
  // Only an answer that is no list gives nullopt; an empty list is a valid result.
  if (!rows.isList()) return std::nullopt;
  CarBrandList entries;
  for (const Json& row : rows.items()) {
    CarBrandVO& entry = *entries.emplace_back(std::make_shared<CarBrandVO>());
    entry.id = row["I"].text();
    entry.text = row["text"].text();
    entry.vid = row["V"].text();
  }
  return entries;
}

CarBrandVO::Pointer anySeries() {
  const auto any = std::make_shared<CarBrandVO>();
  any->text = "不限车系";
  any->id = any->vid = "";
  any->isAll = true;
  return any;
}

}  // namespace

CarBrandViewModel::CarBrandViewModel()
    : SourcingModel({SERVICE_FAULT, "网络异常，请稍后重试！"}),
      gone_(UserSession::instance().onEnd([this] { waiting_ = nullptr; })) {
  serve(CollectCarEvent::LOAD_CAR_BRAND, &CarBrandViewModel::loadBrands);
  serve(CollectCarEvent::LOAD_CAR_SERIES, &CarBrandViewModel::loadSeries);
}

void CarBrandViewModel::loadBrands(const Answer<CarBrandList>& answer) {
  if (!brands_.empty()) return answer(brands_);
  // A former callback means that a call is already running. The new callback takes its place and
  // gets the answer of that call, so no second one starts.
  if (std::exchange(waiting_, answer)) return;
  const Reply<CarBrandList> keep = [this](const Outcome<CarBrandList>& brands) {
    if (brands) brands_ = *brands;
    std::exchange(waiting_, nullptr)(brands);
  };
  fetch(web_.get("/ershouche/brand").traced("获取车辆品牌接口URL:/ershouche/brand"), "获取车辆品牌接口返回:", entriesOf,
        keep);
}

void CarBrandViewModel::loadSeries(const CarBrandVO::Pointer& brand, const Answer<CarBrandList>& answer) {
  if (!brand->series.empty()) return answer(brand->series);
  const Reply<CarBrandList> keep = [brand, answer](const Outcome<CarBrandList>& series) {
    if (!series) return answer(series);
    brand->series = *series;
    // With this entry in front, a loaded list is not empty even if the server sends no series, so
    // the check at the top does not load it again. The rows A and B become "不限车系", A, B.
    brand->series.insert(brand->series.begin(), anySeries());
    answer(brand->series);
  };
  fetch(
      web_.get("/ershouche/chexi", {{"txt", brand->text}, {"i", brand->id}}).traced("获取车系接口URL:/ershouche/chexi"),
      "获取车系返回:", entriesOf, keep);
}

}  // namespace velmora
