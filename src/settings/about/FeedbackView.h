#pragma once

#include "settings/parts/SettingsScreen.h"
#include "ui/imcomponents/IMTextArea.h"

namespace velmora {

// The screen on which the merchant writes a comment to the app's maker. The text stays in the field until the server
// has confirmed its receipt.
class FeedbackView : public SettingsScreen {
 public:
  FeedbackView();

  bool keepUnsaved() override;

 private:
  QString comment() const;
  void submit();

  std::shared_ptr<IMTextArea> feedbackTextArea;
};

class FeedbackViewController : public ScreenController {
 public:
  void showFeedbackView() { show(std::make_shared<FeedbackView>(), MotionType::SLIDE_TO_UP); }
};

}  // namespace velmora
