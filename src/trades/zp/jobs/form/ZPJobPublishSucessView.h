#pragma once

#include "screens/Screen.h"

namespace velmora {

// Says that a job is published, and leads on to the résumés or to the jobs.
class ZPJobPublishSucessView : public Screen {
 public:
  // The way back depends on this PublishOrigin.
  explicit ZPJobPublishSucessView(int origin);

  void leave() override;

 private:
  void searchResumes();
  void manageJobs();

  const int origin_;
};

}  // namespace velmora
