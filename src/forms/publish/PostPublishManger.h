#pragma once

#include "forms/publication/PublicationData.h"
#include "services/calls/RelayCalls.h"

namespace velmora {

// The site's answer for a post that it has accepted.
struct PublicationResultData {
  bool isInReview = false;
  QString id = {}, url = {};  // id of the new post, and address of its page; empty if the site names none

  bool operator==(const PublicationResultData&) const = default;
};

// Publishes posts on the site. If the site refuses a post, the failure has a text for the merchant.
class PostPublishManger {
 public:
  void publish(const PublicationData& post, const Reply<PublicationResultData>& reply);
  // Interprets a page that the service has returned. After the failure FAIL_SERVER_DATA, the post may have been
  // published all the same.
  static Outcome<PublicationResultData> resultOf(const QString& page);

 private:
  RelayCalls relay_;
};

}  // namespace velmora
