/*
 * Lets the recruiter pick the jobs for a run, below yesterday's numbers. The screen copies the
 * waiting jobs into ticked_, each JobChoice edits one list of that copy in place, and a tap on the
 * button sends the copy to ZPOptimizeModel, which drops jobs that are not ticked or no longer
 * waiting. A tick does not touch the shared state, so leaving the screen discards the choice.
 */
#include "zp/optimize/ZPCustomizationView.h"

#include "events/NewDay.h"
#include "ui/styles/LabelStyles.h"
#include "utils/Figure.h"
#include "zp/Reports.h"
#include "zp/optimize/OptimizeRows.h"

namespace velmora {
namespace {

constexpr double REASON_MARGIN = 30, REASON_BOTTOM = 20, TICK_HEIGHT = 65;
constexpr char VIEWS[] = "昨日您的招聘信息被浏览", APPLICATIONS[] = "昨日收到应聘简历";

// A list of jobs for one kind of optimisation. Each job has a box to tick, and a box above the list ticks all of them.
// The ticks are written into `jobs`.
class JobChoice : public VGroup {
 public:
  JobChoice(const OptimizeKind& kind, QList<ZPJobVO>& jobs)
      : jobs_(jobs), all_(add<ZPCheckboxBtn>(styles::BlackLabel_34_title, kind.name)) {
    setPercentWidth(100);
    setGap(0);
    all_->addRemark("全选");
    // Clears the ticks only if all are set: with 2 of 3 jobs ticked, the first tap ticks all 3 and
    // the next one none.
    all_->onTap([this] { tickAll(!areAllTicked()); });
    addReason(QString(kind.reason).arg(jobs.size()));
    // The handler may refer to `kind` because it is an element of OPTIMIZE_KINDS, which lasts as
    // long as the program.
    add<FoldedJobs>(jobs.size(), [this](Container& to, qsizetype index) { addLine(to, index); })->onShowAll = [&kind] {
      ZPReport::withKindField(kind.showAllReport);
    };
    showTicks();
  }

 private:
  void addReason(const QString& text) {
    const auto box = addColumn(*this);
    box->setPadding(REASON_MARGIN, 0);
    box->setPaddingBottom(REASON_BOTTOM);
    box->add<Label>(styles::GrayLabel_28_wrap, text)->setPercentWidth(100);
  }

  void addLine(Container& to, qsizetype index) {
    const auto line = lines_.emplace_back(to.add<ZPCheckboxBtn>(styles::BlackLabel_30, jobs_[index].zpJobTitle));
    line->setHeight(TICK_HEIGHT);
    // A line unfolded later takes the tick that its job has by then, for example after a tap on
    // the box above the list.
    line->setChecked(jobs_[index].checked);
    line->onTap([this, index] {
      jobs_[index].checked = !jobs_[index].checked;
      showTicks();
    });
  }

  bool areAllTicked() const { return std::ranges::all_of(jobs_, &ZPJobVO::checked); }

  void tickAll(bool ticked) {
    for (ZPJobVO& job : jobs_) job.checked = ticked;
    showTicks();
  }

  void showTicks() {
    all_->setChecked(areAllTicked());
    // Goes by lines_, which can be shorter than jobs_: of 5 jobs, 3 have a line until the list is
    // unfolded. Lines are appended in the order of the jobs, so an index means the same job in
    // both.
    for (qsizetype i = 0; i < lines_.size(); ++i) lines_[i]->setChecked(jobs_[i].checked);
  }

  // Refers to a list in the screen's ticked_. The list must keep its size and order while the
  // lines are in use, because their handlers find a job by its index.
  QList<ZPJobVO>& jobs_;
  const std::shared_ptr<ZPCheckboxBtn> all_;
  QList<std::shared_ptr<ZPCheckboxBtn>> lines_;
};

}  // namespace

ZPCustomizationView::ZPCustomizationView() : OptimizeScreen("定制优化") {
  winOptimizeBtn->addEventListener(TouchEvent::CLICK,
                                   [this](EventObject&) { ask(ZPCustomizationEvent::CLICK_OPTIMIZATION, ticked_); });
  addYesterday();
  // Has to come before the loop, since the blocks keep references into ticked_. A check that ends
  // later does not change this copy.
  ticked_ = zpOptimizeInfo->WaitOptimizeData;
  for (const OptimizeKind& kind : OPTIMIZE_KINDS)
    if (QList<ZPJobVO>& jobs = ticked_.*kind.jobs; !jobs.isEmpty()) addBlock()->add<JobChoice>(kind, jobs);
}

void ZPCustomizationView::addYesterday() {
  const auto block = addBlock();
  const auto addLine = [block](const char* caption) {
    const auto label = block->add<OptimizeLine>(styles::BlackLabel_30, QString())->label;
    label->hasHtmlText = true;
    label->setHtmlText(caption);
    return label;
  };
  const auto browsnums = addLine(VIEWS), delivernums = addLine(APPLICATIONS);
  // The captions stand without numbers until the answer arrives. A failure is ignored, so they or
  // the last numbers stay.
  const auto load = [=, this] {
    ask(ZPCustomizationEvent::GET_YESTERDAY_DATA, {}, Cover::NONE, [=](const YesterdaysJobs& yesterday) {
      const QString blue = "<font color='#00AEE9'>%1</font>";
      browsnums->setHtmlText(VIEWS + blue.arg(figure(yesterday.browsnums)) + "次");
      delivernums->setHtmlText(APPLICATIONS + blue.arg(figure(yesterday.delivernums)) + "封");
    }).orElse([](const Failure&) {});
  };
  // After midnight, "yesterday" is another day, so the numbers are fetched again.
  hear(NEW_DAY, load);
  load();
}

}  // namespace velmora
