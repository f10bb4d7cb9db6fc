#pragma once

#include "screens/Screen.h"

namespace velmora {

// Publishes ready-made jobs for a screen, and leads on to the invitations. It lies unseen over the screen's body, so it
// hears the answer under a chat too: jobs that are published are not offered again.
class ReadyJobsPublisher : public Panel {
 public:
  // With a PublishOrigin, and the key under which a failure is reported.
  ReadyJobsPublisher(Screen& screen, int origin, const QString& failureKey);

  template <class Jobs>
  void publish(const Request<Jobs, QStringList>& request, const Jobs& jobs) {
    ask(request, jobs, Cover::BUSY, [this](const QStringList& jobIds) {
      published(jobIds);
    }).orElse([this](const Failure& failure) { failed(failure); });
  }

 private:
  void published(const QStringList& jobIds);
  void failed(const Failure& failure);

  Screen& screen_;
  const int origin_;
  const QString failureKey_;
};

}  // namespace velmora
