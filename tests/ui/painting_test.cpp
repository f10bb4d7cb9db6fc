/*
 * Checks that painting the changed parts of the stage gives the same picture as painting the
 * whole, and that no more than needed is painted. PaintedInParts keeps the window that is painted
 * in parts; compareFrames compares it after each frame, and paintedBy measures the area that a
 * change touches. The fixture repeats these tests at several densities, with a view whose list
 * lies under a spinner and two badges.
 */
#include "UiTest.h"
#include "runtime/BusyIndicator.h"
#include "runtime/PixelGrid.h"
#include "runtime/TextLabel.h"
#include "test_support/PaintedInParts.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/badges/DynamicMessageIcon.h"
#include "ui/badges/MessageDigital.h"
#include "ui/imcomponents/IMList.h"

using namespace velmora;

namespace {

struct Street : Item {
  int number = 0;
};

// A list that is partly covered by a spinner and two badges.
class StreetsView : public View {
 public:
  std::shared_ptr<Group> corner;
  std::shared_ptr<BusyIndicator> spinner;
  std::shared_ptr<DynamicMessageIcon> sweep;
  std::shared_ptr<MessageDigital> count;

 protected:
  void createChildren() override {
    View::createChildren();
    const auto streets = std::make_shared<ListOf<Street>>();
    std::vector<std::shared_ptr<Street>> all(60);
    for (int number = 0; auto& street : all) (street = std::make_shared<Street>())->number = ++number;
    streets->setItems(all);
    const auto list = add<IMList>();
    list->setTextOf(
        [](const Item& item) { return QString("望京街%1号").arg(static_cast<const Street&>(item).number); });
    list->setItems(streets);
    list->setPercentWidth(100);
    list->setTop(101);
    list->setBottom(77);
    corner = add<Group>();
    corner->move(301, 83);
    spinner = corner->add<BusyIndicator>();
    sweep = corner->add<DynamicMessageIcon>();
    sweep->setX(61);
    count = corner->add<MessageDigital>();
    count->setX(103);
  }
};

class Painting : public UiTest, public testing::WithParamInterface<int> {
 protected:
  Painting() {
    constexpr qint64 MINUTE_MS = 60'000;  // lists redraw their rows when a new minute begins
    // Moves on to the start of the next minute. With the clock at 130,000 ms, for example, 10,000
    // have passed in the minute, so it advances by 50,000 to 180,000.
    Clock::instance().advance(MINUTE_MS - Clock::instance().now() % MINUTE_MS);
    // The pixel size grows with the density, 480, 640 and 882 for the three values, so the screen
    // stays equally large in physical terms.
    useScreen(GetParam(), 320 * GetParam() / 160, 320 * GetParam() / 160);
    // The window needs the stage at its final size, and has to be there before the view is pushed
    // so that it follows the painting from the start.
    window = std::make_unique<PaintedInParts>(*stage);
    navigator->pushView(view, MotionType::NONE);
    seconds(1);
  }
  // The pop-up manager is shared and outlives the test, so its pool is emptied for the next one.
  ~Painting() override { PopUpManager::getInstance().cleanPool(); }

  void compareFrames(int count, const char* during) {
    for (int frame = 0; frame < count; ++frame) {
      Clock::instance().advance(Clock::FRAME_MS);
      // A failed ASSERT leaves this helper but not the test that called it.
      ASSERT_TRUE(window->equalsWhole()) << during << ", frame " << frame;
    }
  }
  // Makes the change, and returns the box around all that is painted within the next second, in design units.
  QRectF paintedBy(const std::function<void()>& change) {
    // Throws away what was painted so far, so that the result covers the change and the second
    // after it.
    window->takePainted();
    change();
    seconds(1);
    EXPECT_TRUE(window->equalsWhole());
    // If nothing was painted, the box is the empty QRectF that the tests compare with.
    return QTransform::fromScale(fromPixels(1), fromPixels(1)).mapRect(QRectF(window->takePainted().boundingRect()));
  }

  const std::shared_ptr<StreetsView> view = std::make_shared<StreetsView>();
  std::unique_ptr<PaintedInParts> window;
};

}  // namespace

TEST(PixelGrid, DrawsTheOneRowOfAPictureThatThePartLeaves) {
  QImage screen(100, 500, QImage::Format_RGB32), picture(39, 39, QImage::Format_ARGB32_Premultiplied);
  screen.fill(Qt::white);
  picture.fill(Qt::red);
  QPainter painter(&screen);
  // The clip covers the pixel rows 345 to 434.
  painter.setClipRect(0, 345, 100, 90);
  painter.scale(0.75, 0.75);
  // Puts the top of the picture at 433.75 pixels, as the scale of 0.75 cancels out. On the grid
  // that becomes row 434, the last one inside the clip, so a single row is left to draw.
  painter.translate(0, 433.75 / 0.75);
  PixelGrid::draw(painter, {}, picture, 0.75);
  EXPECT_EQ(screen.pixelColor(10, 434), QColor(Qt::red));
  EXPECT_EQ(screen.pixelColor(10, 435), QColor(Qt::white));
}

INSTANTIATE_TEST_SUITE_P(Densities, Painting, testing::Values(240, 320, 441));

TEST_P(Painting, InPartsEqualsWholeThroughAScrollASlideAPopUpAndAHint) {
  view->sweep->setHasNewMessage(true);
  stage->touchDown({200, 500});
  // Five moves, at 480, 443, 406, 369 and 332, each followed by a comparison while the finger is
  // down.
  for (int y = 480; y > 300; y -= 37) {
    stage->touchMove({200, double(y)});
    compareFrames(1, "drag");
  }
  stage->touchUp({200, 300});
  compareFrames(30, "fling");

  navigator->pushView(std::make_shared<View>());
  compareFrames(35, "slide in");
  navigator->popView();
  compareFrames(35, "slide out");

  const auto alert = std::make_shared<AlertView>();
  alert->setAlertText("确定要删除这条房源吗？");
  alert->show();
  compareFrames(25, "pop-up");
  TinyAlertView::instance().showHint("发送成功", TinyAlertMode::STATE_WARN);
  compareFrames(25, "hint");
  seconds(5);
  compareFrames(1, "after the hint");
}

// Changes elements at random. They draw beyond their bounds, and cover, clip and contain each other.
TEST_P(Painting, InPartsEqualsWholeWhateverHappensToTheTree) {
  // The density is the seed, so a failing step comes back on the next run, while each density gets
  // its own sequence.
  QRandomGenerator random{quint32(GetParam())};
  const auto upTo = [&](double most) { return random.bounded(most); };
  std::vector<std::shared_ptr<Element>> elements;
  for (int i = 0; i < 12; ++i) {
    // Every fourth element is a label, which makes three labels and nine plain elements. The
    // vector holds them all, so one that was removed from its parent stays alive and can be added
    // again.
    if (i % 4) {
      elements.push_back(stage->add<Element>());
    } else {
      elements.push_back(stage->add<TextLabel>());
    }
  }
  const auto any = [&] { return elements[random.bounded(quint32(elements.size()))]; };
  const std::function<void(Element&)> changes[] = {
      [&](Element& it) { it.move(upTo(300) - 50, upTo(300) - 50); },
      [&](Element& it) { it.setWidth(upTo(400)), it.setHeight(upTo(400)); },
      [&](Element& it) { it.setVisible(upTo(1) < 0.8); },
      [&](Element& it) { it.setAlpha(std::clamp(upTo(3) - 0.3, 0.0, 1.0)); },
      [&](Element& it) { it.setClipped(upTo(1) < 0.3); },
      [&](Element& it) { it.setCacheAsBitmap(upTo(1) < 0.2); },
      [&](Element& it) { it.setScale(upTo(1) < 0.2 ? 0.5 + upTo(1) : 1); },
      [&](Element& it) { it.setRotation(upTo(1) < 0.2 ? upTo(360) : 0); },
      [&](Element& it) { it.removeFromParent(); },
      [&](Element& it) { stage->addChild(std::static_pointer_cast<Element>(it.shared_from_this())); },
      [&](Element& it) {
        // An element that contains this one must not become its child, as that would close a loop
        // in the tree.
        if (const auto child = any(); !child->contains(&it)) it.addChildAt(child, int(upTo(3)));
      },
      [&](Element& it) {
        it.graphics().clear();
        it.graphics().beginFill(random.generate(), upTo(1) < 0.7 ? 1 : 0.5);
        it.graphics().drawRect(upTo(40) - 20, upTo(40) - 20, upTo(500), upTo(500));
      },
      [&](Element& it) {
        // Does not clear first, so outlines pile up on earlier drawings until the change above
        // clears them.
        it.graphics().lineStyle(upTo(12), random.generate());
        it.graphics().drawRoundRect(upTo(99) - 50, upTo(99) - 50, upTo(200), upTo(200), 30);
      },
      [&](Element& it) {
        // Only labels have text. Repeating zero times gives an empty one.
        if (auto* const label = dynamic_cast<TextLabel*>(&it))
          label->setText(QString("Åg 看房\n").repeated(int(upTo(9))));
      }};
  // HasFailure ends the loop at the first frame that differs, since the failed ASSERT in
  // compareFrames does not.
  for (int step = 0; step < 300 && !HasFailure(); ++step) {
    // Makes one to four changes before the next frame, so that several of them have to be painted
    // together.
    for (int i = int(upTo(4)); i >= 0; --i) changes[random.bounded(quint32(std::size(changes)))](*any());
    compareFrames(1, qPrintable(QString("step %1").arg(step)));
  }
}

TEST_P(Painting, OnlyWhatChangedIsPainted) {
  // The painted box must hold the whole element and may reach at most 16 units beyond it on each
  // side.
  const auto isAround = [](const QRectF& painted, const Element& element) {
    const QRectF place(element.toStage({}), QSizeF(element.width(), element.height()));
    return painted.contains(place) && place.adjusted(-16, -16, 16, 16).contains(painted);
  };
  // Nothing is changed here, but the spinner keeps turning and so is the one thing that paints.
  EXPECT_PRED2(isAround, paintedBy([] {}), std::cref(*view->spinner));
  // A visible spinner would paint during the measurements below and widen their boxes.
  view->spinner->setVisible(false);
  frames(2);
  EXPECT_PRED2(isAround, paintedBy([&] { view->count->setMsgNum(7); }), std::cref(*view->count));
  EXPECT_EQ(paintedBy([&] { view->setBackgroundColor(view->backgroundColor()); }), QRectF()) << "drawn as it was";
}

TEST_P(Painting, WhatCannotBeSeenPaintsNothingAndIsUpToDateWhenItShows) {
  const auto cover = stage->add<Element>();
  cover->setVisible(false);
  cover->graphics().beginFill(0xFFAF24);
  cover->graphics().drawRect(0, 0, 640, 300);
  const std::pair<const char*, std::function<void(bool)>> ways[] = {
      {"hidden", [&](bool away) { view->corner->setVisible(!away); }},
      {"faded", [&](bool away) { view->corner->setAlpha(away ? 0 : 1); }},
      {"beside the screen", [&](bool away) { view->corner->setX(away ? 700 : 301); }},
      {"covered", [&](bool away) { cover->setVisible(away); }}};
  for (int unread = 0; const auto& [how, putAway] : ways) {
    SCOPED_TRACE(how);
    // Starts from no message, so that setting one later is a real change each time around.
    view->sweep->setHasNewMessage(false);
    putAway(true);
    // Lets the disappearance itself be painted first, so that it is not measured below.
    frames(2);
    EXPECT_EQ(paintedBy([&] {
                // Both badges change while out of sight, and the spinner beside them is still on,
                // yet none of them may cause painting.
                view->sweep->setHasNewMessage(true);
                view->count->setMsgNum(++unread);
              }),
              QRectF());
    // Besides asking for some painting, this relies on the comparison inside paintedBy, which
    // shows that the badges appear with the values they got while out of sight.
    EXPECT_NE(paintedBy([&] { putAway(false); }), QRectF());
  }
}
