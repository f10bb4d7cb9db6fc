#pragma once

#include "ui/component/Group.h"
#include "zp/jobs/JobRecords.h"

namespace velmora {

// Options as tiles in rows, of which any number can be ticked. It is as high as they are.
class OptionTiles : public VGroup {
 public:
  // What is ticked to begin with.
  explicit OptionTiles(const JobOptions& selection);

  // Once.
  void show(const JobOptions& options);
  // In the order in which they were ticked.
  const JobOptions& selection() const { return selectedData; }

 private:
  bool isTicked(const ZPJobListItemVO& option) const;
  void flip(const ZPJobListItemVO& option);

  JobOptions selectedData;
};

}  // namespace velmora
