/*
 * Lets the merchant pick a community by a tap or by typing. Two panes share the space below the
 * search row: one with recent and nearby names, the other with suggestions. Typing sends a
 * request, and the later SUGGESTED event fills the second pane and brings it to the front. Tapped
 * names and the confirm button all go through choose(), which passes the name on and closes the
 * screen.
 */
#include "posting/community/PostAreaSelectWindow.h"

#include "forms/places/GeoLocationManager.h"
#include "posting/SignRow.h"
#include "posting/community/PostAreaModel.h"
#include "screens/Columns.h"
#include "ui/core/ResourceDirectoryUtil.h"
#include "ui/styles/ButtonStyles.h"

namespace velmora {
namespace {

constexpr double SEARCH_ROW_HEIGHT = 104, SEARCH_HEIGHT = 68, SEARCH_MARGIN = 20, CONFIRM_WIDTH = 120;
constexpr QRgb SEARCH_GROUND = 0xE9E4DD;

// A list of communities below a title. A tap on one selects it.
class CommunityNames : public VGroup {
 public:
  CommunityNames(const QString& title, const QString& sign, const PostAreaSelectWindow::Chosen& chosen)
      : sign_(sign), chosen_(chosen) {
    setPercentWidth(100);
    setGap(0);
    add<SectionTitle>(title);
  }

  // Replaces the names shown before. The rows have a column of their own, so destroying it leaves
  // the title in place.
  void show(QStringList names) {
    if (rows_) rows_->destroy();
    rows_ = addColumn(*this);
    // Taking the smaller number matters because resize() can also lengthen a list: 35 names become
    // 20, but 3 stay 3 and gain no empty rows.
    names.resize(std::min(names.size(), MOST));
    // Each handler keeps its own copy of the name, since `names` no longer exists when a tap
    // comes.
    for (const QString& name : names)
      rows_->add<SignRow>(sign_, name)->addEventListener(TouchEvent::CLICK, [this, name](EventObject&) {
        chosen_(name);
      });
  }

 private:
  static constexpr qsizetype MOST = 20;  // how many names the list shows at most, even if the server sends more

  const QString sign_;
  const PostAreaSelectWindow::Chosen chosen_;
  std::shared_ptr<VGroup> rows_;
};

}  // namespace

// The panes are created in the initializer list because their pointers are const. They are
// therefore added to the body before the search row.
PostAreaSelectWindow::PostAreaSelectWindow(const Chosen& chosen, int cityId)
    : Screen("选择小区"), chosen_(chosen), cityId_(cityId), known_(addPane()), suggested_(addPane()) {
  addSearchRow();
  const auto addNames = [this](Scroller& pane, const QString& title, const char* picture) {
    const QString sign = kit::ResourceDirectoryUtil::getResourceDirectory(picture, ApplicationInfo::currentDPI());
    return pane.viewport()->add<CommunityNames>(title, sign, [this](const QString& name) { choose(name); });
  };
  const auto recent = addNames(*known_, "最近发布的小区", "resource/post/time.png");
  const auto nearby = addNames(*known_, "附近的小区", "resource3_0/icon/locationIcon.png");
  const auto fitting = addNames(*suggested_, "搜索结果", "resource/post/search.png");
  showSuggestions(false);

  ask(PostAreaEvent::GET_RECENT, {}, Cover::NONE, [recent](const QStringList& names) { recent->show(names); });
  hear(PostAreaEvent::SUGGESTED, [this, fitting](const QStringList& names) {
    fitting->show(names);
    // Names can arrive after the merchant has cleared the text. The recent and nearby names then
    // stay visible.
    showSuggestions(!typed().isEmpty());
  });
  // Nearby communities are requested with a callback in the broadcast itself, not through the
  // model. Until it is called, their list has only its title.
  Framework::getInstance().broadcast(IMEvent::GET_NEAR_DIC_START,
                                     bound([&nearby = *nearby](const GeoLocationManager::Communities& communities) {
                                       QStringList names;
                                       for (const auto& community : communities) names.append(community->name);
                                       nearby.show(names);
                                     }));
}

void PostAreaSelectWindow::addSearchRow() {
  const auto row = body->add<Group>();
  row->fillWidth(SEARCH_ROW_HEIGHT);
  row->setBackgroundColor(SEARCH_GROUND);
  search_ = row->add<NewSearchTextInput>();
  search_->setPrompt("请输入小区名称");
  search_->setLeft(SEARCH_MARGIN);
  // Leaves 120 + 2 * 20 = 160 for the button, with one margin on each side of it.
  search_->setRight(CONFIRM_WIDTH + 2 * SEARCH_MARGIN);
  search_->setHeight(SEARCH_HEIGHT);
  search_->setVerticalCenter(0);
  search_->addEventListener(SearchInputEvent::CHANGE, listener(this, &PostAreaSelectWindow::onTyped));
  const auto confirm = row->add<Button>(styles::YellowButton_34, "确定");
  confirm->setRight(SEARCH_MARGIN);
  confirm->setSize(CONFIRM_WIDTH, SEARCH_HEIGHT);
  confirm->setVerticalCenter(0);
  confirm->addEventListener(TouchEvent::CLICK, [this](EventObject&) { choose(typed()); });
}

std::shared_ptr<Scroller> PostAreaSelectWindow::addPane() {
  const auto column = std::make_shared<VGroup>();
  column->setGap(0);
  const auto pane = body->add<Scroller>();
  pane->setViewport(column);
  // Starts below the search row, so that a pane never covers it.
  pane->fillBetween(SEARCH_ROW_HEIGHT, 0);
  return pane;
}

void PostAreaSelectWindow::showSuggestions(bool show) {
  suggested_->setVisible(show);
  known_->setVisible(!show);
}

QString PostAreaSelectWindow::typed() const {
  // Without the trimming, a text of blanks would count as a name here, in the confirm button and
  // in the check for late suggestions.
  return search_->text().trimmed();
}

void PostAreaSelectWindow::onTyped(EventObject&) {
  if (typed().isEmpty()) return showSuggestions(false);
  // The visible pane does not change here, but only when the names arrive, so the merchant does
  // not see an empty list meanwhile.
  ask(PostAreaEvent::SUGGEST, {typed(), cityId_});
}

void PostAreaSelectWindow::choose(const QString& name) {
  if (name.isEmpty()) return close();
  closeAfter([&] {
    search_->setText(name);
    chosen_(name);
  });
}

}  // namespace velmora
