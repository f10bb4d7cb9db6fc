#pragma once

#include "crm/parts/CRMParts.h"
#include "ui/component/BitmapImage.h"
#include "ui/component/TextInput.h"

namespace velmora {

// One line of a form: a caption, and a value that is read, typed into an input, or chosen by a tap.
class CRMField : public HGroup {
 public:
  static constexpr QRgb BORDER = 0xE5E5E5, WRONG_BORDER = 0xFF0000;
  static constexpr double MARGIN = 30;

  explicit CRMField(const QString& caption);

  // As it is typed, where there is an input.
  QString text() const { return field_ ? field_->text() : label_->text(); }
  void setText(const QString& text);
  // While it is edited, the input stands in a frame in place of the value.
  void setInput(const std::shared_ptr<Element>& input, const std::shared_ptr<TextField>& field);
  std::shared_ptr<TextInput> addInput(const Style& style, const QString& prompt);
  // While it is edited, it shows an arrow and takes taps.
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
