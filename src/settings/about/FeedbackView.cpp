#include "settings/about/FeedbackView.h"

#include "settings/about/FeedbackModel.h"
#include "ui/alerts/AlertView.h"

namespace velmora {
namespace {

constexpr int LEAST_CHARS = 15, MOST_CHARS = 380, FEEDBACK_FONT = 30;
constexpr double AREA_HEIGHT = 420;

}  // namespace

FeedbackView::FeedbackView() : SettingsScreen("意见反馈") {
  closingMotion = MotionType::SLIDE_TO_DOWN;
  headerBar->setReturnInfo("取消");
  addAction("提交", [this] { submit(); });

  const auto sheet = addSection();
  sheet->setBackgroundColor(0xFFFFFF);
  feedbackTextArea = sheet->add<IMTextArea>();
  feedbackTextArea->fillWidth(AREA_HEIGHT);
  feedbackTextArea->setPadding(QMarginsF() + SettingRow::MARGIN);
  feedbackTextArea->im_FontSize(FEEDBACK_FONT);
  feedbackTextArea->im_FontColor(0x40352D);
  feedbackTextArea->setPrompt("请填写您的宝贵意见，让Orvane不断进步，谢谢!");
  feedbackTextArea->setRule(&TextRules::maxChars, MOST_CHARS);
  feedbackTextArea->setText(FeedbackModel::COMMENT.kept());
  hear(FeedbackEvent::SEND_FEEDBACK, [this](const QString& sent, Nothing) {
    if (comment() == sent) feedbackTextArea->setText({});
  });
}

bool FeedbackView::keepUnsaved() {
  return FeedbackModel::COMMENT.keep(comment());
}

QString FeedbackView::comment() const {
  return feedbackTextArea->text().trimmed();
}

void FeedbackView::submit() {
  const QString text = comment();
  if (text.isEmpty()) return AlertView::say("请输入反馈信息");
  if (text.size() < LEAST_CHARS) return AlertView::say("请输入反馈信息(字数在15-380)");
  keepUnsaved();  // the stored text is deleted after the success only if it is the one that was sent
  ask(FeedbackEvent::SEND_FEEDBACK, text, Cover::BUSY, [this] {
    const auto alert = AlertView::ask(FeedbackModel::THANKS, {{"确定"}});
    const auto closeUnlessHeWritesOn = [this](EventObject&) {
      if (comment().isEmpty()) close();
    };
    alert->addEventListener(REMOVED, bound(closeUnlessHeWritesOn));
  }).withoutSuccessHint();
}

}  // namespace velmora
