#include "zp/talent/AutoInvitation.h"

#include "events/Reports.h"
#include "screens/BusyCover.h"
#include "services/changes/Changes.h"
#include "ui/alerts/Hints.h"
#include "ui/component/ClosesOnBack.h"
#include "ui/component/ViewNavigator.h"
#include "zp/Reports.h"
#include "zp/jobs/ZPJobEvent.h"
#include "zp/talent/Talents.h"
#include "zp/talent/ZPFeedbackListView.h"

namespace velmora {
namespace {

// An invisible panel over the body of a screen that has just published jobs. It finds and invites job seekers. Even
// without its busy cover, it blocks all taps on the body, where the same jobs could be published again.
class AutoInvitation : public Panel {
 public:
  AutoInvitation(Screen& screen, const QStringList& jobIds, int origin) : screen_(screen), fromFlag(origin) {
    setControllerId(ZPTalentSelectionListEvent::CONTROLLER);
    fillParent();
    setBackgroundAlpha(0);  // transparent, but it receives all taps
    screen.headerBar->addEventListener(BackAbleHeaderBar::BACK, listener(this, &AutoInvitation::onBack), false, 1);
    screen.addEventListener(View::TOGGLE_CURRENT_VIEW, bound([this](EventObject&) { showOutcome(); }));
    ask(ZPTalentSelectionListEvent::FIND_TALENTS, jobIds.mid(0, JOBS_MATCHED).join(','), Cover::NONE,
        [this](const Talents& found) { found.size() < FEWEST_INVITED ? finish({}) : invite(found); })
        .orElse([this](const Failure&) { finish({}); });
  }

  // If the recruiter leaves before the result is shown, a hint says at least that the jobs are published.
  void destory() override {
    Panel::destory();
    if (!std::exchange(isTold_, true)) tellPublished_();
  }

 private:
  static constexpr int JOBS_MATCHED = 2;
  static constexpr size_t FEWEST_INVITED = 4;

  bool uncover() {
    if (!cover_) return false;
    std::exchange(cover_, nullptr)->destroy();
    return true;
  }
  void onBack(EventObject& event) {
    if (uncover()) event.stopImmediatePropagation();
  }

  void invite(const Talents& talents) {
    Changes::instance().makeAll(
        ZPTalentSelectionListEvent::PUSH_TALENTSELECTION_DATA, QList{Invitees{talents}},
        bound([=, this](const ChangeTally& tally) { finish(tally.done > 0 ? talents : Talents()); }));
  }

  void finish(const Talents& invited) {
    invited_ = invited;
    showOutcome();
  }

  void showOutcome() {
    if (!invited_ || !ViewNavigator::instance().isInFront(*this)) return;
    const Talents invited = *std::exchange(invited_, std::nullopt);
    // The screen that opens next says that the jobs are published. But if an older ZPFeedbackListView is still open, no
    // second one opens. Then isTold_ stays false, and destory() shows a hint instead.
    isTold_ |= invited.empty() || !ViewNavigator::instance().getViewByClass<ZPFeedbackListView>();
    invited.empty() ? showSuccessScreen() : showFeedback(invited);
    screen_.close();
  }

  void showFeedback(const Talents& invited) {
    Framework::getInstance().broadcast(fromFlag == PublishOrigin::BATCH ? ZPEvent::SHOW_FEEDBACK_LIST_VIEW_PUBLISH_BATCH
                                                                        : ZPEvent::SHOW_FEEDBACK_LIST_VIEW_PUBLISH,
                                       invited);
  }

  void showSuccessScreen() {
    ZPReport::withKind(ReportLogData::SHOW_JOBPUBLISH_SUCESS_VIEW);
    Framework::getInstance().broadcast(ZPJobEvent::SHOW_JOBPUBLISH_SUCESS_VIEW, fromFlag);
  }

  std::shared_ptr<BusyCover> cover_ = add<BusyCover>();
  const ClosesOnBack back_{*this, [this] { return uncover(); }};
  Screen& screen_;
  const int fromFlag;
  const std::function<void()> tellPublished_ =
      UserSession::instance().bound([] { showPassingHint("职位发布成功", true); });
  bool isTold_ = false;  // whether the recruiter knows that the jobs are published
  // The job seekers who were invited; empty if nobody was. nullopt until the result is known, and again after it was
  // shown.
  std::optional<Talents> invited_;
};

}  // namespace

void inviteAfterPublishing(Screen& screen, const QStringList& jobIds, int origin) {
  screen.body->add<AutoInvitation>(screen, jobIds, origin);
}

}  // namespace velmora
