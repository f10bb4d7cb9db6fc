#pragma once

#include "crm/CRMCustomerEvents.h"
#include "crm/parts/CRMParts.h"
#include "crm/parts/CRMRow.h"

namespace velmora {

// The data of one row in the customer tab.
struct CRMCustomerContactVO : PullDropListDataItem {
  CRMContactVO contact;
  CardPtr customerCards;  // null if the person is no customer

  const QString& name() const { return customerCards ? customerCards->name() : contact.name; }
};

// A row about a person, with buttons at its right end. For a customer, a second line shows what they need and the
// latest follow-up.
class CRMCustomerListRenderer : public CRMRow<CRMCustomerContactVO> {
 public:
  struct UserAction {
    QString icon;
    std::function<void(const CRMCustomerContactVO&)> run;
    std::optional<bool> forCustomers = {};  // true: only for customers; false: only for others; nullopt: for all
    // Whether the action calls or texts the person. The button of such an action is hidden if the number cannot be
    // called.
    bool reaches = false;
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
