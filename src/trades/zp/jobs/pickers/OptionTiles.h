#pragma once

#include "ui/component/Group.h"
#include "zp/jobs/JobRecords.h"

namespace velmora {

// Shows options as tiles in rows. Any number of them can be ticked. The tiles determine its height.
class OptionTiles : public VGroup {
 public:
  // `selection` has the options that are ticked at first.
  explicit OptionTiles(const JobOptions& selection);

  // Creates the tiles. Call it only once.
  void show(const JobOptions& options);
  // Returns the ticked options, in the order in which they were ticked.
  const JobOptions& selection() const { return selectedData; }

 private:
  bool isTicked(const ZPJobListItemVO& option) const;
  void flip(const ZPJobListItemVO& option);

  JobOptions selectedData;
};

}  // namespace velmora
