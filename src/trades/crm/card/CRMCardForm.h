#pragma once

#include "crm/card/CRMField.h"
#include "crm/store/CardXml.h"

namespace velmora {

// Name, number, origin, need and note of a card, to be read or edited.
class CRMCardForm : public VGroup {
 public:
  explicit CRMCardForm(std::function<void()> call);

  void show(const CRMCustomerCardVO& card, bool editing);
  // Writes what stands in it into the card.
  void collect(CRMCustomerCardVO& card) const;
  // Marks the number's field when it is empty, until he types there.
  [[nodiscard]] bool checkPhone();

 private:
  void chooseNeed();
  void askForNeed();
  void setNeed(int need, const QString& text);

  std::shared_ptr<CRMField> fieldOf(QString CRMCustomerCardVO::*text) const;

  std::vector<std::pair<std::shared_ptr<CRMField>, QString CRMCustomerCardVO::*>> texts_;
  const std::shared_ptr<CRMField> source_ = std::make_shared<CRMField>("来源");
  std::shared_ptr<CRMField> phone_, need_;
  std::shared_ptr<Button> callButton_;
  int needCode_ = 0;
};

}  // namespace velmora
