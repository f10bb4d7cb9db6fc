#pragma once

#include "runtime/TextLabel.h"
#include "ui/imcomponents/IMComponentBase.h"

namespace velmora {

// The check box of the older kit of widgets, with a caption to its right. Each change, by a tap or by code, sends
// EventObject::CHANGE. No screen uses it yet.
class IMCheckBox : public IMComponentBase {
 public:
  static constexpr char CHECK_BOX_NORMAL[] = "CHECK_BOX_NORMAL";
  static constexpr char CHECK_BOX_SELECTED[] = "CHECK_BOX_SELECTED";

  IMCheckBox();

  bool selected() const { return state_ == CHECK_BOX_SELECTED; }
  void setSelected(bool selected) { setState(selected ? CHECK_BOX_SELECTED : CHECK_BOX_NORMAL); }
  const QString& state() const { return state_; }
  void setState(const QString& state);

  const QString& label() const { return label_; }
  void setLabel(const QString& label);
  QRgb labelColor() const { return labelColor_; }
  void setLabelColor(QRgb color);
  // The colours of the box (background) and of its tick (flag).
  void setNormalBackgroundColor(QRgb color) { set(normalBackgroundColor_, color); }
  void setSelectedBackgroundColor(QRgb color) { set(selectedBackgroundColor_, color); }
  void setNormalFlagColor(QRgb color) { set(normalFlagColor_, color); }
  void setSelectedFlagColor(QRgb color) { set(selectedFlagColor_, color); }

 protected:
  void createChildren() override;
  void commitProperties() override;
  void measure() override;
  void updateDisplayList(double width, double height) override;

 private:
  void set(QRgb& field, QRgb color) {
    if (std::exchange(field, color) != color) invalidateDisplayList();
  }
  void onClick(TouchEvent&) { setSelected(!selected()); }

  QString state_ = CHECK_BOX_NORMAL, label_;
  QRgb labelColor_ = 0xFFFFFF;
  QRgb normalBackgroundColor_ = 0x92CFEC, selectedBackgroundColor_ = 0xFFFFFF;
  QRgb normalFlagColor_ = 0xC6E6F3, selectedFlagColor_ = 0xFF8B02;
  std::shared_ptr<TextLabel> caption_;
};

}  // namespace velmora
