#pragma once

#include "localserver/Demo.h"
#include "localserver/chat/ChatServer.h"

namespace localserver {

// What waits among a merchant's system messages when he first comes: the site's announcements and notices, and people
// who want to be his friends. A lively world has them ready for every merchant.
class SiteNotices {
 public:
  static constexpr quint64 ASKER = demo::SU_TING, ADMIRER = demo::QIAN_CHENG;  // one asks, the other has added him

  explicit SiteNotices(World& world);
  void send(quint64 merchant);

 private:
  ChatServer& chat_;
  HttpServer& http_;
  QTimer start_;
};

}  // namespace localserver
