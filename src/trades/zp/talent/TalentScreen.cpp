#include "zp/talent/TalentScreen.h"

#include "ui/component/ViewNavigator.h"
#include "utils/Figure.h"
#include "zp/detail/ResumeDetail.h"
#include "zp/talent/Talents.h"

namespace velmora {
namespace {

constexpr QRgb BANNER_GROUND = 0xF7F5F2;

}  // namespace

TalentScreen::TalentScreen(const QString& title, double bannerHeight) : Screen(title) {
  banner->fillWidth(bannerHeight);
  banner->setBackgroundColor(BANNER_GROUND);
  counter->hasHtmlText = true;
  list->fillBetween(bannerHeight, 0);
  list->setItems(listData);
  list->addEventListener(List::ITEM_CLICK, listener(this, &TalentScreen::onRowTap));
}

void TalentScreen::leave() {
  ViewNavigator::instance().popToFirstView(MotionType::SLIDE_TO_RIGHT);
}

void TalentScreen::showCount(const QString& sentence, std::optional<int> number) {
  counter->setHtmlText(sentence.arg(QString("<font color='#66cc00'>%1</font>").arg(figure(number))));
}

int TalentScreen::invited() const {
  return int(std::ranges::count(listData->toVector(), false, &ZPTalentSelectionVo::ispush));
}

void TalentScreen::redrawRows() {
  for (const ZPTalentPtr& talent : listData->toVector()) listData->itemUpdated(talent.get());
}

void TalentScreen::talkTo(const ZPTalentPtr& talent) {
  ask(ZPTalentSelectionListEvent::SHOW_CHAT_VIEW, talent, Cover::BUSY)
      .orSay(ZPTalentSelectionListEvent::NETWORK_TROUBLE);
}

void TalentScreen::onRowTap(IndexChangeEvent& event) {
  const ZPTalentPtr talent = listData->at(event.newIndex);
  Framework::getInstance().broadcast(ZPResumeListEvent::SET_READ, talent->TalentSelectionVoToResumeVo());
  if (!talent->isresume) return tappedWithoutResume(talent);
  Framework::getInstance().broadcast(ZPResumeEvent::SHOW_RESUME_INFO_EVENT_TALENT, talent);
}

}  // namespace velmora
