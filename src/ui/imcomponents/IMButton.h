#pragma once

#include "runtime/TextLabel.h"
#include "ui/imcomponents/IMButtonBase.h"

namespace velmora {

// The push button of the older kit: one line of text on a coloured face. No screen uses it yet.
class IMButton : public IMButtonBase {
 public:
  explicit IMButton(const QString& label = "按钮") : label_(label) {}

  void setState(const QString& state) override;
  const QString& label() const { return label_; }
  void setLabel(const QString& label);
  // The caption while the button is pressed; empty if it stays the same.
  const QString& downLabel() const { return downLabel_; }
  void setDownLabel(const QString& label) { downLabel_ = label; }
  int labelSize() const { return labelSize_; }
  void setLabelSize(int size);
  QRgb labelColor() const { return labelColor_; }
  void setLabelColor(QRgb color);

 protected:
  void createChildren() override;
  void commitProperties() override;
  void measure() override;
  void updateDisplayList(double width, double height) override;

 private:
  QString label_, downLabel_;
  int labelSize_ = 24;
  QRgb labelColor_ = 0xFFFFFF;
  std::shared_ptr<TextLabel> caption_;
};

}  // namespace velmora
