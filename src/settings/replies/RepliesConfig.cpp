/*
 * Registers the quick reply model and the controller that opens its editor. The opening event
 * carries an optional number, which tells the editor who opened it.
 */
#include "events/SettingsEvents.h"
#include "settings/SettingsConfig.h"
#include "settings/replies/FastReplyModel.h"
#include "settings/replies/SettingViewFastReply.h"

namespace velmora {

void SettingsConfig::declareFastReplies() {
  bean<FastReplyModel>("fastReplyModel").with(&FastReplyModel::sqlManager, "sqlManager");
  bean<ScreenController>("settingViewFastReplyController")
      .with(&ScreenController::model, "fastReplyModel")
      .on(IMEvent::SHOW_SETTINGVIEW_FASTREPLY, &ScreenController::open<SettingViewFastReply, std::optional<int>>);
}

}  // namespace velmora
