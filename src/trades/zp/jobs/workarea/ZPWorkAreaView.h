#pragma once

#include "screens/Screen.h"
#include "ui/component/TextInput.h"
#include "zp/jobs/ZPJobEvent.h"
#include "zp/jobs/workarea/BaiduMapCom.h"

namespace velmora {

// Where a place is set: its city, district and business area, its address, and its mark on the map. The header's back
// confirms like the button does; only the back key gives the place up. Checking it is left to the opener.
class ZPWorkAreaView : public Screen {
 public:
  ZPWorkAreaView(const ZPWorkAreaVo& area, OnWorkArea chosen, const std::optional<QString>& title);

  void leave() override;

 private:
  void addRows();
  void show(const ZPWorkAreaVo& area);
  void showCityList();
  void showDispLocalList();
  void confirm();
  void complete(const std::optional<BaiduMapCom::Position>& mark);

  ZPWorkAreaVo workAreaVo;
  const OnWorkArea chosen_;
  std::shared_ptr<Label> city_, district_;
  std::shared_ptr<TextInput> address_;
  std::shared_ptr<BaiduMapCom> map_;
  bool canGetPos = false;  // he has confirmed, and the map is asked
};

}  // namespace velmora
