#pragma once

#include "forms/publication/PublicationData.h"
#include "services/calls/RelayCalls.h"

namespace velmora {

// What became of a post that was sent.
struct PublicationResult {
  int code = PublicationResultData::FAIL;
  QString text = {};  // of a success the new post's id, which may be empty; of a failure what the merchant is told
  QString url = {};   // of the new post's page, if the service named it

  bool operator==(const PublicationResult&) const = default;
};

// Hands finished posts to the site's publish service. Whoever publishes holds one. Each post is sent once, and gets its
// own answer, by a deadline at the latest.
class PostPublishManger {
 public:
  using Answer = std::function<void(const PublicationResult&)>;

  void publish(const PublicationData& post, const Answer& answer);
  // What the service means by this page.
  static PublicationResult resultOf(const QString& page);

 private:
  RelayCalls relay_;
};

}  // namespace velmora
