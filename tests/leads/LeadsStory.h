#pragma once

#include "driver/Story.h"
#include "localserver/leads/Leads.h"
#include "sql/proxy/ClientFootprintProxy.h"
#include "sql/proxy/PushNotifyProxy.h"

namespace velmora {

// Base of the tests on the customers whom the site brings to a merchant: visitors of the merchant's posts, and
// customers whom the site recommends or selects.
class LeadsStory : public Story {
 protected:
  static constexpr quint64 BROKER = demo::BROKER.uid;
  static constexpr quint64 LIN = demo::LIN, WANG = demo::WANG;  // friends of the broker's: LIN rents, WANG buys
  static constexpr quint64 CAO = demo::CAO_YING;                // a stranger who looks for a room in a shared flat

  static std::vector<ClientFootprintRow> visits() { return ClientFootprintProxy::getInstance().check_Footprint(); }
  static std::vector<PushNotifyRow> recommendations() { return PushNotifyProxy::getInstance().check_Notify(); }

  void openFeed(const char* title) {
    if (!shows("系统消息")) tap("消息");
    tap(title);
    if (shows(icon("recommendList.png"))) tap(icon("recommendList.png"));
  }
  void push(const QString& xml, quint32 type = 2) {
    server.get<localserver::ChatServer>().messages.push(BROKER, type, xml);
  }
  void goOffline() {
    server["user.login"].silent();
    server["user.quick_connect"].silent();
    for (const auto& session : server.get<localserver::IMServer>().sessions()) session->reset();
    wait(1);
  }

  localserver::Leads& leads = server.get<localserver::Leads>();
};

}  // namespace velmora
