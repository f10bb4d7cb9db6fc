/*
 * Tests a list that sorts records into sections by the first letter of their Chinese reading, and
 * the column of letters that scrolls it. setItems() puts heading records into the caller's own
 * list, so the tests read both order and headings from there. The scrolling tests touch a letter,
 * wait for the layout and look at which row is on top.
 */
#include "UiTest.h"
#include "ui/lists/ClassifyList.h"

using namespace velmora;
using testing::ElementsAre;

namespace {

struct City : ClassifyListDataItem {
  explicit City(const QString& name = {}) { text = name; }
};

std::shared_ptr<ListOf<City>> cities(const QStringList& names) {
  auto all = std::make_shared<ListOf<City>>();
  for (const QString& name : names) all->append(std::make_shared<City>(name));
  return all;
}

// Marks headings with "*", so one comparison covers both order and sections.
std::vector<std::string> texts(const ListOf<City>& all) {
  std::vector<std::string> shown;
  for (const auto& city : all.toVector()) shown.push_back((city->classifyFlag ? "*" : "") + city->text.toStdString());
  return shown;
}

class ClassifyListTest : public UiTest {
 protected:
  // Shows a list with this many cities in each section. Their names begin with the section's key.
  void show(const std::map<QString, int>& sections) {
    for (const auto& [name, count] : sections)
      for (int i = 0; i < count; ++i) all->append(std::make_shared<City>(name + QString::number(i)));
    both->setPercentWidth(100);
    both->setPercentHeight(100);
    both->list->setItems(all);
    stage->addElement(both);
    frames(2);
  }
  QPointF at(char letter) const {
    // The children follow the character codes from 'A' on. '[' comes right after 'Z' and so stands
    // for the sign behind it, at index 26.
    const Element& label = *both->childAt(1)->childAt(letter - 'A');
    return label.toStage({label.width() / 2, label.height() / 2});
  }

  const std::shared_ptr<ListOf<City>> all = std::make_shared<ListOf<City>>();
  const std::shared_ptr<ClassifyIndexList> both = std::make_shared<ClassifyIndexList>();
};

}  // namespace

// Latin letters, digits, emoji, an empty text and less common characters all fall under "#".
TEST_F(ClassifyListTest, KnowsTheFirstLetterOfCommonCharactersOnly) {
  const std::pair<const char*, const char*> cases[] = {{"啊", "A"},   {"所", "S"}, {"他", "T"},   {"迅", "X"},
                                                       {"压", "Y"},   {"座", "Z"}, {"亳州", "#"}, {"BMW", "#"},
                                                       {"１号", "#"}, {"", "#"},   {"😀", "#"},    {"镕", "#"}};
  for (const auto& [text, letter] : cases) EXPECT_EQ(ChineseSort::getWordFirstLetter(text), letter) << text;
}

TEST_F(ClassifyListTest, PutsTheRecordsInSectionsOnce) {
  ClassifyList list;
  auto all = cities({"上海", "北京", "BMW", "安庆", "亳州", "保定"});
  list.setItems(all);
  const auto sectioned = ElementsAre("*A", "安庆", "*B", "保定", "北京", "*S", "上海", "*#", "亳州", "BMW");
  EXPECT_THAT(texts(*all), sectioned);
  // Another list comes in between, then the sectioned one returns. Its headings must be recognized
  // and not added a second time.
  list.setItems(cities({}));
  list.setItems(all);
  EXPECT_THAT(texts(*all), sectioned);
}

TEST_F(ClassifyListTest, TheLettersScrollToTheirSections) {
  show({{"安庆", 30}, {"北京", 30}, {"大连", 30}, {"上海", 30}, {"天津", 30}});
  const auto top = [&] {
    frames(2);
    for (int i = 0; i < all->count(); ++i)
      if (const auto row = both->list->rowAt(i); row && row->y() + row->height() > 0) return all->at(i)->text;
    return QString();
  };
  stage->touchDown(at('D'));
  EXPECT_EQ(top(), "D");
  // Sections A and B take 31 rows each with their headings, so the heading of D is row 62.
  EXPECT_NEAR(both->list->rowAt(62)->y(), 0, 0.5);
  stage->touchMove(at('B'));
  EXPECT_EQ(top(), "B");
  // There is no section for I, so the list stays where it was.
  stage->touchMove(at('I'));
  EXPECT_EQ(top(), "B");
  stage->touchUp(at('I'));
  stage->tap(at('B'));
  // The list moves away without the letters, so a second tap on the same letter must scroll again.
  both->list->scrollTo(0);
  stage->tap(at('B'));
  EXPECT_EQ(top(), "B");
  stage->tap(at('T'));
  EXPECT_EQ(top(), "T");

  stage->setSize(532, 560);
  frames(2);
  stage->tap(at('D'));
  EXPECT_EQ(top(), "D");
  stage->tap(at('T'));
  EXPECT_EQ(top(), "T");
  EXPECT_LE(at('[').y(), 560) << "the sign behind Z";
}

TEST_F(ClassifyListTest, ALetterNearTheEndShowsAllThatFollowsIt) {
  show({{"安庆", 1}, {"北京", 1}, {"大连", 1}, {"广州", 1}, {"杭州", 40}, {"上海", 2}, {"天津", 2}});
  stage->tap(at('S'));
  frames(2);
  const auto last = both->list->rowAt(all->count() - 1);
  ASSERT_TRUE(last);
  // From S on there are just six rows, too few to fill the list. It stops at its end, with the
  // last row on the lower edge.
  EXPECT_NEAR(last->y() + last->height(), both->list->height(), 0.5);
}
