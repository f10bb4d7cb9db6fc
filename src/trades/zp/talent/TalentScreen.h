#pragma once

#include "screens/Screen.h"
#include "ui/component/List.h"
#include "zp/ZPTalentSelectionVo.h"

namespace velmora {

// The base of the screens that list recommended job seekers, with a count at the top. A tap on a job seeker mostly
// opens the résumé or a chat. "Back" leads to the main screen.
class TalentScreen : public Screen {
 public:
  void leave() override;

 protected:
  static constexpr Style COUNT_STYLE{.color = 0x99928D, .size = 35, .fontName = fonts::LIGHT};

  TalentScreen(const QString& title, double bannerHeight);

  // Shows the sentence with the number in green in place of "%1".
  void showCount(const QString& sentence, std::optional<int> number);
  void showInvitedCount() { showCount("共%1位求职者收到邀请！", invited()); }
  int invited() const;
  void redrawRows();

  void talkTo(const ZPTalentPtr& talent);
  virtual void tappedWithoutResume(const ZPTalentPtr& talent) { talkTo(talent); }

  const std::shared_ptr<ListOf<ZPTalentSelectionVo>> listData = std::make_shared<ListOf<ZPTalentSelectionVo>>();
  const std::shared_ptr<Group> banner = body->add<Group>();
  const std::shared_ptr<Label> counter = std::make_shared<Label>(COUNT_STYLE);  // each screen places it
  const std::shared_ptr<List> list = body->add<List>();

 private:
  void onRowTap(IndexChangeEvent& event);
};

}  // namespace velmora
