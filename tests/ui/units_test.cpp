/*
 * Checks that lengths in design units land on whole pixels at four screen densities. One unit is
 * density / 320 pixels, so the 720 by 1280 units of the stage take 360 by 640 pixels at density
 * 160. A test places elements in units, has the stage drawn and compares the pixels of one colour
 * with the edges that pixel() works out.
 */
#include <QtGui/QBitmap>
#include <QtGui/QMouseEvent>

#include "UiTest.h"
#include "runtime/Picture.h"
#include "runtime/Window.h"
#include "ui/alerts/AlertPanel.h"
#include "ui/component/Group.h"
#include "ui/component/Label.h"
#include "ui/imcomponents/IMGroup.h"

using namespace velmora;

namespace {

class Units : public UiTest, public testing::WithParamInterface<int> {
 protected:
  Units() { useScreen(GetParam(), 720 * scale, 1280 * scale); }

  static void fill(Element& element, QRgb color, const QRectF& area) {
    element.graphics().beginFill(color);
    element.graphics().drawRect(area.x(), area.y(), area.width(), area.height());
  }
  // The pixels of the stage that have this colour.
  QRegion painted(QRgb color) const {
    // Only exact matches count, so an edge blended with its surroundings is missing from the
    // region.
    return QBitmap::fromImage(stage->picture().createMaskFromColor(0xff000000 | color, Qt::MaskOutColor));
  }
  // Rounds a position, not a length. At density 441 the units 100 to 300 run from pixel 138 to
  // 413, which makes 275, while 200 by itself would round to 276.
  int pixel(double units) const { return qRound(units * scale); }

  const double scale = GetParam() / 320.0;
};

}  // namespace

INSTANTIATE_TEST_SUITE_P(Densities, Units, testing::Values(160, 240, 441, 480));

TEST_P(Units, TheLineAboveAnAlertsButtonsShowsWhereverTheyStand) {
  const auto buttons = stage->add<AlertButtonRow>(88);
  buttons->addButton(std::make_shared<Button>(AlertButtonRow::buttonStyle(true, true), "确定"));
  // These positions round differently: at density 240 they give 75, 76, 77 and 77.
  for (int top = 100; top < 104; ++top) {
    buttons->setTop(top);
    frames();
    EXPECT_TRUE(painted(0xE0DBD7).contains(QPoint(pixel(100), pixel(top) - 1))) << top;
  }
}

TEST_P(Units, EveryKindOfElementIsScaledAlikeAndOnce) {
  const std::shared_ptr<Element> kinds[] = {std::make_shared<Container>(), std::make_shared<Group>(),
                                            std::make_shared<Label>(), std::make_shared<IMGroup>()};
  for (const auto& element : kinds) {
    stage->addChild(element);
    element->setLeft(100);
    element->setTop(fromPixels(30));
    element->setWidth(200);
    // Setting the width just read must change nothing; a second scaling would show here.
    element->setWidth(element->width());
    element->setHeight(fromPixels(7));
    fill(*element, 0xFF0000, {0, 0, element->width(), element->height()});
    EXPECT_EQ(painted(0xFF0000), QRegion(pixel(100), 30, pixel(300) - pixel(100), 7));
    element->removeFromParent();
  }
}

TEST_P(Units, RowsLeaveNoSeamAndKeepTheirHairLines) {
  constexpr int ROWS = 20, HEIGHT = 47;
  for (int i = 0; i < ROWS; ++i) {
    const auto row = stage->add<Element>();
    row->setY(i * HEIGHT);
    fill(*row, 0x00FF00, {0, 0, 720, HEIGHT});
    // One unit is half a pixel at density 160 and one and a half at 480, yet the line must be one
    // pixel high.
    fill(*row, 0x0000FF, {0, HEIGHT - 1, 720, 1});
  }
  const QRegion lines = painted(0x0000FF);
  EXPECT_EQ(lines.rectCount(), ROWS);
  for (const QRect& line : lines) EXPECT_EQ(line.height(), 1);
  EXPECT_EQ(lines + painted(0x00FF00), QRegion(0, 0, pixel(720), pixel(ROWS * HEIGHT)));
}

TEST_P(Units, APictureShowsPixelForPixel) {
  QImage stripes(23, 22, QImage::Format_ARGB32_Premultiplied);
  for (int y = 0; y < stripes.height(); ++y)
    for (int x = 0; x < stripes.width(); ++x) stripes.setPixel(x, y, (x + y) % 2 ? 0xff000000 : 0xffff0000);
  const auto picture = stage->add<Picture>();
  picture->setImage(stripes);
  picture->move(33, 33);
  frames(2);
  // Rounding up to whole units must not stretch the picture. At density 240 its 22 pixels are
  // 29.33 units, and 30 units would be 22.5 pixels.
  picture->setHeight(std::ceil(picture->height()));
  EXPECT_EQ(stage->picture().copy(QRect(QPoint(pixel(33), pixel(33)), stripes.size())), stripes);
}

TEST_P(Units, AClickInTheWindowReachesWhatIsSeenThere) {
  Window window(stage);
  EXPECT_EQ(window.width(), pixel(720));
  const auto button = stage->add<Element>();
  // Far from the origin, so that a click not turned from pixels into units would miss it.
  button->move(600, 900);
  fill(*button, 0xFF0000, {0, 0, 20, 20});
  const QPointF middle = painted(0xFF0000).boundingRect().center();
  struct : EventDispatcher {
    int count = 0;
    void hear(TouchEvent&) { ++count; }
  } presses;
  button->addEventListener(TouchEvent::DOWN, listener(&presses, &decltype(presses)::hear));
  QMouseEvent press(QEvent::MouseButtonPress, middle, middle, Qt::LeftButton, Qt::LeftButton, {});
  QCoreApplication::sendEvent(&window, &press);
  EXPECT_EQ(presses.count, 1);
}
