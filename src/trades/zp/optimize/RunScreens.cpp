/*
 * Shows a run while it is under way, and then its result. The progress screen redraws its steps
 * from zpInOptimizeDataArrC at each change and makes way for the result screen when the end event
 * arrives. The result screen builds its lists once, on creation, so the final status and
 * EndOptimizeData have to be set before that event.
 */
#include "zp/optimize/RunScreens.h"

#include "ui/component/ViewNavigator.h"
#include "ui/styles/LabelStyles.h"
#include "zp/optimize/OptimizeRows.h"

namespace velmora {

ZPInOptimizeView::ZPInOptimizeView(ZPStepType mode)
    : OptimizeScreen(mode == ZPStepType::STEP1 ? "一键优化" : "定制优化") {
  const auto block = addBlock();
  follow([this, block] {
    // Without this, each change would append all the steps once more.
    block->removeAllElements();
    for (const ZPInOptimizeProgressVO& row : zpOptimizeInfo->zpInOptimizeDataArrC) {
      const QString dots = row.type == ZPInOptimizeProgressType::IN ? "..." : "";
      const auto line = block->add<OptimizeLine>(styles::BlackLabel_30, row.kind->name + dots);
      line->setHeight(60);
      if (row.type == ZPInOptimizeProgressType::OVER) line->setSign("resource3_0/zp/in_optimize_over.png");
    }
  });
  hear(ZPEvent::SHOW_ENDOPTIMIZE_VIEW_EVENT, [this] { replaceWith(std::make_shared<ZPOptimizationDoneView>()); });
}

ZPOptimizationDoneView::ZPOptimizationDoneView() : OptimizeScreen("优化结果") {
  winOptimizeBtn->addEventListener(TouchEvent::CLICK, [this](EventObject&) { leave(); });
  const ZPOptimizeDataVO& done = zpOptimizeInfo->EndOptimizeData;
  // Failure is tested first: one failed step is enough for it, even if EndOptimizeData has jobs
  // from the other steps. Those are then not listed.
  if (zpOptimizeInfo->runFailed()) {
    addNote("有职位未能优化，请返回后再次检测");
  } else if (done.isEmpty()) {
    // Reached when the steps were answered, but the server named none of the jobs sent.
    addNote("所有待优化项都已经优化啦");
  } else {
    addNote("已为您优化以下职位");
    for (const OptimizeKind& kind : OPTIMIZE_KINDS)
      if (!(done.*kind.jobs).isEmpty()) addSection(kind.name, done.*kind.jobs);
  }
}

void ZPOptimizationDoneView::leave() {
  ViewNavigator::instance().popToFirstView(MotionType::SLIDE_TO_LEFT);
}

void ZPOptimizationDoneView::addNote(const QString& text) {
  column->add<Label>(styles::GrayLabel_28_center_wrap, text)->setPercentWidth(100);
}

void ZPOptimizationDoneView::addSection(const QString& name, const QList<ZPJobVO>& jobs) {
  const auto block = addBlock();
  OptimizeLine* const title = block->add<OptimizeLine>(styles::BlackLabel_34_title, name).get();
  title->addRemark(QString::number(jobs.size()));
  // Captures a copy of the list, because the function runs again when the rest is unfolded, and a
  // new run or a logout may have emptied EndOptimizeData by then.
  const auto lines = block->add<FoldedJobs>(jobs.size(), [jobs](Container& to, qsizetype index) {
    to.add<OptimizeLine>(styles::BlackLabel_30, jobs[index].zpJobTitle);
  });
  const auto setOpen = [title, lines](bool open) {
    lines->setShown(open);
    title->setSign(open ? "resource3_0/zp/icon_up.png" : "resource3_0/zp/icon_down.png");
  };
  setOpen(true);
  title->onTap([setOpen, lines] { setOpen(!lines->visible()); });
}

}  // namespace velmora
