#pragma once

#include "screens/Screen.h"
#include "zp/batch/Batch.h"

namespace velmora {

// Publishes ready-made jobs for a screen, and leads on to the invitations. It lies unseen over the screen's body, so it
// hears the answer under a chat too: jobs that are published are not offered again.
class ReadyJobsPublisher : public Panel {
 public:
  // With a PublishOrigin, and the key under which a failure is reported.
  ReadyJobsPublisher(Screen& screen, int origin, const QString& failureKey);

  void publish(const PublishRequest& request, const QList<QuickJobVo>& jobs);

 private:
  void failed(const Failure& failure);

  Screen& screen_;
  const int origin_;
  const QString failureKey_;
};

}  // namespace velmora
