#include "zp/search/ZPResumeSearchStartView.h"

#include "ui/component/Button.h"
#include "ui/styles/LabelStyles.h"
#include "zp/search/ResumeSearch.h"

namespace velmora {
namespace {

constexpr int POSITIONS_IN_A_ROW = 3;
constexpr double POSITION_HEIGHT = 76, POSITIONS_MARGIN = 25, POSITION_GAP = 29;
constexpr Style ZPWhiteButton{
    .normalBackgroundColor = 0xFFFFFF, .downBackgroundColor = 0xB2ACA8, .textStyle = &styles::WhiteButtonText_30};

}  // namespace

ZPResumeSearchStartView::ZPResumeSearchStartView(std::function<void(const QString&)> search)
    : search_(std::move(search)) {
  ask(ZPResumeEvent::GET_HOT_POSITION_LIST_EVENT, {}, Cover::LOADING, [this](const QStringList& positions) {
    showPositions(positions);
  }).orSay("热门职位加载失败");
}

void ZPResumeSearchStartView::showPositions(const QStringList& positions) {
  if (positions.isEmpty()) return;
  const auto hotPositionsContainer = body->add<VGroup>();
  hotPositionsContainer->setLeft(POSITIONS_MARGIN);
  hotPositionsContainer->setRight(POSITIONS_MARGIN);
  hotPositionsContainer->setTop(POSITIONS_MARGIN);
  hotPositionsContainer->setGap(POSITIONS_MARGIN);
  hotPositionsContainer->add<Label>(styles::GrayLabel_30, "热门职位");
  for (int first = 0; first < positions.size(); first += POSITIONS_IN_A_ROW) {
    const auto row = hotPositionsContainer->add<HGroup>();
    row->setPercentWidth(100);
    row->setGap(POSITION_GAP);
    for (int at = first; at < first + POSITIONS_IN_A_ROW; ++at) addPosition(*row, positions.value(at));
  }
}

// An empty one only keeps its place in the last row.
void ZPResumeSearchStartView::addPosition(HGroup& row, const QString& position) {
  const auto button = row.add<Button>(ZPWhiteButton, position);
  button->fixLabelLength = true;
  button->setPercentWidth(100);
  button->setHeight(POSITION_HEIGHT);
  button->setVisible(!position.isEmpty());
  button->addEventListener(TouchEvent::CLICK, [this, position](EventObject&) {
    search_(position);
    ask(ZPResumeEvent::REPORT_RESUME_SEARCH, position);
  });
}

}  // namespace velmora
