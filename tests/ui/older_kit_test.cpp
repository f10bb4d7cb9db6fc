/*
 * Checks the focus and pressed state of a button, and the scroll positions of a form, on a screen
 * of 1080 by 1920 pixels. The fixture sets that screen in its constructor, before a test adds
 * widgets.
 */
#include "UiTest.h"
#include "runtime/Scroller.h"
#include "ui/imcomponents/IMButton.h"
#include "ui/imcomponents/IMGroup.h"
#include "ui/imcomponents/IMTextArea.h"

using namespace velmora;

namespace {

class OlderKit : public UiTest {
 protected:
  OlderKit() { useScreen(480, 1080, 1920); }
};

}  // namespace

TEST_F(OlderKit, AButtonTakesTheFocusAndShowsItsPressedCaption) {
  const auto text = stage->add<IMTextArea>();
  text->im_ScaleHeight(100);
  text->im_ScaleWidth(300);
  const auto button = stage->add<IMButton>("发送");
  button->setY(600);
  frames(2);
  text->setFocus();
  ASSERT_EQ(stage->focus(), text.get());
  const double normal = button->width();
  // A longer caption than the normal one, so the button must grow while it is pressed.
  button->setDownLabel("正在发送给对方");
  stage->touchDown({10, 610});
  EXPECT_EQ(stage->focus(), button.get());
  EXPECT_EQ(button->state(), "BUTTON_STATE_DOWN");
  frames(2);
  EXPECT_GT(button->width(), normal);
  // Leaving the button with the finger still down ends the pressed state.
  stage->touchMove({900, 100});
  EXPECT_EQ(button->state(), "BUTTON_STATE_NORMAL");
  stage->touchUp({900, 100});
}

TEST_F(OlderKit, AScrollerShowsAnyPartOfItsForm) {
  const auto scroller = stage->add<Scroller>();
  scroller->setWidth(400);
  scroller->setHeight(500);
  const auto form = std::make_shared<IMVGroup>();
  form->im_Gap(0);
  for (int i = 0; i < 10; ++i) form->add<IMGroup>()->setHeight(200);
  scroller->setViewport(form);
  frames(2);
  EXPECT_EQ(form->width(), 400);
  // Ten groups of 200 make 2000, less the 500 in view.
  EXPECT_EQ(scroller->maxScrollPosition(), 1500);
  // Child 4 spans 800 to 1000, so its lower edge meets the bottom of the view at 1000 - 500 = 500.
  // Child 1 starts above the view, so its top edge decides: 200.
  scroller->ensureVisible(*form->childAt(4));
  EXPECT_EQ(scroller->verticalScrollPosition(), 500);
  EXPECT_EQ(form->y(), -500);
  scroller->ensureVisible(*form->childAt(1));
  EXPECT_EQ(scroller->verticalScrollPosition(), 200);
  stage->touchDown({200, 400});
  // The first 20 units start the drag without scrolling; the next 100 take the position from 200
  // to 300.
  stage->touchMove({200, 380});
  stage->touchMove({200, 280});
  EXPECT_EQ(scroller->verticalScrollPosition(), 300);
  stage->touchUp({200, 280});
  seconds(2);
  // Two groups remain, 400 high in a view of 500, so the position must fall back to 0.
  for (int i = 0; i < 8; ++i) form->removeElement(form->childAt(0).get());
  frames(2);
  EXPECT_EQ(scroller->verticalScrollPosition(), 0);
}
