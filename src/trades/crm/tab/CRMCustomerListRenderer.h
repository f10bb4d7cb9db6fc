#pragma once

#include "crm/CRMCustomerEvents.h"
#include "crm/parts/CRMParts.h"
#include "crm/parts/CRMRow.h"

namespace velmora {

// One row of a page of the customer tab.
struct CRMCustomerContactVO : PullDropListDataItem {
  CRMContactVO contact;
  CardPtr customerCards;  // null: he is no customer

  const QString& name() const { return customerCards ? customerCards->name() : contact.name; }
};

// Such a row: the name, the last call if it is of the call log, and of a customer a second line with his need and the
// latest follow-up. Its buttons stand at its right end.
class CRMCustomerListRenderer : public CRMRow<CRMCustomerContactVO> {
 public:
  struct UserAction {
    QString icon;
    std::function<void(const CRMCustomerContactVO&)> run;
    std::optional<bool> forCustomers = {};  // shown only to them, or only to the others
    bool reaches = false;                   // shown only for a number where somebody can answer
  };
  using UserActions = std::vector<UserAction>;

  explicit CRMCustomerListRenderer(const UserActions& actions);

 private:
  void show(const CRMCustomerContactVO& row) override;
  void showCall(const std::optional<CRMCallRecordVO>& call);
  void showCard(const CRMCustomerCardVO& card);
  void measure() override;

  std::vector<std::pair<std::shared_ptr<Button>, UserAction>> buttons_;
  std::shared_ptr<BitmapImage> outgoing_;
  std::shared_ptr<Label> name_, callTime_, followUp_, followUpTime_;
  std::shared_ptr<CRMLine> cardLine_;
  std::shared_ptr<CRMBadge> need_;
};

}  // namespace velmora
