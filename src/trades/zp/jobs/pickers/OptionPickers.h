#pragma once

#include "screens/pickers/ListPicker.h"
#include "zp/jobs/ZPJobEvent.h"
#include "zp/jobs/pickers/OptionTiles.h"

namespace velmora {

// The picker for a job's salary, education or experience, or for its category and then a sub-category.
class ZPJobPublishListView : public ListPicker {
 public:
  ZPJobPublishListView(const ZPPublishItemSelectedVO& current, OnJobOptions chosen);

 private:
  void load(const QString& category);
  void take(const Choice& choice);

  const ZPPublishItemSelectedVO current_;
  const OnJobOptions chosen_;
  JobOptions path_;  // the options tapped so far
};

// The picker for a job's benefits. Every way to leave it answers with the benefits that are ticked.
class ZPJobPublishMultipleListView : public Screen {
 public:
  ZPJobPublishMultipleListView(const ZPPublishItemSelectedVO& current, OnJobOptions chosen);

  void leave() override;

 private:
  const std::shared_ptr<OptionTiles> tiles_;
  const OnJobOptions chosen_;
};

}  // namespace velmora
