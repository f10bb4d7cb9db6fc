#pragma once

#include "screens/Screen.h"
#include "screens/pickers/ChoiceList.h"
#include "zp/jobs/ZPJobEvent.h"
#include "zp/resumes/ZPResumeFilterDatas.h"

namespace velmora {

namespace ZPJobEvent {
// Opens the picker for a district. Carries the present place, and a callback, which receives it with another district,
// business area and position. If the recruiter chooses the device's location, the city can change, too.
inline constexpr Event<ZPWorkAreaVo, OnWorkArea> SHOW_DISP_LOCAL_LIST_VIEW{"show_disp_local_list_view"};
// Answers with the districts of a city or the business areas of a district. Carries the id of the city or district.
inline constexpr ReadRequest<int, ZPDistricts> GET_LOCAL_DATA{"get_local_data"};
}  // namespace ZPJobEvent

class ZPDispLocalListViewModel : public AbstractLogicModel {
 public:
  ZPDispLocalListViewModel();

  std::shared_ptr<ZPResumeFilterDatas> filterDatas;
};

// The picker for a district of a city and then a business area. The device's location can be chosen with one tap.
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
