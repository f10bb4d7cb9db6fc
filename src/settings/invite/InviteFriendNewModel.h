#pragma once

#include "model/UserInfo.h"
#include "services/calls/LineCalls.h"
#include "services/calls/PlainCalls.h"
#include "settings/share/ShareHints.h"

namespace velmora {

// Serves the screens of the invite campaign: shares invitations, submits the phone numbers of the merchant and of the
// friend who has invited them, and loads the rewards.
class InviteFriendNewModel : public AbstractLogicModel {
 public:
  InviteFriendNewModel();

  std::shared_ptr<UserInfo> userInfo;

  // Returns the merchant's own phone number, which they have submitted on a screen of the invite campaign; null until a
  // submission has succeeded on this device.
  static QString myNumber();

 private:
  void serveInvitation();
  void serveNumbers();
  void serveRewards();
  void submit(const char* key, const QString& ownNumber, Parameters fields, const Reply<Nothing>& reply,
              qint64 patienceMs = 0);

  PlainCalls site_;
  LineCalls line_;
  ShareHints hints_;
};

}  // namespace velmora
