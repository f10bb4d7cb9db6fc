/*
 * Builds the wallet screen and fills it from three requests. The total is loaded on its own, while
 * the inviter's line and the invited friends are loaded one after the other, because both go into
 * the same list and their order matters. Each answer for the list passes through append(), which
 * also decides whether the hint for an empty list is shown. A failed request leaves the other
 * parts of the screen working.
 */
#include "settings/invite/InviteMoneyListView.h"

#include "model/AppBuildConfig.h"
#include "settings/invite/InviteStyles.h"
#include "ui/component/List.h"
#include "ui/styles/LabelStyles.h"
#include "utils/Figure.h"

namespace velmora {
namespace {

using namespace InviteFriendEvent;

constexpr double REWARDS_MARGIN = 30, TOTAL_HEIGHT = 150, INVITE_BUTTON_HEIGHT = 88;
constexpr double REWARD_LINE_HEIGHT = 36, REWARD_LINE_GAP = 40, AMOUNT_WIDTH = 200;
constexpr Style AMOUNT{.color = 0xFF7A3D, .size = 30, .fontName = fonts::LIGHT, .textfieldautosize = "right"};

class MoneyDataCom : public Group, public ItemRenderer {
 public:
  MoneyDataCom() {
    // A row is 36 + 40 = 76 high. Both labels are centred in it, so the gap is split between top
    // and bottom.
    setHeight(REWARD_LINE_HEIGHT + REWARD_LINE_GAP);
    left_->setLeft(REWARDS_MARGIN);
    // Ends the left label 30 + 200 = 230 from the right edge, where the amount begins, so that a
    // long name can't run into it.
    left_->setRight(REWARDS_MARGIN + AMOUNT_WIDTH);
    left_->setVerticalCenter(0);
    right_->setRight(REWARDS_MARGIN);
    right_->setWidth(AMOUNT_WIDTH);
    right_->setVerticalCenter(0);
  }

  // Sets the colours, the style and both texts at each call, so a row that has shown a heading
  // keeps nothing of it when given a reward. The cast needs RewardLine items, which the type of
  // listData guarantees.
  void setData(const std::shared_ptr<Item>& data) override {
    if (!data) return;
    const auto& line = static_cast<const RewardLine&>(*data);
    setBackgroundColor(line.isHeading ? 0xF5F2F0 : 0xFFFFFF);
    left_->setStyle(line.isHeading ? styles::GrayLabel_26 : styles::BlackLabel_30);
    left_->setText(line.left);
    right_->setText(line.right);
  }

 private:
  const std::shared_ptr<Label> left_ = add<Label>(), right_ = add<Label>(AMOUNT);
};

template <class Widget, class... Given>
std::shared_ptr<Widget> addAcross(Group& group, const Given&... given) {
  const auto widget = group.add<Widget>(given...);
  widget->setSides(REWARDS_MARGIN);
  return widget;
}

}  // namespace

InviteMoneyListView::InviteMoneyListView() : Screen("我的钱包") {
  const auto head = body->add<Group>();
  head->fillWidth(TOTAL_HEIGHT);
  head->setBackgroundColor(0xFFF4E0);
  totalLabel = addAcross<Label>(*head, styles::BlackLabel_34_center);
  totalLabel->hasHtmlText = true;
  totalLabel->setVerticalCenter(0);
  // Shows the total without a sum until the server has answered.
  setTotalMoney({});

  const auto listGroup = body->add<List>();
  // Leaves 88 + 2 * 30 = 148 free at the bottom for the button and a margin on either side of it.
  listGroup->fillBetween(TOTAL_HEIGHT, INVITE_BUTTON_HEIGHT + 2 * REWARDS_MARGIN);
  listGroup->setRenderer<MoneyDataCom>();
  listGroup->setItems(listData);

  msgGroup = addAcross<Label>(*body, views::MoneyListMsgLabelStyle,
                              "快去邀请小伙伴参加活动吧~\n邀请成功，双双领" + AppBuildConfig::activeTitle);
  msgGroup->setVerticalCenter(0);
  // Stays hidden until the first answer, so that the hint doesn't appear while it is still unknown
  // whether there are rewards.
  msgGroup->setVisible(false);

  const auto inviteButton =
      addAcross<Button>(*body, views::InviteButtonStyle, "邀请小伙伴，赚" + AppBuildConfig::activeTitle);
  inviteButton->fixLabelLength = true;
  inviteButton->setBottom(REWARDS_MARGIN);
  inviteButton->setHeight(INVITE_BUTTON_HEIGHT);
  inviteButton->addEventListener(TouchEvent::CLICK,
                                 [](EventObject&) { Framework::getInstance().broadcast(SHOW_INVITE_PHONE_VIEW); });

  // First load the inviter, who is at the top of the list, and then the friends whom the merchant has invited.
  ask(GET_INVITED_DATA, {}, Cover::NONE, [this](const RewardLines& inviter) {
    // If this answer comes late, the invited friends are in the list already. Load them again, so that they stand below
    // the inviter.
    listData->clear();
    append(inviter);
    loadInvited();
  }).orElse([this](const Failure&) {
    // Appending nothing still updates the hint, and the invited friends are loaded even though the
    // inviter could not be.
    append({});
    loadInvited();
  });
  ask(GET_MY_MONEY_DATA, {}, Cover::NONE, [this](quint32 sum) { setTotalMoney(sum); }).orElse([](const Failure&) {});
}

// The title is escaped because the label reads its text as HTML. Both values go into a single
// arg() call, so a "%1" within one of them would not be replaced.
void InviteMoneyListView::setTotalMoney(std::optional<quint32> yuan) {
  totalLabel->setHtmlText(QString(R"(<font size="32">您已获得</font><font size="40" color="#FF7A3D"><b>%1</b></font>)"
                                  R"(<font size="32">元%2</font>)")
                              .arg(figure(yuan), AppBuildConfig::activeTitle.toHtmlEscaped()));
}

// The hint follows the whole list, not just the new lines: with no inviter it appears, and it goes
// again once invited friends are added.
void InviteMoneyListView::append(const RewardLines& lines) {
  if (!lines.empty()) listData->append(lines);
  msgGroup->setVisible(listData->empty());
}

void InviteMoneyListView::loadInvited() {
  ask(GET_MONEY_LIST_DATA, {}, Cover::NONE, [this](const RewardLines& invited) {
    append(invited);
  }).orElse([](const Failure&) {});
}

}  // namespace velmora
