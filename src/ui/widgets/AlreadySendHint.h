#pragma once

#include "runtime/Clock.h"
#include "runtime/TextLabel.h"
#include "ui/component/Component.h"

namespace velmora {

// A toast within a list screen: it tells the outcome of an operation and fades by itself. Give it a width, fixed or in
// percent. No screen uses it yet.
class AlreadySendHint : public Component {
 public:
  AlreadySendHint();

  // Until told otherwise.
  void show(const QString& text);
  // Fades out within 2 seconds, then calls back. While a fade runs, further calls are ignored. An empty text keeps the
  // one shown.
  void endShow(const QString& text, std::function<void()> callback = {}) { fade(text, std::move(callback), 0.025); }
  // The same within 1.5 seconds.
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
