#pragma once

#include "crm/leads/CRMLeadRow.h"
#include "crm/parts/CRMList.h"
#include "model/Footprint.h"

namespace velmora {

// A row about a visit: the post that was looked at, the time, the visitor's name, and whether the visitor is online.
class CRMFootprintListRenderer : public CRMLeadRow<FootprintData> {
 public:
  CRMFootprintListRenderer();

 private:
  void show(const FootprintData& footprint) override;

  std::shared_ptr<Label> title_, time_, name_;
  std::shared_ptr<BitmapImage> state_, newMark_;
};

// A list of visits, filled by setFootprintData(). A tap on a row sends MyClientEvent::CLICK_FOOTPRINT_LIST. No screen
// uses it yet.
class CRMFootPrintView : public CRMList<CRMFootprintListRenderer> {
 public:
  CRMFootPrintView();
  void setFootprintData(const std::vector<Pointer>& footprints);
};

}  // namespace velmora
