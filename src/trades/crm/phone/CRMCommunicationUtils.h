#pragma once

#include "imsocket/vip/PostItems.h"

namespace velmora {

// Helpers for text messages to customers.
struct CRMCommunicationUtils {
  static constexpr int MAX_USERS = 50;  // the most recipients of one message

  // Opens the device's app for text messages.
  static void sendSMS(const QStringList& numbers, const QString& text);
  // Returns the numbers in the format of the device's app for text messages, each one once; empty if there are more
  // than MAX_USERS.
  static QString recipients(QStringList numbers);
  // Returns the request for a page of the merchant's posts, which can be offered to customers in a text message.
  // `vipType` is the trade of the merchant's membership.
  static GetCrmPostListReq postsRequest(int vipType, int page, int size);
};

}  // namespace velmora
