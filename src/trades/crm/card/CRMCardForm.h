#pragma once

#include "crm/card/CRMField.h"
#include "model/CRMCustomerCardVO.h"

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

  // A line for this text of the card.
  std::shared_ptr<CRMField> addText(const QString& caption, QString CRMCustomerCardVO::*text);

  std::vector<std::pair<std::shared_ptr<CRMField>, QString CRMCustomerCardVO::*>> texts_;
  std::shared_ptr<CRMField> phone_, source_, need_;
  std::shared_ptr<Button> callButton_;
  int needCode_ = 0;
};

}  // namespace velmora
