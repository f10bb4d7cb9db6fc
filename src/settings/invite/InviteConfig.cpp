/*
 * Wires the invitation campaign into the app. It creates the model that answers the campaign's
 * requests, gives it the user's data, and maps each campaign event to the screen it opens. Screens
 * therefore only broadcast events and need not know each other, so an event without an entry here
 * would open nothing.
 */
#include "events/SettingsEvents.h"
#include "screens/ScreenOpener.h"
#include "settings/SettingsConfig.h"
#include "settings/invite/InviteFriendNewModel.h"
#include "settings/invite/InviteMoneyListView.h"
#include "settings/invite/PhoneViews.h"

namespace velmora {
namespace {

class InviteFriendNewViewController : public ScreenOpener {
 public:
  // The stored number is looked up at each event, so once the form has saved one, the next
  // invitation skips the form.
  void invite() { InviteFriendNewModel::myNumber().isNull() ? openOnce<InvitePhoneVew>() : openOnce<ShareWaysView>(); }
};

}  // namespace

void SettingsConfig::declareInvitations() {
  using namespace InviteFriendEvent;
  bean<InviteFriendNewModel>("inviteFriendNewModel").with(&InviteFriendNewModel::userInfo, "userInfo");
  bean<InviteFriendNewViewController>("inviteFriendNewViewController")
      .with(&ScreenController::model, "inviteFriendNewModel")
      .on(IMEvent::SHOW_INVITE_VIEW, &ScreenController::open<InviteFriendNewView>)
      .on(SHOW_INVITE_PHONE_VIEW, &InviteFriendNewViewController::invite)
      .on(SHOW_SHAREWAY_VIEW, &ScreenOpener::openOnce<ShareWaysView>)
      .on(SHOW_DANGMIAN_VIEW, &ScreenOpener::openOnce<InviteByCodeView>)
      .on(SHOW_INVITE_RULE_VIEW, &ScreenController::open<InviteRuleView>)
      .on(SHOW_IS_INVITED_PHONE_VIEW, &ScreenController::open<IsInvitedPhoneView>)
      .on(SHOW_IS_INVITED_SUCCESS_VIEW, &ScreenController::open<IsINvitedSuccessView>)
      .on(SHOW_MONEY_LIST_VIEW, &ScreenController::open<InviteMoneyListView>);
}

}  // namespace velmora
