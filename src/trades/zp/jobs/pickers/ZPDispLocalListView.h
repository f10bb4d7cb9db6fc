#pragma once

#include "screens/Screen.h"
#include "screens/pickers/ChoiceList.h"
#include "zp/jobs/ZPJobEvent.h"
#include "zp/resumes/ZPResumeFilterDatas.h"

namespace velmora {

namespace ZPJobEvent {
// The function gets this work area with another district, business area and position.
inline constexpr Event<ZPWorkAreaVo, OnWorkArea> SHOW_DISP_LOCAL_LIST_VIEW{"show_disp_local_list_view"};
// The parts of a city or of a district that can be chosen.
inline constexpr ReadRequest<int, ZPDistricts> GET_LOCAL_DATA{"get_local_data"};
}  // namespace ZPJobEvent

class ZPDispLocalListViewModel : public AbstractLogicModel {
 public:
  ZPDispLocalListViewModel();

  std::shared_ptr<ZPResumeFilterDatas> filterDatas;
};

// The districts of a work area's city, then the business areas of one; or at once the place where the device is.
class ZPDispLocalListView : public Screen {
 public:
  ZPDispLocalListView(const ZPWorkAreaVo& area, OnWorkArea chosen);

 private:
  void offerLocated();
  void show(const ZPDistricts& places, void (ZPDispLocalListView::*take)(const ZPDistrict&));
  void takeDistrict(const ZPDistrict& district);
  void takeBusinessArea(const ZPDistrict& area);
  void moveTo(const ZPDistrict& place);
  void finish();

  ZPWorkAreaVo workAreaVo;
  const OnWorkArea chosen_;
  const std::shared_ptr<ChoiceList> list_ = body->add<ChoiceList>();
  std::shared_ptr<Group> located_;
};

}  // namespace velmora
