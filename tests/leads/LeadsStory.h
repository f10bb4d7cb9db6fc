#pragma once

#include "driver/Story.h"
#include "localserver/leads/Leads.h"
#include "sql/proxy/ClientFootprintProxy.h"
#include "sql/proxy/PushNotifyProxy.h"

namespace velmora {

// The broker, and the customers whom the site brings him.
class LeadsStory : public Story {
 protected:
  static constexpr quint64 BROKER = demo::BROKER.uid;
  static constexpr quint64 LIN = 26900000001, WANG = 26900000002;  // his friends, who rent and buy
  static constexpr quint64 CAO = 26900000017;                      // a stranger, who shares a flat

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
