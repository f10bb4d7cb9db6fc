#pragma once

#include "crm/card/CRMField.h"
#include "crm/store/CardXml.h"

namespace velmora {

// The fields of a card, to be read or edited: name, number, origin, need and note.
class CRMCardForm : public VGroup {
 public:
  explicit CRMCardForm(std::function<void()> call);

  void show(const CRMCustomerCardVO& card, bool editing);
  // Writes what the form contains into the card.
  void collect(CRMCustomerCardVO& card) const;
  // Returns whether the telephone number's field has a text, valid or not. If it is empty, marks it until the merchant
  // types there.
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
