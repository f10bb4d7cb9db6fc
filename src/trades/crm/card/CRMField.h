#pragma once

#include "crm/parts/CRMParts.h"
#include "ui/component/BitmapImage.h"

namespace velmora {

// One line of a form: a caption, and a value that is read, typed into an input, or chosen by a tap.
class CRMField : public HGroup {
 public:
  static constexpr QRgb BORDER = 0xE5E5E5, WRONG_BORDER = 0xFF0000, PROMPT = 0xD9D3CF;

  explicit CRMField(const QString& caption);

  const std::shared_ptr<Label> label;  // the value, while no input stands in its place

  // While it is edited, the input stands in a frame in place of the label.
  template <class Input, class... Made>
  std::shared_ptr<Input> addInput(const Made&... made) {
    const auto input = std::make_shared<Input>(made...);
    frame(input);
    return input;
  }
  // While it is edited, it shows an arrow and takes taps.
  void setChooser(std::function<void()> choose);
  void setEditing(bool editing);
  void setBorderColor(QRgb color);

 protected:
  void drawBackground(double width, double height) override;

 private:
  void frame(const std::shared_ptr<Element>& input);

  std::shared_ptr<Group> frame_;
  std::shared_ptr<BitmapImage> arrow_;
  QRgb borderColor_ = BORDER;
};

}  // namespace velmora
