/*
 * Asks for the popular positions as soon as it is built, and makes a button of each. A tap passes
 * the position to the search function of the owner and then reports it.
 */
#include "zp/search/ZPResumeSearchStartView.h"

#include "screens/Columns.h"
#include "ui/styles/LabelStyles.h"
#include "zp/parts/TileRows.h"
#include "zp/search/ResumeSearch.h"

namespace velmora {
namespace {

constexpr double POSITION_HEIGHT = 76, POSITIONS_MARGIN = 25, POSITION_GAP = 29;
constexpr Style ZPWhiteButton{
    .normalBackgroundColor = 0xFFFFFF, .downBackgroundColor = 0xB2ACA8, .textStyle = &styles::WhiteButtonText_30};

}  // namespace

ZPResumeSearchStartView::ZPResumeSearchStartView(std::function<void(const QString&)> search)
    : search_(std::move(search)) {
  // The failure handler is empty on purpose of the layout: the page just stays blank, and the
  // search field above it does not depend on it.
  ask(ZPResumeEvent::GET_HOT_POSITION_LIST_EVENT, {}, Cover::BUSY, [this](const QStringList& positions) {
    showPositions(positions);
  }).orElse([](const Failure&) {});
}

void ZPResumeSearchStartView::showPositions(const QStringList& positions) {
  // Returns before the heading is added, so it never stands above an empty list.
  if (positions.isEmpty()) return;
  const auto hotPositionsContainer = addScrollingColumn(*body, POSITIONS_MARGIN, POSITIONS_MARGIN);
  hotPositionsContainer->add<Label>(styles::GrayLabel_30, "热门职位");
  const auto rows = hotPositionsContainer->add<TileRows>(POSITION_GAP, POSITIONS_MARGIN);
  for (const QString& position : positions) addPosition(*rows, position);
}

void ZPResumeSearchStartView::addPosition(Group& rows, const QString& position) {
  const auto button = rows.add<Button>(ZPWhiteButton, position);
  button->fixLabelLength = true;
  button->setHeight(POSITION_HEIGHT);
  // The position is captured by value, because the handler runs long after the list passed to
  // showPositions() may be gone.
  button->addEventListener(TouchEvent::CLICK, [this, position](EventObject&) {
    search_(position);
    ask(ZPResumeEvent::REPORT_RESUME_SEARCH, position);
  });
}

}  // namespace velmora
