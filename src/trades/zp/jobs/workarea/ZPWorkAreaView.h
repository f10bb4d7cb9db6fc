#pragma once

#include "screens/Screen.h"
#include "ui/component/TextInput.h"
#include "zp/jobs/ZPJobEvent.h"
#include "zp/jobs/workarea/BaiduMapCom.h"

namespace velmora {

// The screen to choose a place: city, district, address, and a mark on the map. "确定" and the header's back button
// confirm the place, the back key discards it. The place may be incomplete, so the caller has to check it.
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
  bool canGetPos = false;  // despite its name, true once the recruiter has confirmed the place; more taps are ignored
};

}  // namespace velmora
