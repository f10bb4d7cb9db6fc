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

// The base of the desk's two pop-ups about check-ins: a title, lines of text below it, and buttons that close them.
class BrokerOperationsPanel : public AlertPanel {
 protected:
  explicit BrokerOperationsPanel(const QString& title);

  void addLine(const Style& style, const QString& html);
  // Adds a button that closes all pop-ups and then calls `tapped`.
  void addButton(const QString& caption, bool first, bool last, std::function<void()> tapped);

  std::shared_ptr<VGroup> lines_;

 private:
  std::shared_ptr<AlertButtonRow> buttons_;
};

// The pop-up that offers to check in at a community nearby.
class BrokerOperationsView : public BrokerOperationsPanel {
 public:
  BrokerOperationsView(const VilageInfo& community, std::function<void()> accepted);
};

// The desk's pop-up after a check-in that has earned money for promotions. It shows the amount and, for the first to
// the seventh day of check-ins, whether there is a reward.
class BrokerOperationsResultView : public BrokerOperationsPanel {
 public:
  explicit BrokerOperationsResultView(const SignInResp& answer);
};

}  // namespace velmora
