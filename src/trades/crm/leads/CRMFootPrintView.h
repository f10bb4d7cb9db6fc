#pragma once

#include "crm/leads/CRMLeadRow.h"
#include "crm/parts/CRMList.h"
#include "model/Footprint.h"

namespace velmora {

// The post that somebody looked at, when, who he is and whether he is there.
class CRMFootprintListRenderer : public CRMLeadRow<FootprintData> {
 public:
  CRMFootprintListRenderer();

 private:
  void show(const FootprintData& footprint) override;

  std::shared_ptr<Label> title_, time_, name_;
  std::shared_ptr<BitmapImage> state_, newMark_;
};

// A page of visitors' footprints, which its host fills. It tells of a tap by MyClientEvent::CLICK_FOOTPRINT_LIST.
// No screen uses it yet.
class CRMFootPrintView : public CRMList<CRMFootprintListRenderer> {
 public:
  CRMFootPrintView();
  void setFootprintData(const std::vector<Pointer>& footprints);
};

}  // namespace velmora
