#pragma once

#include "screens/PressableStripe.h"
#include "ui/component/Label.h"

namespace velmora {

// A row of a form that opens a picker: a title, the chosen value at the right, and an arrow.
class ZPRecruitClientOPtionItem : public PressableStripe {
 public:
  static constexpr double HEIGHT = 96, VALUE_LEFT = 206;  // VALUE_LEFT leaves room for a title of four characters

  ZPRecruitClientOPtionItem(const QString& title, std::function<void()> tapped);

  const QString& optionText() const { return value_->text(); }
  void setOptionText(const QString& text) { value_->setText(text); }

 private:
  const std::shared_ptr<Label> value_;
};

}  // namespace velmora
