#pragma once

#include <functional>

#include "mvc/Event.h"

namespace velmora {

// Where the work of a job takes place, or where a company is.
struct ZPWorkAreaVo {
  int cityId = 1;
  QString cityName = "北京";
  int dispLocalId = 1;  // the district; one without a name is none
  QString dispLocalName;
  int commerialGroupId = -1;  // the business area; one without a name is none
  QString commerialGroupName;
  double longitude = -1, latitude = -1;
  QString address;
  QString addressId = "0";  // the server's; "0" for none
  int ispromotion = 0;      // 1: a premium job, which stays in its city

  bool hasPosition() const { return longitude > 0 && latitude > 0; }
  bool operator==(const ZPWorkAreaVo&) const = default;
};

using OnWorkArea = std::function<void(const ZPWorkAreaVo&)>;

namespace ZPJobEvent {
// Opens the map with this place, and perhaps under a title of the opener's. The edited place goes to the function and
// to nobody else, so bind it to the screen that asks; the back key answers nothing. Where no business area was chosen,
// the district stands for it. Nothing is checked: the address may be empty, and the district without a name.
inline constexpr Event<ZPWorkAreaVo, OnWorkArea, std::optional<QString>> SHOW_WORK_AREA_VIEW{"show_work_area_view"};
}  // namespace ZPJobEvent

}  // namespace velmora
