/*
 * Lets moving widgets run for a set time and checks where they stand, what they look like and what
 * they report. The tests of the sliding rows share a fixture whose list callbacks write to heard,
 * so one final check covers the whole order of events. Waiting times matter: a check in the middle
 * of a movement needs its exact moment, and a check of an end position has to come after the
 * slide, for which tapRightEnd waits 0.4 seconds.
 */
#include "Touches.h"
#include "UiTest.h"
#include "model/RepliesAndGuides.h"
#include "ui/lists/EditableList.h"
#include "ui/lists/SlidingRow.h"
#include "ui/widgets/EffectGroup.h"
#include "ui/widgets/RollingNumbers.h"
#include "ui/widgets/SlidingSearchBar.h"

using namespace velmora;
using testing::ElementsAre;

namespace {

// The text sits 20 from the left of the content, and the content is what slides. So textLeft gives
// 20 at rest, 70 while editing (shifted by 50) and -40 with the delete button uncovered (shifted
// by -60).
class ReplyRow : public SlidingRow {
 public:
  ReplyRow() : SlidingRow({.height = 100}) { text_->setLeft(20); }
  double textLeft() const { return text_->toStage({}).x(); }

 protected:
  void showRecord() override { text_->setText(record<FastReplyListData>().info); }

 private:
  const std::shared_ptr<Label> text_ = content->add<Label>();
};

class SlidingRows : public UiTest {
 protected:
  SlidingRows() {
    list->setPercentWidth(100);
    list->setHeight(400);
    list->setRenderer<ReplyRow>();
    list->setItems(replies);
    const auto note = [this](const QString& what, const std::shared_ptr<EditableItem>& reply) {
      heard += what + static_cast<FastReplyListData&>(*reply).info;
    };
    list->onOpen = [=](const auto& reply) { note("open ", reply); };
    // The list reports the deletion, and this handler removes the record. Without the removal the
    // row would stay.
    list->onDelete = [=, this](const auto& reply) {
      note("delete ", reply);
      replies->removeAt(replies->indexOf(reply.get()));
    };
    list->onEditing = [this](bool editing) { heard += editing ? "edit" : "done"; };
  }
  // Puts new records in place of the old ones, so state kept in the old records is gone
  // afterwards.
  void fill(int count) {
    std::vector<std::shared_ptr<FastReplyListData>> all;
    for (int i = 0; i < count; ++i) all.emplace_back(std::make_shared<FastReplyListData>())->info = QString::number(i);
    replies->setItems(all);
    frames(2);
  }
  // Taps the right end of a row, where the delete button comes into view.
  void tapRightEnd(int row) {
    stage->tap({680, row * 100 + 50.0});
    seconds(0.4);
  }
  double textLeft(int row) { return static_cast<ReplyRow&>(*list->rowAt(row)).textLeft(); }

  std::shared_ptr<EditableList> list = stage->add<EditableList>();
  std::shared_ptr<ListOf<FastReplyListData>> replies = std::make_shared<ListOf<FastReplyListData>>();
  QStringList heard;
};

TEST_F(SlidingRows, OneAtATimeUncoversItsButtonWhichDeletesAndDoesNotOpen) {
  list->setEditing(true);  // ignored, as there is nothing to edit
  fill(2);
  // Outside of editing, a tap at the same place opens the row.
  tapRightEnd(1);
  list->setEditing(true);
  seconds(0.4);
  EXPECT_EQ(textLeft(0), 70);
  tapRightEnd(0);
  EXPECT_EQ(textLeft(0), -40);
  tapRightEnd(1);
  EXPECT_EQ(textLeft(0), 70);
  EXPECT_EQ(textLeft(1), -40);

  // A second tap on the row hides its delete button again. From that tap on, the button deletes nothing, even while it
  // is still sliding out of view.
  stage->tap({300, 150});
  tapRightEnd(1);
  EXPECT_EQ(textLeft(1), 70);

  // The first two taps uncover and delete record 0. Record 1 then moves up to row 0, and the next
  // two taps do the same to it. With the list empty, editing ends by itself, which gives the
  // "done".
  for (int taps = 0; taps < 4; ++taps) tapRightEnd(0);
  EXPECT_THAT(heard, ElementsAre("open 1", "edit", "delete 0", "delete 1", "done"));
}

TEST_F(SlidingRows, KeepTheirStateInTheRecordsThroughScrollingAndReloading) {
  fill(30);
  list->setEditing(true);
  tapRightEnd(0);
  list->scrollTo(2000);
  frames(2);
  // A height of 400 shows four rows of 100, here 20 to 23. None may look uncovered, as record 0
  // alone is.
  for (int row = 20; row < 24; ++row) EXPECT_EQ(textLeft(row), 70);
  list->scrollTo(0);
  frames(2);
  EXPECT_EQ(textLeft(0), -40);

  fill(3);
  // Editing goes on across the new records, but the uncovered state went with the old record 0.
  EXPECT_EQ(textLeft(0), 70);
  seconds(0.4);  // new rows ignore taps for a moment
  // A record with this flag opens on a tap even during editing.
  replies->at(2)->isAddNew = true;
  tapRightEnd(2);
  tapRightEnd(1);
  list->setEditing(false);
  seconds(0.4);
  EXPECT_EQ(textLeft(1), 20);
  EXPECT_THAT(heard, ElementsAre("edit", "open 2", "done"));
}

using MovingWidgets = UiTest;

TEST_F(MovingWidgets, RowsFlyAlongTheCurveEachToItsOwnEnd) {
  const auto row = stage->add<Group>();
  row->setBackgroundColor(0xFF0000);
  row->setWidth(720);
  row->setHeight(100);
  row->setY(800);
  const auto layer = stage->add<EffectGroup>(1.5);
  QStringList heard;
  for (const char* type : {EffectGroup::EFFECT_BEGIN, EffectGroup::EFFECT_COMPLETE})
    layer->addEventListener(type, Listener([&](EventObject& event) { heard += event.type(); }));
  frames(2);
  EXPECT_FALSE(layer->play({600, 40}));

  layer->setEffectTarget(row);
  // A null target leaves the earlier one in place: the next play still starts.
  layer->setEffectTarget(nullptr);
  EXPECT_TRUE(layer->play({600, 40}, [&] { heard += "first"; }));
  // The effect layer was added above the row, yet touches go through it to the row.
  EXPECT_EQ(stage->hit({50, 850}), row.get());
  // Half of the flight's 1.5 seconds, so the circle is checked midway.
  seconds(0.75);
  const Element& circle = *layer->childAt(0);
  EXPECT_NEAR(circle.toStage({}).x(), 549, 5);
  EXPECT_NEAR(circle.toStage({}).y(), 89, 5);
  EXPECT_NEAR(circle.scale(), 0.36, 0.02);
  const QColor flying = stage->picture().pixelColor(touches::middleOf(circle).toPoint());
  EXPECT_GT(flying.red(), flying.green() + 100);

  layer->play({600, 40}, [&] { heard += "second"; });
  // Flights under way finish without the row, but a new one is refused.
  row->removeFromParent();
  EXPECT_FALSE(layer->play({600, 40}));
  seconds(1);
  // This is 1.75 seconds after the first start and 1 second after the second, so the first circle
  // is gone and the other still flies.
  EXPECT_EQ(layer->numChildren(), 1);
  seconds(1);
  EXPECT_EQ(layer->numChildren(), 0);
  // Each flight sends its completion event before it runs its callback, and the refused plays
  // leave no trace.
  EXPECT_THAT(heard, ElementsAre("effectBegin", "effectBegin", "effectComplete", "first", "effectComplete", "second"));
}

TEST_F(MovingWidgets, NumbersRollOncePerPull) {
  const auto scroller = stage->add<Scroller>();
  const auto page = std::make_shared<Group>();
  page->setHeight(2000);
  scroller->setViewport(page);
  scroller->setPercentWidth(100);
  scroller->setPercentHeight(100);
  RollingNumbers numbers(*scroller);
  int pulls = 0;
  numbers.onPull = [&] { ++pulls; };
  const struct {
    RollingNumber::Kind kind;
    // firstFrom and laterFrom are the steps that a roll begins with on the first pull and on the
    // next, and lastStep is the one shown before the final value. The counter of 150, for example,
    // starts at 94, reaches 99 and then jumps to 150.
    int value, firstFrom, laterFrom, lastStep;
  } cases[] = {{RollingNumber::FIGURE, 1280, 0, 1275, 1280},
               {RollingNumber::COUNTER, 150, 94, 94, 99},
               {RollingNumber::COUNTER, 3, 0, 0, 3}};
  QList<int> shown[std::size(cases)];
  for (size_t i = 0; i < std::size(cases); ++i) {
    RollingNumber& number = numbers.add(cases[i].kind);
    number.reset(cases[i].value);
    number.showIn([&steps = shown[i]](int step) { steps += step; });
  }
  frames(2);

  for (const int pull : {1, 2}) {
    for (auto& steps : shown) steps.clear();
    stage->touchDown({300, 200});
    // The finger goes down, up and down again within one touch, which still counts as one pull.
    for (const double y : {220, 300, 400, 230, 500}) stage->touchMove({300, y}), seconds(0.2);
    stage->touchUp({300, 500});
    seconds(2);
    EXPECT_EQ(pulls, pull);
    for (size_t i = 0; i < std::size(cases); ++i) {
      ASSERT_GT(shown[i].size(), 2);
      EXPECT_EQ(shown[i].first(), pull == 1 ? cases[i].firstFrom : cases[i].laterFrom);
      // Takes the final value off, so that last() below gives the step before it. The size check
      // above keeps both from reading an empty list.
      EXPECT_EQ(shown[i].takeLast(), cases[i].value);
      EXPECT_EQ(shown[i].last(), cases[i].lastStep);
    }
  }
}

TEST_F(MovingWidgets, TheSearchSlidesInAndLeavesNothingBehind) {
  const auto bar = stage->add<SlidingSearchBar>();
  bool hasRows = false;
  QStringList searched;
  bar->canSearch = [&] { return hasRows; };
  bar->onSearch = [&](const QString& text) { searched += text; };
  frames(2);
  TextField& field = *bar->searchInput->textInput->textField;
  const auto tapAndWait = [](const Element& button) {
    touches::tap(button);
    seconds(0.6);
  };
  tapAndWait(*bar->showSearchBtn);
  EXPECT_FALSE(bar->isOpen());

  hasRows = true;
  tapAndWait(*bar->showSearchBtn);
  EXPECT_EQ(stage->hit(touches::middleOf(field)), &field);
  EXPECT_TRUE(field.focused() && bar->searchMengCeng->visible());
  field.insertText("望京");

  // The button "取消" (cancel) closes the search as soon as the finger touches it, even if no row is left to search.
  // The search button then slides in below the finger. Lifting the finger must not press it.
  hasRows = false;
  const QPointF cancel = touches::middleOf(*bar->cancelSearchBtn);
  stage->touchDown(cancel);
  seconds(0.6);
  // With rows to search again, a press of the search button would open the search, and the checks
  // below would notice.
  hasRows = true;
  stage->touchUp(cancel);
  seconds(0.6);
  EXPECT_TRUE(bar->showSearchBtn->contains(stage->hit(cancel)));
  EXPECT_FALSE(field.focused() || bar->searchMengCeng->visible());
  // Cancelling reports an empty text, which ends the search for 望京.
  EXPECT_THAT(searched, ElementsAre("望京", ""));

  bar->setSearchOnly(true);
  frames(2);
  // The field now reaches over the place where the cancel button was.
  EXPECT_EQ(stage->hit(cancel), &field);
}

TEST_F(MovingWidgets, OnlyThePlainSkinKeepsTheFocusWhenTheKeyboardGoes) {
  for (const auto skin : {TextInput::IMScrollingStageTextInputSkin, TextInput::TextInputSkin}) {
    const auto input = stage->add<TextInput>();
    input->setEditSkin(skin);
    seconds(0.5);
    touches::tap(*input);
    stage->setSoftKeyboardRect({0, 800, 720, 480});
    stage->setSoftKeyboardRect({});
    EXPECT_EQ(input->textField->focused(), skin == TextInput::TextInputSkin);
  }
}

}  // namespace
