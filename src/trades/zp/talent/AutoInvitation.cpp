#include "zp/talent/AutoInvitation.h"

#include "events/ReportLogData.h"
#include "ui/component/ViewNavigator.h"
#include "zp/ZPReportLogData.h"
#include "zp/jobs/ZPJobEvent.h"
#include "zp/talent/Talents.h"
#include "zp/talent/ZPFeedbackListView.h"

namespace velmora {
namespace {

// Lies over the body of the screen, and asks the talents' model in its stead.
class AutoInvitation : public Panel {
 public:
  AutoInvitation(Screen& screen, const QStringList& jobIds, int origin) : screen_(screen), origin_(origin) {
    setControllerId(ZPTalentSelectionListEvent::CONTROLLER);
    setPercentWidth(100);
    setPercentHeight(100);
    ask(ZPTalentSelectionListEvent::GET_TALENTSELECTION_DATA, jobIds.mid(0, JOBS_MATCHED).join(','), Cover::BUSY,
        [this](const Talents& found) { found.size() < FEWEST_INVITED ? showSuccessScreen() : invite(found); })
        .orElse([this](const Failure&) { showSuccessScreen(); });
  }

 private:
  static constexpr int JOBS_MATCHED = 2;
  static constexpr size_t FEWEST_INVITED = 4;

  void invite(const Talents& talents) {
    ask(ZPTalentSelectionListEvent::PUSH_TALENTSELECTION_DATA, talents, Cover::BUSY, [=, this] {
      showFeedback(talents);
    }).orElse([this](const Failure&) { showSuccessScreen(); });
  }

  void showFeedback(const Talents& invited) {
    // One that lies further down would keep it from opening.
    if (ViewNavigator::instance().getViewByClass<ZPFeedbackListView>()) return showSuccessScreen();
    Framework::getInstance().broadcast(origin_ == PublishOrigin::BATCH ? ZPEvent::SHOW_FEEDBACK_LIST_VIEW_PUBLISH_BATCH
                                                                       : ZPEvent::SHOW_FEEDBACK_LIST_VIEW_PUBLISH,
                                       invited);
    screen_.close();
  }

  void showSuccessScreen() {
    ZPReport::withKind(ReportLogData::SHOW_JOBPUBLISH_SUCESS_VIEW);
    Framework::getInstance().broadcast(ZPJobEvent::SHOW_JOBPUBLISH_SUCESS_VIEW, origin_);
    screen_.close();
  }

  Screen& screen_;
  const int origin_;
};

}  // namespace

void inviteAfterPublishing(Screen& screen, const QStringList& jobIds, int origin) {
  screen.body->add<AutoInvitation>(screen, jobIds, origin);
}

}  // namespace velmora
