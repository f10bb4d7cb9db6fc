/*
 * Tests a tab bar that makes its views from XML, the store that keeps such navigators by name, and
 * a manager that shows one container at a time. The XML names a class for each tab, which
 * ViewClass must know before the tab is shown. The view is made when its tab is first chosen and
 * is kept until new XML comes or the navigator is destroyed. The fixture registers the names and
 * checks at each index change that the view exists already.
 */
#include "UiTest.h"
#include "ui/tabs/IMTabItem.h"
#include "ui/tabs/IMTabNavigatorManager.h"
#include "ui/tabs/TarvikTabNavigator.h"

using namespace velmora;

namespace {

struct Messages : Group {
  Messages() { ++made; }
  // Tells a view that was kept from one made anew. The fixture sets it back to 0, as the tests
  // share it.
  static inline int made = 0;
};
struct Clients : Group {};

constexpr Style CAPTION{.color = 0xEFD8CF, .size = 22};
constexpr Style ITEM{.normalTextStyle = &CAPTION, .selectedTextStyle = &CAPTION};
constexpr Style BAR{.tabStyle = &ITEM, .tabBackgroundColor = 0x40352D, .tabBorderColor = 0x1A1614};
// The XML comment makes no tab, so `client` has index 1. The class of `broken` is not registered,
// so this tab can be listed but not shown.
constexpr char TABS[] = R"(<?xml version="1.0"?><tabs>
  <view name="message" clazz="views.Messages" tabText="消息"/>
  <!-- later -->
  <view name="client" clazz="views.Clients" tabText="客户"/>
  <view name="broken" clazz="views.Nothing" tabText="无"/>
</tabs>)";

class TabNavigatorTest : public UiTest {
 protected:
  TabNavigatorTest() {
    ViewClass::registerName("views.Messages", ViewClass::of<Messages>());
    ViewClass::registerName("views.Clients", ViewClass::of<Clients>());
    Messages::made = 0;
    tabs->setPercentWidth(100);
    tabs->setPercentHeight(100);
    tabs->addEventListener(TarvikTabNavigator::TAB_INDEX_CHANGE, Listener([this](EventObject&) {
                             ++changes;
                             EXPECT_TRUE(tabs->getViewWithIndex(tabs->index()));
                           }));
    stage->addElement(tabs);
  }
  std::shared_ptr<TarvikTabNavigator> tabs = std::make_shared<TarvikTabNavigator>();
  int changes = 0;
};

}  // namespace

TEST_F(TabNavigatorTest, APressShowsTheTabWhoseViewIsMadeOnce) {
  tabs->setStyle(BAR);
  tabs->setViewXML(TABS);
  frames(2);
  EXPECT_EQ(tabs->index(), -1);
  tabs->setTabWithName("");
  frames(2);
  const auto messages = tabs->getViewWithName("message");
  ASSERT_TRUE(messages);
  EXPECT_EQ(messages->height(), 1280 - 98);
  EXPECT_FALSE(tabs->getViewWithName("client"));
  // Three tabs share 720 units, so 360 lies in the second. The tab changes on the press, before
  // the finger lifts.
  stage->touchDown({360, 1250});
  EXPECT_EQ(tabs->index(), 1);
  stage->touchUp({360, 1250});
  EXPECT_FALSE(messages->visible());
  stage->tap({360, 1250});
  stage->tap({100, 1250});
  EXPECT_EQ(tabs->getViewWithIndex(0), messages);
  EXPECT_TRUE(messages->visible());
  EXPECT_FALSE(tabs->getViewWithName("client")->visible());
  // The first choice, the press on the second tab and the return to the first. The tap on the tab
  // already shown does not count.
  EXPECT_EQ(changes, 3);
  EXPECT_EQ(Messages::made, 1);
  // Unknown names are ignored, while an unusable index or missing XML throws. Neither disturbs the
  // view that is shown.
  tabs->setTabWithName("nobody");
  tabs->changeTabFlag("nobody", true);
  EXPECT_EQ(tabs->index(), 0);
  EXPECT_THROW(tabs->setIndex(2), Error);
  EXPECT_THROW(tabs->setIndex(3), Error);
  EXPECT_THROW(tabs->setViewXML({}), Error);
  EXPECT_EQ(tabs->getViewWithIndex(0), messages);

  // New XML destroys the old views and goes back to index -1 without an event.
  tabs->setViewXML(TABS);
  EXPECT_TRUE(static_cast<Messages&>(*messages).destroyed());
  EXPECT_EQ(tabs->index(), -1);
  EXPECT_EQ(changes, 3);
  tabs->setIndex(0);
  EXPECT_NE(tabs->getViewWithIndex(0), messages);
}

TEST_F(TabNavigatorTest, ANewNavigatorTakesTheNameAndDestroysTheFormer) {
  tabs->setViewXML(TABS);
  tabs->setIndex(0);
  const auto view = std::static_pointer_cast<Messages>(tabs->getViewWithIndex(0));
  TarvikTabNavigatorInstance::saveInstance("mainInterface", tabs);
  // Saving the same navigator again must not destroy it as its own predecessor.
  TarvikTabNavigatorInstance::saveInstance("mainInterface", tabs);
  EXPECT_FALSE(tabs->destroyed());
  TarvikTabNavigatorInstance::saveInstance("mainInterface", std::make_shared<TarvikTabNavigator>());
  EXPECT_TRUE(tabs->destroyed() && view->destroyed());
  EXPECT_FALSE(tabs->parent());
  TarvikTabNavigatorInstance::deleteInstance("mainInterface");
  TarvikTabNavigatorInstance::deleteInstance("mainInterface");
  EXPECT_FALSE(TarvikTabNavigatorInstance::getInstance("mainInterface"));
}

TEST_F(TabNavigatorTest, TheManagerShowsOneContainerAtATime) {
  IMTabNavigatorManager manager;
  const auto left = stage->add<Group>(), right = stage->add<Group>();
  manager.showView<Messages>(left);
  manager.showView<Clients>(right);
  EXPECT_FALSE(left->visible());
  const auto messages = manager.getView<Messages>();
  // Without a container, the manager goes back to the one in which it showed this type before.
  manager.showView<Messages>();
  EXPECT_TRUE(left->visible() && !right->visible());
  // No container was given for this type, so the others are just hidden.
  manager.showView<IMTabItem>();
  EXPECT_FALSE(left->visible() || right->visible());
  manager.removeAllTab();
  EXPECT_FALSE(manager.getView<Messages>());
  // The manager forgets its views but leaves them in their containers.
  EXPECT_EQ(messages->parent(), left.get());
}
