#include "zp/parts/CommonPickers.h"

#include "screens/Screen.h"
#include "screens/pickers/ListPicker.h"
#include "ui/component/ViewNavigator.h"
#include "ui/imcomponents/IMTextArea.h"
#include "zp/parts/SubmitBar.h"

namespace velmora {
namespace {

// A screen to type a text of several lines, with a button to confirm it.
class ZPCommonInputVIew : public Screen {
 public:
  ZPCommonInputVIew(const QString& title, const QString& text, const std::function<void(const QString&)>& confirmed,
                    const std::optional<UnsavedText>& name)
      : Screen(title), name_(name), begun_(name ? name->kept() : QString()), given_(begun_.isEmpty() ? text : begun_) {
    textarea_->fillBetween(0, SubmitBar::HEIGHT);
    textarea_->setPadding(QMarginsF() + SubmitBar::MARGIN);
    textarea_->im_FontSize(FONT_SIZE);
    textarea_->im_FontColor(INK);
    textarea_->setPrompt("请输入" + title);
    textarea_->setText(given_);
    body->add<SubmitBar>("确定", [this, confirmed] {
      // Store the text even though it is confirmed: it goes to a form, and the recruiter may leave that form without
      // saving.
      keepUnsaved();
      closeAfter([&] { confirmed(textarea_->text()); });
    });
  }

  // Stores the text, so that the recruiter can continue it later. If the field shows its first text, restores what was
  // stored when the screen opened, because an edit that the recruiter has undone may have been stored since. But if
  // nothing is stored any more, leaves it so: the text may have been published.
  bool keepUnsaved() override {
    const bool isUntouched = textarea_->text() == given_;
    return !name_ || (isUntouched && name_->kept().isEmpty()) || name_->keep(isUntouched ? begun_ : textarea_->text());
  }

 private:
  static constexpr int FONT_SIZE = 32;
  static constexpr QRgb INK = 0x40352D;

  const std::shared_ptr<IMTextArea> textarea_ = body->add<IMTextArea>();
  const std::optional<UnsavedText> name_;
  // `begun_` is the text that was stored before; empty if there was none. `given_` is the text that the field started
  // with: the stored one or, without one, the caller's.
  const QString begun_, given_;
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
                                    const std::function<void(const QString&)>& confirmed,
                                    const std::optional<UnsavedText>& name) {
  ViewNavigator::instance().pushView(std::make_shared<ZPCommonInputVIew>(title, text, confirmed, name));
}

}  // namespace velmora
