#pragma once

#include "imsocket/vip/PostItems.h"

namespace velmora {

// What it takes to write to customers.
struct CRMCommunicationUtils {
  static constexpr int MAX_USERS = 50;  // in one message

  // Opens the device's composer.
  static void sendSMS(const QStringList& numbers, const QString& text);
  // The numbers as the composer of this platform takes them; none when they are too many.
  static QString recipients(QStringList numbers);
  // For a page of the posts that a merchant of this membership can offer.
  static GetCrmPostListReq postsRequest(int vipType, int page, int size);
};

}  // namespace velmora
