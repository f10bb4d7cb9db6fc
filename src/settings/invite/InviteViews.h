#pragma once

#include "settings/parts/SettingsScreen.h"

namespace velmora {

// A screen of the campaign in which merchants invite friends. The picture at its top is loaded from the web server of
// the app's maker.
class CampaignScreen : public SettingsScreen {
 protected:
  CampaignScreen(const QString& title, const QString& picture);

  // Adds a button that broadcasts the event.
  void addLink(const Style& style, const QString& caption, const Event<>& event);
};

// The campaign's first screen: the amount earned, and buttons that open the other screens.
class InviteFriendNewView : public CampaignScreen {
 public:
  InviteFriendNewView();
};

// Offers the six ways in which an invitation can be sent.
class ShareWaysView : public SettingsScreen {
 public:
  ShareWaysView();

 private:
  void share(const Request<>& way);
};

// Explains how to invite somebody face to face.
class InviteByCodeView : public CampaignScreen {
 public:
  InviteByCodeView();
};

class InviteRuleView : public SettingsScreen {
 public:
  InviteRuleView();
};

}  // namespace velmora
