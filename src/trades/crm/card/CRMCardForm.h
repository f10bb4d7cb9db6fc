#pragma once

#include "crm/card/CRMField.h"
#include "model/CRMCustomerCardVO.h"
#include "ui/component/TextInput.h"
#include "ui/imcomponents/IMTextArea.h"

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

  const std::shared_ptr<CRMField> name_ = add<CRMField>("姓名"), phone_ = add<CRMField>("电话"),
                                  source_ = add<CRMField>("来源"), need_ = add<CRMField>("需求"),
                                  note_ = add<CRMField>("备注");
  const std::shared_ptr<TextInput> nameInput_, phoneInput_;
  const std::shared_ptr<IMTextArea> noteInput_;
  const std::shared_ptr<Button> callButton_;
  int needCode_ = 0;
};

}  // namespace velmora
