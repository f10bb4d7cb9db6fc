/*
 * Reports taps on feature cards and broadcasts the event that follows from each. A
 * TeamEvent::OPEN_CARD request runs openCard(), which mostly passes the card on to a detail view,
 * while changePage() is called directly and leads to the feature itself. Both choose by the card's
 * eventType and keep no state between calls.
 */
#include "chat/team/VelmoraFeaturesModel.h"

#include "chat/Reports.h"
#include "chat/team/TeamEvents.h"
#include "events/HouseEvents.h"
#include "events/MainScreenEvents.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr int FOOTPRINT_SUB_TAB = 2;

}  // namespace

void VelmoraFeaturesModel::onCreated() {
  serve(TeamEvent::OPEN_CARD, &VelmoraFeaturesModel::openCard);
}

void VelmoraFeaturesModel::openCard(const std::shared_ptr<FeaturesVO>& card) {
  switch (card->eventType) {
    case FeaturesVO::Registration:
      ReportLog::report(ReportLogData::CLICK_FUNCTION_INTRODUCTION_REGISTRATION);
      break;
    case FeaturesVO::FootPrint:
      ReportLog::report(ReportLogData::CLICK_FUNCTION_INTRODUCTION_FOOTPRINT);
      break;
    case FeaturesVO::Recommend:
      ReportLog::report(ReportLogData::CLICK_FUNCTION_INTRODUCTION_RECOMMEND);
      break;
    case FeaturesVO::InviteFriend:
      ReportLog::report(ReportLogData::CLICK_ACTIVITIES_AWARD_INVITEFRIEND);
      // This card has no detail view. The return skips the shared broadcast below, and
      // changePage() has no case for the type.
      return broadcast(IMEvent::SHOW_INVITE_VIEW);
    default:
      // A card of another type is neither reported nor opened.
      return;
  }
  broadcast(ChatEvent::SHOW_FEATRUES_DETAIL_EVENT, card);
}

void VelmoraFeaturesModel::changePage(const std::shared_ptr<FeaturesVO>& card) {
  switch (card->eventType) {
    case FeaturesVO::Registration:
      ReportLog::report(ReportLogData::CLICK_FUNCTION_INTRODUCTION_REGISTRATION_USE);
      return broadcast(HouseEvent::SHOW_BROKER_REGISTRATION_EVENT);
    case FeaturesVO::FootPrint:
      ReportLog::report(ReportLogData::CLICK_FUNCTION_INTRODUCTION_FOOTPRINT_USE);
      return broadcast(IMEvent::SET_MAININTERFACE_TAB_INDEX, QString("myClientTab"), FOOTPRINT_SUB_TAB);
    case FeaturesVO::Recommend:
      ReportLog::report(ReportLogData::CLICK_FUNCTION_INTRODUCTION_RECOMMEND_USE);
      return broadcast(IMEvent::SHOW_RECOMMEND_SETTING_VIEW);
  }
}

}  // namespace velmora
