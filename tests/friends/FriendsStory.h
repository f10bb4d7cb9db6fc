#pragma once

#include "contacts/UserInfoManager.h"
#include "driver/Story.h"
#include "localserver/chat/ChatServer.h"
#include "mvc/Framework.h"

namespace velmora {

// Base of the tests on friends and contacts. The broker is logged in.
class FriendsStory : public Story {
 protected:
  static constexpr quint64 ME = demo::BROKER.uid;
  static constexpr quint64 CAO_YING = demo::CAO_YING;  // not a contact of the broker's

  void SetUp() override { logIn(demo::BROKER); }

  localserver::ChatServer& chat() { return server.get<localserver::ChatServer>(); }
  static UserInfoManager& store() { return *Framework::getInstance().bean<UserInfoManager>("userInfoManager"); }
  // Returns the group of a contact; 0 for somebody who is not a contact.
  int groupOf(quint64 uid) {
    settle();
    const auto contact = store().getFriend(QString::number(uid));
    return contact ? contact->tid : 0;
  }
  void openFeed(const QString& title) {
    tap("消息");
    tap(title);
  }
};

}  // namespace velmora
