#pragma once

#include "forms/fields/ShownParm.h"
#include "ui/component/TextInput.h"
#include "ui/imcomponents/IMTextArea.h"

namespace velmora {

// A text field of one line.
class ParmTextInput : public TextInput, public ShownParm {
 public:
  ParmTextInput();

  QString defaultValue() const override { return text(); }
  void setProperty(const QString& key, const QString& value) override;
  void setLook(const QString& key, const QString& value) override { setStyle(restyled(*style(), key, value)); }

 protected:
  void showText(const QString& text) override { setText(text); }
  bool isNegotiable() const override { return isLowestPrice() || isRentOrFee(); }
  void drawBackground(double width, double height) override { drawErrorMark(width, height); }
};

// A text field of several lines. Any text may be published: the rules that it breaks are only logged.
class ParmTextArea : public IMTextArea, public ShownParm {
 public:
  ParmTextArea();

  QString defaultValue() const override { return text(); }
  QString judgeWithRegexs() override;
  void setProperty(const QString& key, const QString& value) override;
  void setLook(const QString& key, const QString& value) override;

 protected:
  void showText(const QString& text) override { setText(text); }
};

}  // namespace velmora
