#pragma once

#include "runtime/BusyIndicator.h"
#include "runtime/Tween.h"
#include "ui/component/BitmapImage.h"
#include "ui/component/Label.h"

namespace velmora {

// The dark pop-up in the middle of the chat. It shows a busy sign, how loud a recording is, or an error. An error fades
// out by itself.
class VoicePopTipTool : public Component {
 public:
  static constexpr char SHOW_BUSY[] = "voice_busy";
  static constexpr char SHOW_IMG[] = "voice_img";
  static constexpr char SHOW_ERROR[] = "voice_error";

  VoicePopTipTool();

  void show(const QString& mode, const QString& picture = {}, const QString& text = {});
  void hide();
  const QString& text() const { return text_->text(); }

 protected:
  void measure() override { setMeasuredSize(300, 240); }
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  const std::shared_ptr<BusyIndicator> busy_;
  const std::shared_ptr<BitmapImage> picture_;
  const std::shared_ptr<Label> text_;
  Tween fade_;
};

}  // namespace velmora
