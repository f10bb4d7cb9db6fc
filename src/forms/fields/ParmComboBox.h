#pragma once

#include "forms/fields/ShownParm.h"
#include "ui/component/Group.h"
#include "ui/component/Label.h"

namespace velmora {

// A field whose value is picked. It opens no picker itself: the template binds its "click", and the form writes what
// was picked. It sends "change" whenever it shows another text, whoever set it.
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

// One for a month: "2024|3" becomes "202403".
class ParmDateComboBox : public ParmComboBox {
 public:
  void setDefaultValue(const QString& value) override;
};

}  // namespace velmora
