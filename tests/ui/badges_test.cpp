/*
 * Tests small widgets that show a state: counts, online icons, a first-use mark and a row
 * container. Most are put on the stage and given two frames, then checked by their properties,
 * their children or the colour of a pixel in the rendered stage.
 */
#include "UiTest.h"
#include "ui/badges/DynamicMessageIcon.h"
#include "ui/badges/MessageDigital.h"
#include "ui/badges/RecentListIconCom.h"
#include "ui/badges/RowIcons.h"
#include "ui/imcomponents/IMHGroup.h"
#include "ui/imcomponents/IMImage.h"
#include "ui/widgets/ListButtons.h"

using namespace velmora;

namespace {

class BadgesTest : public UiTest {
 protected:
  template <class Widget, class... Args>
  std::shared_ptr<Widget> show(Args&&... args) {
    const auto widget = stage->add<Widget>(std::forward<Args>(args)...);
    frames(2);
    return widget;
  }
  QColor colorAt(double x, double y) { return stage->picture().pixelColor(int(x), int(y)); }
};

}  // namespace

TEST_F(BadgesTest, ACountHidesAtNone) {
  const auto badge = show<MessageDigital>();
  const auto label = std::static_pointer_cast<Label>(badge->childAt(0));
  struct Case {
    int count;
    const char* text;
    bool visible;
  };
  // The order matters, since a count of zero or less hides the badge but leaves the former text: 0
  // comes after 100 and still reads "99+".
  for (const Case& one : {Case{1, "1", true}, Case{99, "99", true}, Case{100, "99+", true}, Case{0, "99+", false},
                          Case{5000, "99+", true}, Case{-2, "99+", false}}) {
    badge->setMsgNum(one.count);
    EXPECT_EQ(label->text(), one.text) << one.count;
    EXPECT_EQ(badge->visible(), one.visible) << one.count;
  }
  // This flag outweighs the count, so even 3 does not bring the badge back.
  badge->hidden = true;
  badge->setMsgNum(3);
  EXPECT_FALSE(badge->visible());
}

TEST_F(BadgesTest, TheMessageIconFillsInASecondAndEmptiesAtOnce) {
  const auto icon = std::make_shared<DynamicMessageIcon>();
  // Set before the icon is on the stage, the state shows in full at once; on the stage, filling
  // takes about a second.
  icon->setHasNewMessage(true);
  stage->addElement(icon);
  frames(2);
  EXPECT_EQ(icon->angle(), 360);
  EXPECT_EQ(colorAt(15, 15), QColor(0xFDDA99));
  icon->setHasNewMessage(false);
  EXPECT_EQ(icon->angle(), 0);
  EXPECT_EQ(colorAt(15, 15), QColor(0xF5F3F0));
  EXPECT_EQ(colorAt(15, 2), QColor(0xC2BCB2));
  icon->setHasNewMessage(true);
  seconds(0.3);
  EXPECT_GT(icon->angle(), 0);
  EXPECT_LT(icon->angle(), 360);
  EXPECT_EQ(colorAt(15, 15), QColor(0xF5F3F0));
  // Emptying in the middle of the filling must also stop it, so the icon is still empty two
  // seconds later.
  icon->setHasNewMessage(false);
  seconds(2);
  EXPECT_EQ(colorAt(15, 15), QColor(0xF5F3F0));
  icon->setHasNewMessage(true);
  seconds(1.1);
  EXPECT_EQ(colorAt(15, 15), QColor(0xFDDA99));
  EXPECT_EQ(colorAt(15, 2), QColor(0xFCAF25));
}

TEST_F(BadgesTest, AFriendsIconPrefersTheComputer) {
  const auto icon = show<IMFriendStateIcon>();
  const auto& picture = static_cast<RichBitmapImage&>(*icon->childAt(0));
  struct Case {
    int state, mobile;
    const char* picture;
  };
  // One icon goes through all cases, so no state may linger. With both values set, 2 and 2 give
  // the computer, while 4 and 1 give the phone.
  for (const Case& one : {Case{2, 2, "pc"}, Case{4, 1, "phone"}, Case{6, 0, "pc"}, Case{9, 0, "pc"},
                          Case{5, 3, "phone"}, Case{0, 4, "phone"}}) {
    icon->setState(one.state);
    icon->setMobileState(one.mobile);
    frames(2);
    EXPECT_EQ(picture.source(), QString("resource3_0/friendList/%1Online.png").arg(one.picture)) << one.state;
  }
}

TEST_F(BadgesTest, TheFirstUseMarkFollowsTheStore) {
  QString stored;
  // The lookup is shared by all buttons and the replacement refers to a local variable, so the
  // former one has to be restored before the test ends.
  const auto former = std::exchange(ListItemButton::storedValue, [&](const QString&) { return stored; });
  const auto button = show<ListItemButton>();
  button->checkValue("key");
  EXPECT_TRUE(button->childAt(1)->visible());
  stored = "userOperate";
  button->checkValue("key");
  EXPECT_FALSE(button->childAt(1)->visible());
  ListItemButton::storedValue = former;
}

TEST_F(BadgesTest, ARowOfTheOlderKitKeepsItsRoomAndFillsItsGround) {
  useScreen(480, 1080, 1920);
  IMHGroup row;
  row.im_Gap(5);
  row.im_scalePaddingLeft(5);
  const auto first = row.add<Element>(), second = row.add<Element>();
  first->setWidth(10);
  row.setWidth(100);
  // The row is on no stage, so the test asks for the layout itself.
  row.validateNow();
  EXPECT_EQ(first->x(), 5);
  // The second element starts at 5 + 10 + 5 = 20: padding, first width, gap. The 480 DPI screen
  // does not scale these values.
  EXPECT_EQ(second->x(), 5 + 10 + 5);
  row.setBackgroundColor(0x123456);
  EXPECT_TRUE(row.graphics().empty());
  row.setHeight(10);
  row.validateNow();
  EXPECT_FALSE(row.graphics().empty());
}
