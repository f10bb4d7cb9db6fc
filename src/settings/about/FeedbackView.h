#pragma once

#include "settings/parts/SettingsScreen.h"
#include "ui/imcomponents/IMTextArea.h"

namespace velmora {

// Where the merchant writes to the maker. He is thanked once the comment has arrived; until then it stays in its field.
class FeedbackView : public SettingsScreen {
 public:
  FeedbackView();

  bool keepUnsaved() override;

 private:
  QString comment() const;
  void submit();

  std::shared_ptr<IMTextArea> feedbackTextArea;
};

// Lets that screen rise from below.
class FeedbackViewController : public ScreenController {
 public:
  void showFeedbackView() { show(std::make_shared<FeedbackView>(), MotionType::SLIDE_TO_UP); }
};

}  // namespace velmora
