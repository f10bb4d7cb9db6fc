/*
 * Implements two pickers that request a list of options and answer through chosen_. The
 * single-choice picker collects taps in path_: take() either loads the next list or answers with
 * the path. The benefits picker leaves the ticking to OptionTiles and answers with its selection
 * when the screen is left.
 */
#include "zp/jobs/pickers/OptionPickers.h"

#include "runtime/Scroller.h"
#include "zp/jobs/pickers/ZPJobOptionsModel.h"

namespace velmora {
namespace {

constexpr char OPTIONS_FAILED[] = "选项列表数据加载失败！";

const std::map<QString, QString> PICKER_TITLES{{JobOptionType::SALARY, "薪资水平"},
                                               {JobOptionType::JOB_TYPE, "职位类别"},
                                               {JobOptionType::EDUCATION, "学历要求"},
                                               {JobOptionType::EXPERIENCE, "工作年限"}};

}  // namespace

ZPJobPublishListView::ZPJobPublishListView(const ZPPublishItemSelectedVO& current, OnJobOptions chosen)
    : ListPicker(PICKER_TITLES.at(current.type), [this](const auto& choice) { take(*choice); }),
      current_(current),
      chosen_(std::move(chosen)) {
  // An empty category asks for the first list.
  load({});
}

void ZPJobPublishListView::load(const QString& category) {
  const auto show = [this, category](const JobOptions& options) {
    Choices choices;
    QString ticked;
    for (const ZPJobListItemVO& option : options) {
      choices.push_back(std::make_shared<Choice>(option.content, option.id));
      // Only the first list of JOB_TYPE leads to another one. With the other attributes, or once a
      // category is set, a tap is final.
      choices.back()->isChildren = current_.type == JobOptionType::JOB_TYPE && category.isEmpty();
      // current_.data may hold both a category and a sub-category. Comparing ids ticks the right
      // option in either list.
      if (std::ranges::count(current_.data, option.id, &ZPJobListItemVO::id) > 0) ticked = option.id;
    }
    list->setChoices(choices, ticked);
  };
  ask(ZPJobEvent::GET_PUBLISH_LIST_DATA, {current_.type, category}, Cover::LOADING, show)
      .orSay(headerBar->title() + OPTIONS_FAILED);
}

void ZPJobPublishListView::take(const Choice& choice) {
  // For a job type, the path ends as the category followed by the sub-category, and for a salary
  // as a single option.
  path_.append({choice.value, choice.text});
  choice.isChildren ? load(choice.value) : chosen_(path_);
}

ZPJobPublishMultipleListView::ZPJobPublishMultipleListView(const ZPPublishItemSelectedVO& current, OnJobOptions chosen)
    : Screen("福利保障"), tiles_(std::make_shared<OptionTiles>(current.data)), chosen_(std::move(chosen)) {
  const auto scroller = body->add<Scroller>();
  scroller->fillParent();
  scroller->setViewport(tiles_);
  addAction("完成", [this] { leave(); });
  ask(ZPJobEvent::GET_PUBLISH_LIST_DATA, {JobOptionType::WELFARE}, Cover::LOADING, [this](const JobOptions& options) {
    tiles_->show(options);
  }).orSay(headerBar->title() + OPTIONS_FAILED);
}

void ZPJobPublishMultipleListView::leave() {
  // The tiles hold the former choice from the start, so leaving before the options have arrived
  // answers with that choice unchanged.
  closeAfter([this] { chosen_(tiles_->selection()); });
}

}  // namespace velmora
