#pragma once

#include "imsocket/sign/SignItems.h"
#include "ui/alerts/AlertPanel.h"

namespace velmora {

namespace HouseReportLogData {
inline constexpr char HOUSE_BROKER_REGISTRATION_DESK_CLICK[] = "house_broker_registration_desk_click";
inline constexpr char HOUSE_BROKER_REGISTRATION_OPERATIONS_CLOSE_CLICK[] =
    "house_broker_registration_operations_close_click";
inline constexpr char HOUSE_BROKER_REGISTRATION_OPERATIONS_OK_CLICK[] = "house_broker_registration_operations_OK_click";
}  // namespace HouseReportLogData

// What the desk's two pop-ups about the check-in are: a title, lines below it, and buttons that close them.
class BrokerOperationsPanel : public AlertPanel {
 protected:
  explicit BrokerOperationsPanel(const QString& title);

  void addLine(const Style& style, const QString& html);
  // The function is called once the pop-ups have closed.
  void addButton(const QString& caption, bool first, bool last, std::function<void()> tapped);

  std::shared_ptr<VGroup> lines_;

 private:
  std::shared_ptr<AlertButtonRow> buttons_;
};

// The offer to check in at a community nearby.
class BrokerOperationsView : public BrokerOperationsPanel {
 public:
  BrokerOperationsView(const VilageInfo& community, std::function<void()> accepted);
};

// The reward for a check-in, and the seven days of its cycle.
class BrokerOperationsResultView : public BrokerOperationsPanel {
 public:
  explicit BrokerOperationsResultView(const SignInResp& answer);
};

}  // namespace velmora
