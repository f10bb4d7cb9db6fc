#pragma once

#include "runtime/Clock.h"
#include "runtime/TextLabel.h"
#include "ui/component/Component.h"

namespace velmora {

// A short text that tells the result of an operation and then fades out. Give it a width, fixed or in percent. No
// screen uses it yet.
class AlreadySendHint : public Component {
 public:
  AlreadySendHint();

  // Shows the text until show() or endShow() is called again.
  void show(const QString& text);
  // Shows the text, fades it out within 2 seconds, and then calls `callback`. If `text` is empty, fades out the text
  // that is shown already. Does nothing if a text is fading.
  void endShow(const QString& text, std::function<void()> callback = {}) { fade(text, std::move(callback), 0.025); }
  // Like endShow(), but fades the text out within 1.5 seconds.
  void endShowEx(const QString& text, std::function<void()> callback = {}) { fade(text, std::move(callback), 0.05); }

 protected:
  void createChildren() override;
  void measure() override;
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  void fade(const QString& text, std::function<void()> callback, double lateStep);
  void step(double lateStep);
  void appear(double opacity);

  std::shared_ptr<TextLabel> text_;
  QString shownText_;
  double opacity_ = 0;
  Timer timer_;
  std::function<void()> callback_;
};

}  // namespace velmora
