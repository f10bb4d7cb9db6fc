/*
 * Offers cities as buttons and on wheels. A tapped button closes the panel and reports its city at
 * once, while the wheels are read when the dealer confirms.
 */
#include "car/sourcing/filters/ReMenLocalChooseView.h"

namespace velmora {
namespace {

constexpr struct {
  const char *id, *text;
} HOT_CITIES[] = {{"", "不限"},      {"1", "北京"},   {"4", "深圳"},   {"202", "哈尔滨"},
                  {"2", "上海"},     {"188", "沈阳"}, {"102", "成都"}, {"319", "长春"},
                  {"241", "石家庄"}, {"265", "济南"}, {"3", "广州"},   {"37", "重庆"}};

}  // namespace

ReMenLocalChooseView::ReMenLocalChooseView(std::function<void(const CityChoice&)> chosen)
    : FilterSheet("选择城市"), chosen_(std::move(chosen)) {
  addCaption("热门城市");
  addHotButtons(textsOf(HOT_CITIES), LINE_NUM, TouchEvent::CLICK, [this](int index) {
    const auto& [id, text] = HOT_CITIES[index];
    close();
    chosen_({CityVO(id, text), text});
  });
  addCaption("其他城市");
  addWheels(localView_);
}

void ReMenLocalChooseView::confirm() {
  // If the wheels give no choice, nothing is reported and the filter in use stays.
  if (const auto choice = localView_->confirm()) chosen_(*choice);
}

}  // namespace velmora
