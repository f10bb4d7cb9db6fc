#pragma once

#include "forms/fields/ShownParm.h"
#include "ui/component/Group.h"
#include "ui/component/Label.h"

namespace velmora {

// A field whose value is chosen in a picker. The form must open the picker after a "click", and set the chosen value.
// The field sends "change" for each new text, also if the form has set it.
class ParmComboBox : public Group, public ShownParm {
 public:
  ParmComboBox();

  QString defaultValue() const override { return value_->text(); }
  QString judgeWithRegexs() override;
  void setProperty(const QString& key, const QString& value) override;
  void setLook(const QString& key, const QString& value) override;

 protected:
  void showText(const QString& text) override;
  bool isNegotiable() const override { return isLowestPrice(); }
  void onBroken(const UnitParameterRegex& rule) override;
  void drawBackground(double width, double height) override { drawErrorMark(width, height); }
  bool paintsAt(const QPointF&) const override { return true; }

 private:
  std::shared_ptr<Label> addText(QRgb color);

  const std::shared_ptr<Label> value_, prompt_;
};

// A ParmComboBox for a month. It shows the value "2024|3" as "202403".
class ParmDateComboBox : public ParmComboBox {
 public:
  void setDefaultValue(const QString& value) override;
};

}  // namespace velmora
