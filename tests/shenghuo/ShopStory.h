#pragma once

#include "contacts/ContactEvents.h"
#include "driver/Story.h"
#include "localserver/shop/Appointments.h"
#include "localserver/shop/ShopComments.h"
#include "model/Friend.h"
#include "mvc/Framework.h"

namespace velmora {

// Base of the tests on the life-service shop, with the shop's data on the local server.
class ShopStory : public Story {
 protected:
  static constexpr quint64 SHOP = demo::SHOP.uid, FIRST_CUSTOMER = demo::LIN;

  localserver::Route page(const QString& operation) { return server["/yellowpage/" + operation]; }
  QList<localserver::Appointments::Order>& orders() { return server.get<localserver::Appointments>().of(SHOP); }
  localserver::ShopComments& comments() { return server.get<localserver::ShopComments>(); }
  localserver::Customers& customers() { return server.get<localserver::ChatServer>().customers; }

  void openChat() {
    const auto customer = std::make_shared<Friend>();
    customer->uid = QString::number(FIRST_CUSTOMER);
    Framework::getInstance().broadcast(IMEvent::SHOW_CHAT_VIEW, customer);
    waitUntil([this] { return screen() == "ChatView"; });
  }
  // Opens a chat above the screen, releases the held answer, and goes back.
  void answerBelowAChat(const localserver::Route& held) {
    const QString covered = screen();
    openChat();
    held.release();
    wait(3);
    while (screen() != covered) ASSERT_TRUE(back());
  }
};

}  // namespace velmora
