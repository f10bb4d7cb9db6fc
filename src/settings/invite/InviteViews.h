#pragma once

#include "settings/parts/SettingsScreen.h"

namespace velmora {

// A screen of the campaign that opens with one of its pictures, which lie on the maker's web server.
class CampaignScreen : public SettingsScreen {
 protected:
  CampaignScreen(const QString& title, const QString& picture);

  // A button that broadcasts.
  void addLink(const Style& style, const QString& caption, const Event<>& event);
};

// The campaign's first screen: what was earned, and the ways to the others.
class InviteFriendNewView : public CampaignScreen {
 public:
  InviteFriendNewView();
};

// The six ways in which the invitation can be sent.
class ShareWaysView : public SettingsScreen {
 public:
  ShareWaysView();

 private:
  void share(const Request<>& way);
};

// How to invite somebody face to face.
class InviteByCodeView : public CampaignScreen {
 public:
  InviteByCodeView();
};

class InviteRuleView : public SettingsScreen {
 public:
  InviteRuleView();
};

}  // namespace velmora
