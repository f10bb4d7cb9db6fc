#pragma once

#include "model/UserInfo.h"
#include "services/calls/LineCalls.h"
#include "services/calls/PlainCalls.h"
#include "settings/share/ShareHints.h"

namespace velmora {

// Serves the screens of the invite campaign: the invitation, the phone numbers that the maker reviews, the rewards.
class InviteFriendNewModel : public AbstractLogicModel {
 public:
  InviteFriendNewModel();

  std::shared_ptr<UserInfo> userInfo;

  // The merchant's own, once the maker has it; null before.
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
