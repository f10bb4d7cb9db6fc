#include "events/SettingsEvents.h"
#include "settings/SettingsConfig.h"
#include "settings/SettingsPages.h"
#include "settings/about/AboutUsView.h"
#include "settings/about/FeedbackModel.h"
#include "settings/about/FeedbackView.h"

namespace velmora {

void SettingsConfig::declareAbout() {
  bean<ScreenController>("aboutUsViewController")
      .on(IMEvent::SHOW_SETTINGVIEW_ABOUTUS, &ScreenController::open<AboutUsView>);
  bean<FeedbackModel>("feedbackModel");
  bean<FeedbackViewController>("feedbackViewController")
      .with(&ScreenController::model, "feedbackModel")
      .on(IMEvent::SHOW_SETTINGVIEW_FEEDBACK, &FeedbackViewController::showFeedbackView);
}

}  // namespace velmora
