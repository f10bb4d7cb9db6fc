#pragma once

#include "settings/invite/InviteViews.h"

namespace velmora {

// A screen of the campaign with fields for phone numbers, and an error text below them.
class PhoneFormScreen : public CampaignScreen {
 protected:
  using CampaignScreen::CampaignScreen;

  // Adds a field that accepts digits, "+", "-" and spaces. An edit clears the error text.
  std::shared_ptr<TextInput> addMobileField(VGroup& section, const QString& caption, const QString& prompt);
  // Adds the line for the error text, and the button.
  void addSubmit(std::function<void()> submit);
  // Whether the numbers are all present, long enough and different. If not, shows an error text.
  bool accepts(const QStringList& numbers);

 private:
  std::shared_ptr<Label> msg;
};

// The screen on which merchants enter their own phone number before their first invitation.
class InvitePhoneVew : public PhoneFormScreen {
 public:
  InvitePhoneVew();
};

// The screen on which a new merchant enters their own phone number, and that of the friend who has invited them.
class IsInvitedPhoneView : public PhoneFormScreen {
 public:
  IsInvitedPhoneView();
};

// Tells the invited merchant when the reward for accepting the invitation will be paid.
class IsINvitedSuccessView : public CampaignScreen {
 public:
  IsINvitedSuccessView();
};

}  // namespace velmora
