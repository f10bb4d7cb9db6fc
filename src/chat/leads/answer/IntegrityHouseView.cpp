/*
 * Shows a customer's requirements above the broker's listings, and sends the chosen listing
 * through the site. After a success the screen stays open for a moment with a message, and then
 * closes itself.
 */
#include "chat/leads/answer/IntegrityHouseView.h"

#include "ui/alerts/Hints.h"

namespace velmora {
namespace {

constexpr Style REQUIREMENT{.color = 0x40352D, .size = 32, .fontName = fonts::MEDIUM, .wordWrap = true, .maxLines = 2};

}  // namespace

IntegrityHouseView::IntegrityHouseView(const std::shared_ptr<ClientRecommendListData>& customer)
    : ListingOfferScreen("推荐房源"), customer_(customer) {
  const QString& area = customer->businessArea;
  const auto top = column->add<VGroup>();
  top->setPercentWidth(100);
  top->setPadding(EDGE, EDGE);
  top->setPaddingBottom(0);
  top->add<Label>(REQUIREMENT, "Ta在找：" + QString(area).replace(" - ", " ") + " - " + customer->price())
      ->setPercentWidth(100);
  // The first two parts of the area replace each listing's own area: "A - B - C" becomes "A - B".
  // No discount is offered here.
  offer({customer->catentryId, customer->price(), area.section('-', 0, 1).trimmed()}, false);
}

void IntegrityHouseView::send(const Listing& listing, const QString& words) {
  // The offer has already been accepted while the closing timer runs, so a further tap in these
  // three seconds must not send it twice.
  if (closing_.running()) return;
  ask(ChatListEvent::SEND_RECOMMEND, ListingOffer{customer_->uid, customer_->time, listing, words}, Cover::BUSY,
      [this] {
        showSuccess("推荐成功");
        closing_.start(CLOSING_MS, [this] { close(); });
      })
      .withCaption("正在发送推荐信息...")
      .orSay("网络连接闹情绪啦，请您再试一下！");
}

}  // namespace velmora
