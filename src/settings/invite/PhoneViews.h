#pragma once

#include "settings/invite/InviteViews.h"

namespace velmora {

// A screen of the campaign that takes phone numbers, and says below them what is wrong with them.
class PhoneFormScreen : public CampaignScreen {
 protected:
  using CampaignScreen::CampaignScreen;

  // It takes digits, and what people write between them. An edit takes the complaint away.
  std::shared_ptr<TextInput> addMobileField(VGroup& section, const QString& caption, const QString& prompt);
  // The line for that, and the button.
  void addSubmit(std::function<void()> submit);
  // Whether they are all there, long enough and different.
  bool accepts(const QStringList& numbers);

 private:
  std::shared_ptr<Label> msg;
};

// Where a merchant gives his own number, before he first invites somebody.
class InvitePhoneVew : public PhoneFormScreen {
 public:
  InvitePhoneVew();
};

// Where a newcomer says who has invited him.
class IsInvitedPhoneView : public PhoneFormScreen {
 public:
  IsInvitedPhoneView();
};

// Tells him when the reward will come.
class IsINvitedSuccessView : public CampaignScreen {
 public:
  IsINvitedSuccessView();
};

}  // namespace velmora
