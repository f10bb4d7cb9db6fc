/*
 * Builds the parts of a result card once, and fills them anew for each résumé that show()
 * receives. The phone number decides what the button does: show() picks the picture by it, and the
 * click handler tests it again to choose the event. The background is drawn by hand from the
 * pressed state.
 */
#include "zp/search/ZPResumeSearchResultItemRenderer.h"

#include "runtime/Units.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

constexpr double HIT_HEIGHT = 170, CARD_INSET = 16, CARD_TOP = 20, HIT_LEFT = 34, HEADLINE_GAP = 20;
constexpr double NAME_TOP = 28, INFO_TOP = 78, JOB_TOP = 120, HIT_BUTTON_WIDTH = 84, LONGEST_WORD = 240;
constexpr QRgb CARD = 0xFFFFFF, CARD_PRESSED = 0xEEEBE8, CARD_BORDER = 0xD9D4D0;

}  // namespace

ZPResumeSearchResultItemRenderer::ZPResumeSearchResultItemRenderer() : Pressable(HIT_HEIGHT) {
  const auto headline = content->add<HGroup>();
  headline->setGap(HEADLINE_GAP);
  headline->setVerticalAlign(BoxLayout::MIDDLE);
  name_ = headline->add<Label>(styles::BlackLabel_34);
  district_ = headline->add<Label>(styles::GrayLabel_30);
  // Limits both texts so that long ones cannot push the invitation mark away. It starts at 34 +
  // 240 + 20 + 240 + 20 = 554 at the latest.
  for (const auto& word : {name_, district_}) word->setMaxSize(LONGEST_WORD, HIT_HEIGHT);
  invited_ = headline->add<BitmapImage>("resource3_0/zp/invitastion.png");
  info_ = content->add<Label>(styles::GrayLabel_30);
  currentJob_ = content->add<TailedLabel>(styles::GrayLabel_30);
  place(*headline, NAME_TOP);
  place(*info_, INFO_TOP);
  place(*currentJob_, JOB_TOP);
  addButton();
}

void ZPResumeSearchResultItemRenderer::place(Element& line, double top) {
  line.setLeft(HIT_LEFT);
  line.setRight(CARD_INSET + HIT_BUTTON_WIDTH);
  line.setTop(top);
}

void ZPResumeSearchResultItemRenderer::addButton() {
  button_ = content->add<PictureButton>();
  button_->setRight(CARD_INSET);
  button_->setTop(CARD_TOP);
  button_->setBottom(0);
  button_->setWidth(HIT_BUTTON_WIDTH);
  button_->addEventListener(TouchEvent::CLICK, [this](EventObject& tap) {
    // Without this, the click would travel on to the parents of the button as well.
    tap.stopPropagation();
    // The record is read at the time of the tap, so a phone number that was added to it since then
    // counts.
    const auto resume = std::static_pointer_cast<ZPResumeVo>(data());
    dispatchEvent(ZPItemRendererClickEvent(resume->Phone.isEmpty() ? ITEM_DOWNLOAD_CLICK_EVENT : ITEM_TEL_CLICK_EVENT,
                                           true, false, resume));
  });
}

void ZPResumeSearchResultItemRenderer::show(const ZPResumeVo& resume) {
  name_->setText(resume.name);
  district_->setText(resume.district);
  invited_->setVisible(resume.isVelmoraPushed);
  info_->setText(
      QString("%1/%2岁/%3/%4").arg(resume.sex, QString::number(resume.age), resume.educational, resume.experience));
  // The text "--" is treated like an empty job.
  const bool namesAJob = !resume.currentJob.isEmpty() && resume.currentJob != "--";
  currentJob_->setText("最近职位：" + (namesAJob ? resume.currentJob : "未填写"), " (" + resume.updateDate + ")");
  if (resume.Phone.isEmpty())
    button_->setPictures("resource3_0/zp/download_normal.png", "resource3_0/zp/download_selected.png");
  else
    button_->setPictures("resource3_0/zp/call_normal.png", "resource3_0/zp/call_selected.png");
}

void ZPResumeSearchResultItemRenderer::drawBackground(double width, double height) {
  graphics().clear();
  // Comes after clear(), so a row that turns into a prompt loses the card drawn before.
  if (isPrompt()) return;
  const QRectF card(CARD_INSET, CARD_TOP, width - 2 * CARD_INSET, height - CARD_TOP);
  const double line = fromPixels(1);
  // The border is a full rectangle with the face painted over it, one pixel smaller on each side.
  // In the reverse order the border colour would cover the face.
  for (const auto& [color, area] :
       {std::pair(CARD_BORDER, card), {pressed() ? CARD_PRESSED : CARD, card.adjusted(line, line, -line, -line)}}) {
    graphics().beginFill(color);
    graphics().drawRect(area.x(), area.y(), area.width(), area.height());
  }
}

}  // namespace velmora
