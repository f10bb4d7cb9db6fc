#include "screens/ScreenController.h"
#include "ui/component/ViewNavigator.h"
#include "zp/ZPStartConfig.h"
#include "zp/talent/ZPFeedbackListView.h"
#include "zp/talent/ZPTalentSelectionListView.h"
#include "zp/talent/ZPTalentSelectionModel.h"

namespace velmora {
namespace {

// Opens the list of recommended job seekers and the screen that shows who was invited, each only once at a time.
class ZPTalentSelectionListController : public ScreenController {
 public:
  // Leaves an open list as it is, so that the job seekers whom the recruiter has unticked stay unticked.
  void showList(const std::optional<Talents>& given) {
    if (!ViewNavigator::instance().getViewByClass<ZPTalentSelectionListView>()) open<ZPTalentSelectionListView>(given);
  }
  void showFeedback(const std::optional<Talents>& invited) { openFeedback(ZPFeedbackListView::INVITATIONS, invited); }
  void showViewPublish(const Talents& invited) { openFeedback(ZPFeedbackListView::PUBLISH, invited); }
  void showViewPublishBatch(const Talents& invited) { openFeedback(ZPFeedbackListView::BATCH_PUBLISH, invited); }

 private:
  void openFeedback(ZPFeedbackListView::Occasion occasion, const std::optional<Talents>& invited) {
    if (!ViewNavigator::instance().getViewByClass<ZPFeedbackListView>()) open<ZPFeedbackListView>(occasion, invited);
  }
};

}  // namespace

void ZPStartConfig::declareTalent() {
  using namespace ZPTalentSelectionListEvent;
  using Controller = ZPTalentSelectionListController;
  bean<ZPTalentSelectionModel>(MODEL)
      .with(&ZPTalentSelectionModel::userInfo, "userInfo")
      .with(&ZPTalentSelectionModel::zpFeedbackModel, "zpFeedbackModel");
  bean<Controller>(CONTROLLER)
      .with(&Controller::model, MODEL)
      .on(ZPEvent::SHOW_TALENTSELECTION_LIST_VIEW, &Controller::showList)
      .on(ZPEvent::SHOW_FEEDBACK_LIST_VIEW, &Controller::showFeedback)
      .on(ZPEvent::SHOW_FEEDBACK_LIST_VIEW_PUBLISH, &Controller::showViewPublish)
      .on(ZPEvent::SHOW_FEEDBACK_LIST_VIEW_PUBLISH_BATCH, &Controller::showViewPublishBatch);
}

}  // namespace velmora
