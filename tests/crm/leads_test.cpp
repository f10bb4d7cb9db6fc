/*
 * Puts single pages on a screen of their own and checks what they show and tell. host() pushes the
 * screen and returns the page on it. hear() keeps what an event of the page carries in told, so it
 * must be called before the tap.
 */
#include "BookStory.h"
#include "crm/leads/CRMFootPrintView.h"
#include "crm/leads/CRMRecommendView.h"
#include "events/ViewEvents.h"
#include "screens/Screen.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {
namespace {

class LeadPages : public BookStory {
 protected:
  void SetUp() override { logIn(demo::BROKER); }
  template <class Page>
  Page& host() {
    const auto screen = std::make_shared<Screen>();
    ViewNavigator::instance().pushView(screen);
    return *screen->body->add<Page>();
  }
  void hear(Element& page, const char* type) {
    page.addEventListener(type, [this](EventObject& event) { told = static_cast<MyClientEvent&>(event).clickItme; });
  }
  std::any told;
};

TEST_F(LeadPages, AFootprintTellsOfItsTap) {
  auto& page = host<CRMFootPrintView>();
  hear(page, MyClientEvent::CLICK_FOOTPRINT_LIST);
  see("还没有访客足迹");
  const auto footprint = std::make_shared<FootprintData>();
  // This time is shown as 0-0, which is the text tapped below.
  footprint->time = "NaN-NaN";
  page.setFootprintData({footprint});
  see(icon("icon_new.png"));
  tap("0-0");
  EXPECT_EQ(std::any_cast<std::shared_ptr<FootprintData>>(told), footprint);
}

TEST_F(LeadPages, TheRecommendationsCountDown) {
  auto& page = host<CRMRecommendView>();
  page.max = 3;
  page.brokerstate = true;
  wait(1);
  // 61.9 seconds must show as 01分01秒: the fraction is cut off, not rounded up.
  page.setTargetTime(Clock::instance().ticks() + 61'900);
  see("01分01秒内将不会有新的推荐");
  wait(62);
  EXPECT_FALSE(shows("内将不会有新的推荐"));
  page.residue = 3;
  page.setTargetTime(0);
  see("今天的客户已经推荐完了，明天再来吧。");
}

}  // namespace
}  // namespace velmora
