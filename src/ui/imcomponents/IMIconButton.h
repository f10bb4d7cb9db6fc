#pragma once

#include "ui/imcomponents/IMBitmapImage.h"
#include "ui/imcomponents/IMButtonBase.h"

namespace velmora {

// A button that shows a picture, on a plain face if showBackground is set. Its whole area takes taps either way.
// No screen uses it yet.
class IMIconButton : public IMButtonBase {
 public:
  void setState(const QString& state) override;
  const QString& normalSource() const { return normalSource_; }
  void setNormalSource(const QString& source) { set(normalSource_, source); }
  // The picture while the button is pressed. If it is empty, the normal picture is shown dimmed.
  const QString& downSource() const { return downSource_; }
  void setDownSource(const QString& source) { set(downSource_, source); }
  bool showBackground() const { return showBackground_; }
  void setShowBackground(bool show) { set(showBackground_, show); }

  // In switch mode, each press turns the button on or off, and its background colour stays the same.
  bool switchMode() const { return switchMode_; }
  void setSwitchMode(bool on);
  void setNormalBackgroundColor(QRgb color) override;
  void setDownBackgroundColor(QRgb color) override;

 protected:
  void createChildren() override;
  void commitProperties() override;
  void measure() override;
  void updateDisplayList(double width, double height) override;
  void mouseEventHandler(TouchEvent& event) override;

 private:
  template <class Value>
  void set(Value& field, const Value& value) {
    if (field == value) return;
    field = value;
    invalidateProperties();
  }

  QString normalSource_, downSource_, shownSource_;
  bool showBackground_ = false, switchMode_ = false;
  std::shared_ptr<IMBitmapImage> icon_;
};

}  // namespace velmora
