#pragma once

#include "localserver/Demo.h"
#include "localserver/chat/ChatServer.h"

namespace localserver {

// Sends the system messages that a merchant finds at the first login: announcements, notices and friend requests. With
// World::Options::lively, all merchants get them.
class SiteNotices {
 public:
  // ASKER asks to be the merchant's friend, ADMIRER has already added the merchant.
  static constexpr quint64 ASKER = demo::SU_TING, ADMIRER = demo::QIAN_CHENG;

  explicit SiteNotices(World& world);
  void send(quint64 merchant);

 private:
  ChatServer& chat_;
  HttpServer& http_;
  QTimer start_;
};

}  // namespace localserver
