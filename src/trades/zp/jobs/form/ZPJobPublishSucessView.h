#pragma once

#include "screens/Screen.h"

namespace velmora {

// Says that a job is published. Its buttons open the résumé search and the job list.
class ZPJobPublishSucessView : public Screen {
 public:
  // `origin` is a PublishOrigin. It decides where leave() leads.
  explicit ZPJobPublishSucessView(int origin);

  void leave() override;

 private:
  void searchResumes();
  void manageJobs();

  const int origin_;
};

}  // namespace velmora
