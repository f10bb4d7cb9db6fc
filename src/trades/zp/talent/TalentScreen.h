#pragma once

#include "screens/Screen.h"
#include "ui/component/List.h"
#include "zp/ZPTalentSelectionVo.h"

namespace velmora {

// What the screens of recommended job seekers have in common: a banner with a count, their list below it, the ways to
// a résumé and to the chat, and a way back that leads to the main screen.
class TalentScreen : public Screen {
 public:
  void leave() override;

 protected:
  static constexpr Style COUNT_STYLE{.color = 0x99928D, .size = 35, .fontName = fonts::LIGHT};

  TalentScreen(const QString& title, double bannerHeight);

  // The sentence has "%1" where the number stands, in green.
  void showCount(const QString& sentence, std::optional<int> number);
  void showInvitedCount() { showCount("共%1位求职者收到邀请！", invited()); }
  int invited() const;
  void redrawRows();

  void talkTo(const ZPTalentPtr& talent);
  virtual void tappedWithoutResume(const ZPTalentPtr& talent) { talkTo(talent); }

  const std::shared_ptr<ListOf<ZPTalentSelectionVo>> listData = std::make_shared<ListOf<ZPTalentSelectionVo>>();
  const std::shared_ptr<Group> banner = body->add<Group>();
  const std::shared_ptr<Label> counter = std::make_shared<Label>(COUNT_STYLE);  // for the screen to place
  const std::shared_ptr<List> list = body->add<List>();

 private:
  void onRowTap(IndexChangeEvent& event);
};

}  // namespace velmora
