/*
 * Draws a sub-tab button whose outer corners are round and whose count sits at the right edge.
 */
#include "crm/tab/CRMMsgNumRbtn.h"

namespace velmora {
namespace {

constexpr Style SUB_TAB_TEXT{.color = 0xFFFFFF, .size = 30, .fontName = fonts::LIGHT};
constexpr Style CHOSEN_SUB_TAB_TEXT{.color = 0xD6931E, .size = 30, .fontName = fonts::MEDIUM};
constexpr double COUNT_MARGIN = 10;

constexpr Style subTabStyle(bool isFirst) {
  return {.normalBackgroundColor = 0xD6931E,
          .downBackgroundColor = 0xFFFFFF,
          .ellipseSize = 20,
          .topLeftRound = isFirst,
          .topRightRound = !isFirst,
          .bottomRightRound = !isFirst,
          .bottomLeftRound = isFirst,
          .textStyle = &SUB_TAB_TEXT,
          .textDownStyle = &CHOSEN_SUB_TAB_TEXT};
}

}  // namespace

CRMMsgNumRbtn::CRMMsgNumRbtn(Place place, const QString& caption) : ToggleButton(subTabStyle(place == FIRST), caption) {
  // Starts without a visible count.
  setMsgNum(0);
}

void CRMMsgNumRbtn::layoutContents(double width, double height) {
  ToggleButton::layoutContents(width, height);
  // The size comes first because the position depends on it: in a button 240 wide, a badge 30 wide
  // is placed at 240 - 30 - 10 = 200.
  setElementSize(*badge_, NONE, NONE);
  setElementPosition(*badge_, width - badge_->width() - COUNT_MARGIN, (height - badge_->height()) / 2);
}

}  // namespace velmora
