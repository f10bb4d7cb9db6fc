#pragma once

#include "crm/parts/CRMParts.h"
#include "ui/component/BitmapImage.h"
#include "ui/component/TextInput.h"

namespace velmora {

// One line of a form: a caption, and a value that is only shown, typed into an input, or chosen by a tap.
class CRMField : public HGroup {
 public:
  static constexpr QRgb BORDER = 0xE5E5E5, WRONG_BORDER = 0xFF0000;
  static constexpr double MARGIN = 30;

  explicit CRMField(const QString& caption);

  QString text() const { return field_ ? field_->text() : label_->text(); }
  void setText(const QString& text);
  // Adds an input, which replaces the value while setEditing() is on. Call setEditing() afterwards: until its first
  // call, both are visible. `field` is the text field inside the input.
  void setInput(const std::shared_ptr<Element>& input, const std::shared_ptr<TextField>& field);
  std::shared_ptr<TextInput> addInput(const Style& style, const QString& prompt);
  // Makes taps call `choose`, and shows an arrow. After setEditing(false), taps are ignored and the arrow is hidden.
  void setChooser(std::function<void()> choose);
  void setEditing(bool editing);
  void setBorderColor(QRgb color);

 protected:
  void drawBackground(double width, double height) override;

 private:
  const std::shared_ptr<Label> label_;
  std::shared_ptr<TextField> field_;
  std::shared_ptr<Group> frame_;
  std::shared_ptr<BitmapImage> arrow_;
  QRgb borderColor_ = BORDER;
};

}  // namespace velmora
