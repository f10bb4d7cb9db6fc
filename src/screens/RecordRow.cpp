/*
 * Fits a list row around `content`, which fills it, and has fill() write the data into it. Prompts
 * keep the look and height that the base class gives them.
 */
#include "screens/RecordRow.h"

namespace velmora {
namespace {

constexpr QRgb ROW_COLOR = 0xFFFFFF, ROW_LINE_COLOR = 0xE5E1DE;

}  // namespace

void PlainRow::commitProperties() {
  PullDropListRenderer::commitProperties();
  // Without this check, fill() would run with no record to show.
  if (data() && !isPrompt()) fill();
}

void PlainRow::measure() {
  PullDropListRenderer::measure();
  if (!isPrompt()) setMeasuredSize(measuredWidth(), height_);
}

void PlainRow::layoutContents(double width, double height) {
  PullDropListRenderer::layoutContents(width, height);
  setElementSize(*content, width, height);
}

void PlainRow::drawBackground(double width, double height) {
  graphics().clear();
  if (isPrompt()) return;
  graphics().beginFill(ROW_COLOR);
  graphics().drawRect(0, 0, width, height);
  graphics().beginFill(ROW_LINE_COLOR);
  // Lies inside the row's height: at a width of 750 it runs from 30 to 750.
  graphics().drawRect(MARGIN, height - 1, width - MARGIN, 1);
}

}  // namespace velmora
