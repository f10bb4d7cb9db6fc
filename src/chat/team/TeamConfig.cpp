/*
 * Declares the models and screen controllers of the team and feature pages, and connects them to
 * their events. A controller finds its model by name, so the text given to with() must equal the
 * one given to bean().
 */
#include "chat/ChatStartConfig.h"
#include "chat/team/FeatureViews.h"
#include "chat/team/VelmoraFeaturesModel.h"
#include "chat/team/VelmoraTeamModel.h"
#include "chat/team/VelmoraTeamView.h"

namespace velmora {

void ChatStartConfig::declareTeam() {
  bean<VelmoraTeamModel>("teamMode")
      .with(&VelmoraTeamModel::userInfo, "userInfo")
      .on(VelmoraTeamEvent::ADD_VELMORATEAM_MSG, &VelmoraTeamModel::addTeamMsg);
  bean<ScreenController>("velmoraTeamController")
      .with(&ScreenController::model, "teamMode")
      .on(TeamEvent::SHOW_VELMORATEAM, &ScreenController::open<VelmoraTeamView>);

  bean<VelmoraFeaturesModel>("velmoraFeaturesModel")
      .on(TeamEvent::CHANGE_PAGE_EVENT, &VelmoraFeaturesModel::changePage);
  // The second type given to open<> is the data that the event carries, and must fit the
  // constructor of the screen.
  bean<ScreenController>("velmoraFeaturesController")
      .with(&ScreenController::model, "velmoraFeaturesModel")
      .on(ChatEvent::SHOW_FEATRUES_EVENT, &ScreenController::open<VelmoraFeaturesView, FeatureRequest>)
      .on(ChatEvent::SHOW_FEATRUES_DETAIL_EVENT,
          &ScreenController::open<FeatureDetailView, std::shared_ptr<FeaturesVO>>);
}

}  // namespace velmora
