#include "zp/parts/CommonPickers.h"

#include "screens/Keeping.h"
#include "screens/Unsaved.h"
#include "screens/pickers/ListPicker.h"
#include "ui/component/ViewNavigator.h"
#include "ui/imcomponents/IMTextArea.h"
#include "zp/parts/SubmitBar.h"

namespace velmora {
namespace {

// One text of many lines, and the button that confirms it.
class ZPCommonInputVIew : public Keeping<Screen> {
 public:
  ZPCommonInputVIew(const QString& title, const QString& text, const std::function<void(const QString&)>& confirmed)
      : Keeping(title), given_(text) {
    textarea_->setPercentWidth(100);
    textarea_->setTop(0);
    textarea_->setBottom(SubmitBar::HEIGHT);
    textarea_->setPadding(QMarginsF() + SubmitBar::MARGIN);
    textarea_->im_FontSize(FONT_SIZE);
    textarea_->im_FontColor(INK);
    textarea_->setPrompt("请输入" + title);
    textarea_->setText(takeKeptFor("text " + title + ' ' + text).value(0, text));
    body->add<SubmitBar>("确定", [this, confirmed] { closeAfter([&] { confirmed(textarea_->text()); }); });
  }

  QString leaveQuestion() const override { return questionIf(textarea_->text() != given_); }

 private:
  QStringList unsaved() const override { return {textarea_->text()}; }

  static constexpr int FONT_SIZE = 32;
  static constexpr QRgb INK = 0x40352D;

  const std::shared_ptr<IMTextArea> textarea_ = body->add<IMTextArea>();
  const QString given_;
};

}  // namespace

QString monthlySalary(const QString& salstring) {
  return salstring.isEmpty() || salstring == "面议" ? salstring : salstring + "/月";
}

void ZPCommonPickers::showListView(const QString& title, const JobOptions& options, const OnOption& chosen) {
  Choices rows;
  for (const ZPJobListItemVO& option : options) rows.push_back(std::make_shared<Choice>(option.content, option.id));
  const auto picker =
      std::make_shared<ListPicker>(title, [chosen](const auto& row) { chosen({row->value, row->text}); });
  picker->list->setChoices(rows);
  ViewNavigator::instance().pushView(picker);
}

void ZPCommonPickers::showSalaries(const JobOptions& levels, const OnOption& chosen) {
  JobOptions shown = levels;
  for (ZPJobListItemVO& level : shown) level.content = monthlySalary(level.content);
  showListView("薪资水平", shown, [levels, chosen](const ZPJobListItemVO& row) {
    chosen(*std::ranges::find(levels, row.id, &ZPJobListItemVO::id));
  });
}

void ZPCommonPickers::showInputView(const QString& title, const QString& text,
                                    const std::function<void(const QString&)>& confirmed) {
  ViewNavigator::instance().pushView(std::make_shared<ZPCommonInputVIew>(title, text, confirmed));
}

}  // namespace velmora
