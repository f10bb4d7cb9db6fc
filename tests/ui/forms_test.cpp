/*
 * Puts form widgets on the stage that UiTest provides, drives them by taps, inserted text and key
 * presses, and checks both their state and the events they send. Events are watched through count,
 * which appends the type of each one to a single shared list, so their order can be checked too.
 * show does this for changes on its own, while a test that adds a widget directly must call count
 * before the action it wants to observe. Layout and animation need time, which frames and seconds
 * let pass before a check.
 */
#include "UiTest.h"
#include "ui/component/CheckBox.h"
#include "ui/component/RadioButtonGroup.h"
#include "ui/component/TextInput.h"
#include "ui/component/ToggleSwitch.h"
#include "ui/component/Tree.h"
#include "ui/imcomponents/IMCheckBox.h"
#include "ui/imcomponents/IMIconButton.h"
#include "ui/styles/ButtonStyles.h"
#include "ui/styles/views/CheckBoxStyles.h"
#include "ui/styles/views/InputStyles.h"
#include "ui/widgets/NewSearchTextInput.h"

namespace velmora {
namespace {

class FormsTest : public UiTest {
 protected:
  // Adds a widget with this width and height in the upper left corner.
  template <class Widget, class... Args>
  std::shared_ptr<Widget> show(double width, double height, Args&&... args) {
    const auto widget = stage->add<Widget>(std::forward<Args>(args)...);
    widget->setWidth(width);
    widget->setHeight(height);
    // Listening starts after construction and sizing, so a change sent by those is not recorded.
    count(widget, EventObject::CHANGE);
    frames(2);
    return widget;
  }
  void count(const std::shared_ptr<Element>& widget, const QString& type) {
    widget->addEventListener(type, Listener([this](EventObject& event) { heard.append(event.type()); }));
  }
  // Takes the list and leaves it empty, so each call counts what came since the last one. Events
  // of other types are dropped with it.
  int changes() { return int(std::exchange(heard, {}).count(EventObject::CHANGE)); }

  QStringList heard;
};

TEST_F(FormsTest, a_text_input_tells_what_its_field_tells_and_wears_its_style) {
  const auto input = show<TextInput>(300, 60, views::CustomerDoneTextInputStyle, "姓名");
  // CHANGE is left out because show has already subscribed to it; a second listener would record
  // each edit twice.
  for (const char* type : {TextField::ENTER, Stage::FOCUS_IN, Stage::FOCUS_OUT}) count(input, type);
  input->setText("张");
  EXPECT_TRUE(heard.empty()) << "code is no edit";
  // The tap near the right end puts the caret behind 张, so the text inserted next gives 张先生.
  stage->tap({280, 30});
  input->textField->insertText("先生");
  input->textField->pressKey(Qt::Key_Return);
  stage->setFocus(nullptr);
  EXPECT_EQ(heard, QStringList({Stage::FOCUS_IN, EventObject::CHANGE, TextField::ENTER, Stage::FOCUS_OUT}));
  EXPECT_EQ(input->text(), "张先生");
  EXPECT_EQ(input->textField->style().color, 0xff40352d);

  // The new label takes effect with the next frame; until then the getter still gives the old one.
  input->setReturnKeyLabel("done");
  EXPECT_EQ(input->returnKeyLabel(), "default");
  frames();
  EXPECT_EQ(input->returnKeyLabel(), "done");
}

TEST_F(FormsTest, a_number_takes_the_unit_that_stands_behind_its_field) {
  // The same text, 100万元, ends differently by unit: 万元 leaves 100, while 元 leaves 100万, although
  // the restriction names just digits and the point.
  for (const auto& [unit, left] : {std::pair{"万元", "100"}, {"元", "100万"}}) {
    const auto row = stage->add<Group>();
    const auto input = row->add<TextInput>();
    input->setRestrict("0-9.");
    row->add<Label>()->setText(unit);
    frames();
    input->setFocus();
    input->textField->insertText("100万元");
    stage->setFocus(nullptr);
    EXPECT_EQ(input->text(), left) << unit;
  }
}

TEST_F(FormsTest, putting_the_keyboard_away_ends_the_editing_and_screens_hear_of_it) {
  const auto screen = stage->add<Group>();
  // The listener sits on the group around the input, so this also shows that the event reaches the
  // parent.
  count(screen, Stage::SOFT_KEYBOARD_ACTIVATE);
  const auto input = screen->add<TextInput>();
  frames();
  input->setFocus();
  stage->setSoftKeyboardRect({0, 800, 720, 480});
  EXPECT_EQ(heard, QStringList(Stage::SOFT_KEYBOARD_ACTIVATE));
  EXPECT_TRUE(input->textField->focused());
  stage->setSoftKeyboardRect({});
  EXPECT_FALSE(input->textField->focused());
}

TEST_F(FormsTest, a_toggle_switch_ends_on_the_side_of_its_state) {
  const auto toggle = stage->add<ToggleSwitch>();
  count(toggle, EventObject::CHANGE);
  seconds(0.5);
  EXPECT_EQ(QSizeF(toggle->width(), toggle->height()), QSizeF(100, 60));
  // The thumb rests at 31 when off and at 69 when on, mirrored about the middle of the 100 wide
  // switch: 100 - 31 = 69.
  EXPECT_EQ(toggle->thumb->x(), 31);
  stage->tap({50, 30});
  frames(3);
  // This tap comes three frames after the first, without the half second that the thumb gets
  // elsewhere to settle. Both taps must count, and the thumb must still end where it began.
  stage->tap({50, 30});
  seconds(0.5);
  EXPECT_EQ(changes(), 2);
  EXPECT_EQ(toggle->thumb->x(), 31);
  toggle->setSelected(true);
  // Repeating the present state sends nothing, so the two calls give one change. Unlike with
  // ToggleButton, a call from code does send it here.
  toggle->setSelected(true);
  seconds(0.5);
  EXPECT_EQ(changes(), 1);
  EXPECT_EQ(toggle->thumb->x(), 69);
}

TEST_F(FormsTest, toggle_buttons_turn_over_by_taps_and_only_those_send_a_change) {
  static constexpr Style look{.normalBackgroundColor = 0xFFFFFF, .downBackgroundColor = 0x66452E};
  const auto button = show<ToggleButton>(200, 60, look, "推广中");
  stage->touchDown({50, 30});
  EXPECT_FALSE(button->selected());
  stage->touchUp({50, 30});
  EXPECT_TRUE(button->selected());
  EXPECT_EQ(changes(), 1);
  // Gives the face time to reach the pressed colour, which a selected button keeps.
  seconds(1);
  EXPECT_EQ(button->_backgroundColor, 0x66452E);
  button->setText("已推广");
  frames();
  EXPECT_EQ(button->_backgroundColor, 0x66452E) << "a new caption does not touch the face";
  button->setSelected(false);
  EXPECT_EQ(changes(), 0);
  button->setDisable(true);
  frames();
  EXPECT_EQ(button->_backgroundColor, 0xC7BFB3) << "grey, though its style names no such face";
  stage->tap({50, 30});
  EXPECT_FALSE(button->selected());
  EXPECT_EQ(changes(), 0);
}

TEST_F(FormsTest, a_check_box_shows_its_tick_while_selected) {
  const auto box = stage->add<CheckBox>(views::CheckBoxStyle, "记住密码");
  QImage picture(44, 44, QImage::Format_ARGB32_Premultiplied);
  frames();
  box->backgroundImage->bitmapImage->setImage(picture);
  box->frontImage->bitmapImage->setImage(picture);
  seconds(1);
  EXPECT_GT(box->width(), 44 + 100);
  EXPECT_EQ(box->height(), 44);
  EXPECT_EQ(box->frontImage->alpha(), 0);
  // x = 100 lies on the caption, right of the 44 wide picture, and x = 10 on the picture itself.
  // Either place turns the state over.
  stage->tap({100, 20});
  seconds(1);
  EXPECT_TRUE(box->selected());
  EXPECT_EQ(box->frontImage->alpha(), 1);
  stage->tap({10, 20});
  seconds(1);
  EXPECT_EQ(box->frontImage->alpha(), 0);
  box->setText({});
  frames();
  EXPECT_EQ(box->width(), 44);
}

TEST_F(FormsTest, a_radio_group_keeps_one_toggle_selected) {
  const auto group = show<RadioButtonGroup>(600, 100);
  std::vector<std::shared_ptr<ToggleButton>> toggles;
  for (int i = 0; i < 3; ++i) {
    // The label takes child index 1, so the three toggles have the indices 0, 2 and 3.
    if (i == 1) group->add<Label>();
    toggles.push_back(group->add<ToggleButton>());
    toggles.back()->setX(i * 200);
    toggles.back()->setWidth(200);
    toggles.back()->setHeight(100);
  }
  frames();
  EXPECT_EQ(group->selectedIndex(), -1);
  // x = 250 lies in toggles[1], which spans 200 to 400. The second tap finds it selected already,
  // so it neither clears it nor sends a change.
  stage->tap({250, 50});
  stage->tap({250, 50});
  EXPECT_EQ(changes(), 1);
  EXPECT_EQ(group->selectedIndex(), 2) << "the label counts";
  // None of these is a new choice: -1 is no child, 1 is the label, 2 is selected already and 4 is
  // past the last child, 3.
  for (const int nothing : {-1, 1, 2, 4}) group->setSelectedIndex(nothing);
  EXPECT_EQ(changes(), 0);
  EXPECT_TRUE(toggles[1]->selected());
  group->setSelectedIndex(3);
  EXPECT_EQ(changes(), 1);
  EXPECT_FALSE(toggles[1]->selected());
  EXPECT_TRUE(toggles[2]->selected());
  // Selecting a toggle directly does not move the group's index, which follows taps and
  // setSelectedIndex.
  toggles[0]->setSelected(true);
  EXPECT_EQ(group->selectedIndex(), 3);
  toggles[1]->setDisable(true);
  stage->tap({250, 50});
  EXPECT_EQ(group->selectedIndex(), 3);
}

struct Contact : Item {
  explicit Contact(const QString& name, const std::vector<std::shared_ptr<Contact>>& members = {}) : name(name) {
    children.setItems(members);
  }
  QString name;
  // Being a group does not depend on having members, so an empty group can still be opened.
  bool isGroup = false;
  ListOf<Contact> children;
  QProperty<bool> isOpen;
};

// Every row is 50 high, which lets the test work out where to tap. The row shows no data, since
// the checks read the list instead.
struct ContactRow : Component, ItemRenderer {
  void setData(const std::shared_ptr<Item>&) override {}
  void measure() override { setMeasuredSize(100, 50); }
  void drawBackground(double width, double height) override {
    graphics().beginFill(0xFFFFFF);
    graphics().drawRect(0, 0, width, height);
  }
};

TEST_F(FormsTest, a_tree_opens_and_closes_its_groups_in_place) {
  const auto rows = std::make_shared<ListOf<Contact>>();
  const auto wang = std::make_shared<Contact>("王");
  rows->setItems({std::make_shared<Contact>("客户", std::vector{wang, std::make_shared<Contact>("李")}),
                  std::make_shared<Contact>("空组"), std::make_shared<Contact>("同事")});
  for (int i = 0; i < 3; ++i) rows->at(i)->isGroup = true;
  const auto tree = show<Tree<Contact>>(300, 600);
  tree->setRenderer<ContactRow>();
  tree->setItems(rows);
  count(tree, Tree<Contact>::TREE_CLICK_ITEM);
  frames(2);
  // Reads the list that was handed to the tree: opening a group inserts its members into that very
  // list, and closing takes them out.
  const auto names = [&] {
    QStringList all;
    for (int i = 0; i < rows->count(); ++i) all.append(rows->at(i)->name);
    return all.join(' ');
  };
  const auto tap = [&](int row) {
    stage->tap({50, row * 50 + 25.0});
    frames(2);
  };
  // Without itemArray and switchFlag the tap changes no row and leaves a message in the log.
  tap(0);
  EXPECT_EQ(names(), "客户 空组 同事");
  EXPECT_TRUE(log.lines.join('\n').contains("由于参数不全，Tree不能识别分组和条目！"));

  // A null result marks an entry; a group gives its list, even an empty one.
  tree->itemArray = [](const Contact& row) { return row.isGroup ? &row.children : nullptr; };
  tree->switchFlag = &Contact::isOpen;
  tap(0);
  EXPECT_EQ(names(), "客户 王 李 空组 同事");
  heard.clear();
  tap(1);
  EXPECT_EQ(heard.count(Tree<Contact>::TREE_CLICK_ITEM), 1);
  EXPECT_EQ(tree->selectedItem(), wang);
  // Row 3 is 空组 now, since 王 and 李 stand in rows 1 and 2.
  tap(3);
  EXPECT_TRUE(rows->at(3)->isOpen);

  // A contact that was added while the group was open has no row yet. So closing the group must not remove a
  // neighbour's row in its place.
  rows->at(0)->children.append(std::make_shared<Contact>("新"));
  tap(0);
  EXPECT_EQ(names(), "客户 空组 同事");
  EXPECT_FALSE(rows->at(0)->isOpen);
}

TEST_F(FormsTest, the_drawn_check_box_turns_over_before_its_listeners_hear_the_click) {
  const auto box = show<IMCheckBox>(35, 35);
  bool seen = false;
  box->addEventListener(TouchEvent::CLICK, Listener([&](EventObject&) { seen = box->selected(); }));
  stage->tap({10, 10});
  EXPECT_TRUE(seen);
  EXPECT_EQ(changes(), 1);
  // The tap left the box selected, so both calls ask for what is there already and send nothing.
  box->setState(IMCheckBox::CHECK_BOX_SELECTED);
  box->setSelected(true);
  EXPECT_EQ(changes(), 0);
}

TEST_F(FormsTest, an_icon_button_dims_while_pressed_and_can_be_a_switch) {
  const auto button = show<IMIconButton>(80, 80);
  const auto icon = button->childAt(0);
  stage->touchDown({5, 5});
  frames();
  EXPECT_EQ(icon->alpha(), 0.6);
  stage->touchUp({5, 5});
  frames();
  EXPECT_EQ(icon->alpha(), 1);
  // In switch mode the state outlasts the touch: one tap leaves it down, the next brings it back
  // to normal.
  button->setSwitchMode(true);
  stage->tap({5, 5});
  EXPECT_EQ(button->state(), IMButtonBase::BUTTON_STATE_DOWN);
  // Even after this call the two colours are the same; a press shows in the icon's alpha instead.
  button->setDownBackgroundColor(0x123456);
  EXPECT_EQ(button->downBackgroundColor(), button->normalBackgroundColor());
  stage->tap({5, 5});
  EXPECT_EQ(button->state(), IMButtonBase::BUTTON_STATE_NORMAL);
}

TEST_F(FormsTest, a_search_field_announces_edits_to_the_screen_around_it) {
  const auto screen = stage->add<Group>();
  count(screen, SearchInputEvent::CHANGE);
  const auto search = std::make_shared<NewSearchTextInput>();
  EXPECT_EQ(search->text(), "");
  // Set before the search is on the stage, so the limit has to last until text is inserted. It
  // then cuts the six characters to 望京西园.
  search->maxChars = 4;
  search->setWidth(400);
  search->setHeight(72);
  screen->addElement(search);
  frames();
  EXPECT_EQ(search->textInput->prompt(), "搜索");
  search->textInput->textField->insertText("望京西园三区");
  EXPECT_EQ(search->text(), "望京西园");
  EXPECT_EQ(heard.size(), 1);
  search->setPrompt("小区名");
  frames();
  EXPECT_EQ(search->text(), "望京西园");
  // The second round sets the same text again after 东 was typed behind it. A setter that compared
  // with the last value set, rather than with the field, would skip it and leave 回龙观东.
  for (int i = 0; i < 2; ++i) {
    search->setText("回龙观");
    frames();
    EXPECT_EQ(search->text(), "回龙观");
    search->textInput->textField->insertText("东");
  }
}

TEST_F(FormsTest, styles_make_the_looks_that_they_describe) {
  // Drops the alpha byte so that the pixel compares with a plain RGB colour; transparency is
  // checked by qAlpha.
  const auto pixel = [&](Element& element, int x, int y) { return element.snapshot().pixel(x, y) & 0xffffff; };
  const auto hidden = show<Button>(200, 60, styles::YellowButton_34_hiddenBg);
  EXPECT_EQ(qAlpha(hidden->snapshot().pixel(100, 30)), 0);
  const auto yellow = show<Button>(200, 60, styles::YellowButton_34);
  EXPECT_EQ(pixel(*yellow, 100, 30), 0xFFAF24u);
  EXPECT_EQ(qAlpha(yellow->snapshot().pixel(0, 0)), 0) << "round corners";
  const auto square = show<Button>(200, 60, styles::WhiteButtonClickStyle, "x");
  EXPECT_EQ(pixel(*square, 0, 0), 0xFFFFFFu);
  EXPECT_EQ(styles::WhiteButtonClickStyle.textStyle->color, 0xFFAF24u);
}

}  // namespace
}  // namespace velmora
