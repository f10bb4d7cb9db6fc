/*
 * Turns a tap on a push message into a MIPUSH_CLICK broadcast. onInvoke() filters the app's
 * invocations, then delivers the tap or stores it in held_, depending on delivers_.
 * checkPushHandler() opens this gate and releases a stored tap, while holdTaps() and the end of
 * the session close it. On delivery, mapped() reduces the type to one that the current tab set can
 * open.
 */
#include "shell/mipush/MipushReceiveModel.h"

#include "events/NotificationEvents.h"
#include "events/Reports.h"
#include "model/UserSession.h"
#include "platform/Invocation.h"
#include "shell/mipush/MipushTypeData.h"
#include "shell/session/TabSet.h"
#include "utils/JSONUtil.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

using namespace MipushTypeData;

// The types of push messages that a main screen can open. Each type in `own` has a screen or tab of its own, and is
// broadcast unchanged. Types in `messages` are replaced by `messageTab`, which opens the tab with the messages.
struct Targets {
  QStringList own;
  QStringList messages = {PUSH_TYPE_MSG, PUSH_TYPE_VLM};
  const char* messageTab = PUSH_TYPE_MSG;
};

Targets targetsOf(TabSet tabs) {
  switch (tabs) {
    case TabSet::HOUSE_MEMBER:
      // A list given here replaces the default of `messages`, so it has to repeat MSG and VLM.
      return {{PUSH_TYPE_QFY, PUSH_TYPE_SIGN}, {PUSH_TYPE_DJJ, PUSH_TYPE_MSG, PUSH_TYPE_VLM}};
    case TabSet::CAR_MEMBER:
    case TabSet::CAR:
      return {{CAR_JIQIU_LIST, CAR_SHOUCHE_LIST}};
    case TabSet::RECRUITER:
      return {{PUSH_TYPE_APPLY, PUSH_TYPE_RENCAILIST, PUSH_TYPE_ZW, PUSH_TYPE_MANANGER, PUSH_TYPE_JL, PUSH_TYPE_POST},
              {PUSH_TYPE_ZP, PUSH_TYPE_ZS, PUSH_TYPE_TEL, PUSH_TYPE_FREE, PUSH_TYPE_MSG, PUSH_TYPE_VLM},
              PUSH_TYPE_ZP};
    case TabSet::SHOP:
      return {{PUSH_TYPE_NEW_APPOINTMENT}};
    case TabSet::GENERAL:
      break;
  }
  return {};
}

}  // namespace

void MipushReceiveModel::addListener() {
  // A repeated call keeps the existing subscriptions.
  if (invocations_) return;
  userGone_ = UserSession::instance().onEnd([this] {
    held_.reset();
    holdTaps();
  });
  invocations_ = Invocation::onInvoke([this](const QStringList& arguments) { onInvoke(arguments); });
}

void MipushReceiveModel::onInvoke(const QStringList& arguments) {
  const auto call = JSONUtil::decode(arguments.value(0));
  if (!call || (*call)["from"].toString() != FROM_MIPUSH) return;
  const Click click{FROM_MIPUSH, (*call)["messageType"].toString()};
  // There is room for one tap: a later one replaces the tap that is waiting.
  if (delivers_)
    deliver(click);
  else
    held_ = click;
}

bool MipushReceiveModel::checkPushHandler() {
  delivers_ = true;
  // Empty held_ before delivering, so that a listener that calls back into this model cannot get
  // the same tap twice.
  const auto click = std::exchange(held_, {});
  if (click) deliver(*click);
  return click.has_value();
}

void MipushReceiveModel::deliver(const Click& click) {
  broadcast(IMEvent::MIPUSH_CLICK, click.from, mapped(click.messageType));
  if (!userInfo->selfUid.isEmpty())
    ReportLog::report(ReportLogData::NOTIFICATION_BAR_MIPUSH_CLICK, {"type"}, {click.messageType});
}

// For a recruiter, "zp_job" stays as it is and "zp_tel" becomes "zp". In the GENERAL set, "zp_tel"
// is in neither list and becomes "default", as does an empty type.
QString MipushReceiveModel::mapped(const QString& type) const {
  // SET is in none of the lists, so without this line it would become "default".
  if (type == PUSH_TYPE_SET) return type;
  const Targets targets = targetsOf(tabSetOf(userInfo->industryId, zpUserInfo->userType));
  if (targets.own.contains(type)) return type;
  return targets.messages.contains(type) ? targets.messageTab : PUSH_TYPE_DEFAULT;
}

}  // namespace velmora
