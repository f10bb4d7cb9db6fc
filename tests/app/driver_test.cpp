// Tests the driver itself, on a screen whose content is known.
#include "driver/Story.h"
#include "ui/alerts/Hints.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/component/ViewNavigator.h"
#include "ui/lists/PullDropList.h"
#include "ui/lists/PullDropListRenderer.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

// Shows a list of sixty flats and checks what the driver reads, scrolls, pulls and taps on it.
// Flats adds the first page itself and a further one with a delay whenever the list asks. FlatRow
// draws a flat with a button that appends its title to `deleted`, so a test can tell which row a
// tap has hit. `titles` holds the titles in list order for comparison.
struct Flat : PullDropListDataItem {
  QString title;
};

class FlatRow : public PullDropListRenderer {
 public:
  explicit FlatRow(QStringList* deleted) : deleted_(deleted) {}

 protected:
  void createChildren() override {
    PullDropListRenderer::createChildren();
    title_ = add<Label>(styles::BlackLabel_34);
    // The button is nearer to the next row's title than to its own row's title. near() must find it by its own row all
    // the same.
    button_ = add<Label>(styles::BlackLabel_34, "删除");
    button_->move(500, 100);
    // Reads the record at the click, so the button reports the flat that its row shows at that
    // time.
    button_->addEventListener(TouchEvent::CLICK, [this](EventObject&) { *deleted_ += record<Flat>().title; });
  }
  void commitProperties() override {
    PullDropListRenderer::commitProperties();
    if (!isPrompt()) title_->setText(record<Flat>().title);
  }
  void measure() override {
    PullDropListRenderer::measure();
    // With a height of 150, the button at 100 is 50 above the next row but 100 below the top of
    // its own. Prompt rows keep their height.
    if (!isPrompt()) setMeasuredSize(measuredWidth(), 150);
  }
  void layoutContents(double width, double height) override {
    PullDropListRenderer::layoutContents(width, height);
    for (const auto& label : {title_, button_}) label->setLayoutSize(NONE, NONE);
  }

 private:
  QStringList* deleted_;
  std::shared_ptr<Label> title_, button_;
};

// A list of three pages with twenty flats each.
class Flats : public Story {
 protected:
  Flats() {
    // Added before the list, which is opaque and fills the view. The text therefore exists but
    // cannot be seen.
    view->add<Label>(styles::BlackLabel_34, "藏在下面");
    list->setPercentWidth(100);
    list->setPercentHeight(100);
    list->setBackgroundColor(0xFFFFFF);
    list->setItemRenderer<FlatRow>(&deleted);
    list->addEventListener(PullDropList::START_LOADING,
                           [this](EventObject&) { callLater(300, view->bound([this] { addPage(); })); });
    list->addEventListener(PullDropList::START_REFRESH, [this](EventObject&) {
      // Each refresh ends with a warning and leaves the flats as they are, so pull() can be
      // checked by the hint alone.
      list->removeRefresh(false);
      showWarning("没有网络");
    });
    view->addElement(list);
    addPage();
    wait(4);
    ViewNavigator::instance().pushView(view);
  }
  void addPage() {
    list->removeLoading();
    std::vector<std::shared_ptr<Flat>> page;
    // The pages hold the flats 1 to 20, 21 to 40 and 41 to 60. A further call adds an empty page.
    while (page.size() < 20 && titles.size() < 60) {
      titles += QString("房源%1").arg(titles.size() + 1);
      page.emplace_back(std::make_shared<Flat>())->title = titles.last();
    }
    list->addNewDataItem(page);
  }
  std::string complaintOf(const std::function<void()>& action) {
    try {
      action();
    } catch (const Stuck& stuck) {
      return stuck.what();
    }
    // Contains none of the expected texts, so an action that unexpectedly succeeds fails its
    // check.
    return "none";
  }

  QStringList titles, deleted;
  const std::shared_ptr<View> view = std::make_shared<View>();
  const std::shared_ptr<PullDropList> list = std::make_shared<PullDropList>();
};

TEST_F(Flats, AListIsReadToItsEndSearchedAndPulled) {
  const QStringList read = scrollToEnd().filter("房源");
  EXPECT_EQ(titles.size(), 60);
  EXPECT_EQ(read, titles);
  // The list now stands at its end, so scrollTo() must also find rows that lie further up.
  EXPECT_FALSE(shows("房源31"));
  scrollTo("房源31");
  scrollTo("房源2");
  pull();
  EXPECT_EQ(hint(), "没有网络");
  EXPECT_EQ(alert(), "");
  tap(Target("删除").near("房源2"));
  tap(Target("删除").nth(3));
  EXPECT_EQ(deleted, QStringList({"房源2", "房源4"}));
}

TEST_F(Flats, ATapWaitsForTheListToStandStill) {
  rest();
  // Sets the list moving by a short stroke. The tap follows at once and must still hit the button
  // of flat 7.
  stroke({300, 900}, {300, 870}, true);
  tap(Target("删除").near("房源7"));
  EXPECT_EQ(deleted, QStringList("房源7"));
}

TEST_F(Flats, WhatAFingerCannotDoIsNotDoneAndTheScreenIsTold) {
  using testing::AllOf, testing::HasSubstr;
  EXPECT_THAT(
      complaintOf([&] { tap("藏在下面"); }),
      AllOf(HasSubstr("driver_test.cpp:"), HasSubstr("is not on the screen"), HasSubstr("房源1 | 删除 | 房源2")));
  EXPECT_THAT(complaintOf([&] { tap("删除"); }), HasSubstr("say near() or nth()"));
  // The titles stop at 60, so the driver must search the whole list before it gives up.
  EXPECT_THAT(complaintOf([&] { scrollTo("房源61"); }), HasSubstr("is not in the list"));
  // Added after the list, the group lies over it. Flat 59 can be seen through it, but the group
  // catches the tap.
  const auto glass = view->add<Group>();
  glass->setPercentWidth(100);
  glass->setPercentHeight(100);
  glass->setBackgroundColor(0);
  glass->setBackgroundAlpha(0.2);
  EXPECT_THAT(complaintOf([&] { tap("房源59"); }), HasSubstr("cannot be reached"));
  EXPECT_THAT(deleted, testing::IsEmpty());
}

}  // namespace
}  // namespace velmora
