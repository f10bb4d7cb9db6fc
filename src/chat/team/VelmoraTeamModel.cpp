/*
 * Keeps the team's notices in a table and answers the requests of the team page. addTeamMsg()
 * writes a notice and tells the chat list about it, and readNotices() later hands the stored
 * messages to the page. userInfo must be set before the guide or the features are requested, since
 * both read it without a null check.
 */
#include "chat/team/VelmoraTeamModel.h"

#include "chat/Reports.h"
#include "chat/team/TeamEvents.h"
#include "events/ChatListEvent.h"
#include "model/Chat.h"
#include "sql/proxy/MarkProxy.h"
#include "sql/proxy/VelmoraTeamProxy.h"
#include "utils/Json.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr char TEAM_GUIDE_MARK[] = "velmora_team_guide_new";

QStringList readNotices() {
  VelmoraTeamProxy& table = VelmoraTeamProxy::getInstance();
  QStringList notices;
  for (const VelmoraTeamRow& row : table.check_VelmoraTeamMsgs()) notices.append(row.message);
  // Runs after the loop, so the returned messages are those that the table gave before this
  // update.
  table.update_VelmoraTeamMsgs();
  return notices;
}

}  // namespace

void VelmoraTeamModel::onCreated() {
  // The order of the operands matters: markOnce() is not called for a merchant outside the house
  // industry, so the check leaves the guide's mark alone.
  serve(TeamEvent::CHECK_GUIDE_STATE,
        [this] { return isHouse() && MarkProxy::getInstance().markOnce(TEAM_GUIDE_MARK); });
  serve(TeamEvent::CHECK_TEAM_MSGS, &readNotices);
  serve(TeamEvent::OPEN_FEATURES, &VelmoraTeamModel::openFeatures);
  serve(TeamEvent::OPEN_FEEDBACK, [this] {
    broadcast(IMEvent::SHOW_SETTINGVIEW_FEEDBACK);
    ReportLog::report(ReportLogData::CLICK_VELMORATEAM_YJFK);
  });
}

void VelmoraTeamModel::addTeamMsg(const QJsonObject& notice) {
  const Json fields(notice);
  const VelmoraTeamRow row{.datetime = fields["datetime"].text(),
                           .type = fields["type"].text(),
                           .message = fields["message"].text(),
                           .state = "1",
                           .resultmsg = fields["resultmsg"].text(),
                           .checkdate = fields["checkdate"].text()};
  // If the insert returns false, the chat list gets no event.
  if (!VelmoraTeamProxy::getInstance().insert_VelmoraTeamMsgs(row)) return;
  broadcast(ChatListEvent::RECEIVE_NEW_MESSAGE, NewMessageNotice{RecentMessageType::RECENT_MESSAGE_VELMORATUANDUI, ""});
}

void VelmoraTeamModel::openFeatures(const QString& type) {
  // Without recommendInfo, the merchant counts as no broker.
  const bool isBroker = userInfo->recommendInfo && userInfo->recommendInfo->brokerstate;
  broadcast(ChatEvent::SHOW_FEATRUES_EVENT, FeatureRequest{isHouse(), isBroker, type});
  ReportLog::report(type == FeatureRequest::ACTIVITIES ? ReportLogData::CLICK_ACTIVITIES_AWARD
                                                       : ReportLogData::CLICK_FUNCTION_INTRODUCTION);
}

}  // namespace velmora
