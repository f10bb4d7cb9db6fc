#pragma once

#include "forms/publication/PublicationData.h"
#include "services/calls/RelayCalls.h"

namespace velmora {

// What the site says of a post that it has taken.
struct PublicationResultData {
  bool isInReview = false;
  QString id = {}, url = {};  // of the new post and its page, if it names them

  bool operator==(const PublicationResultData&) const = default;
};

// Hands finished posts to the site's publish service. Whoever publishes holds one. A refusal comes with the words for
// the merchant.
class PostPublishManger {
 public:
  void publish(const PublicationData& post, const Reply<PublicationResultData>& reply);
  // What the service means by this page.
  static Outcome<PublicationResultData> resultOf(const QString& page);

 private:
  RelayCalls relay_;
};

}  // namespace velmora
