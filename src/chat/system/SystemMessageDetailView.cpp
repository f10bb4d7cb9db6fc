/*
 * Builds the screen for one message in two steps. It first asks the model whether the sender is a
 * friend, and only the answer creates the texts, the picture and the buttons. They are created
 * once: when the sender is named later, the question is asked again and only the HTML text is
 * replaced. The buttons and dialogs change no message themselves. They send requests, and the
 * model's events bring the result back here.
 */
#include "chat/system/SystemMessageDetailView.h"

#include "chat/friends/FriendEvents.h"
#include "chat/system/SystemMessageEvents.h"
#include "events/NewDay.h"
#include "imsocket/friend/FriendItems.h"
#include "platform/DeviceLinks.h"
#include "runtime/Picture.h"
#include "screens/Columns.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/InputAlertView.h"
#include "ui/styles/ButtonStyles.h"
#include "ui/styles/LabelStyles.h"
#include "utils/TimeShift.h"
#include "utils/WebLink.h"

namespace velmora {
namespace {

constexpr Style SystemDetialTitleStyle{
    .color = 0x40352D, .size = 38, .fontName = fonts::MEDIUM, .wordWrap = true, .textfieldautosize = "center"};
constexpr Style CONTENT{.color = 0x40352D, .size = 34, .fontName = fonts::LIGHT, .wordWrap = true, .lineHeight = 54};
constexpr double PAGE_MARGIN = 40, PAGE_GAP = 24, PICTURE_HEIGHT = 260;
constexpr int LONGEST_REASON = 500;

}  // namespace

SystemMessageDetailView::SystemMessageDetailView(const std::shared_ptr<SystemMessage>& message)
    : message_(message), column_(addScrollingColumn(*body, PAGE_GAP, PAGE_MARGIN)) {
  using Message = std::shared_ptr<SystemMessage>;
  setBackgroundColor(0xF5F2F0);
  addAction("删除", [this] { askToDelete(); });
  hear(SystemMessageEvent::MESSAGE_DELETED, [this](const Message& deleted) {
    // Compares pointers, not ids: the event must carry the same object that this screen was opened
    // with.
    if (deleted == message_) close();
  });
  hear(FriendEvent::SENDER_NAMED, [this](const Message& named) {
    if (named == message_) fill();
  });
  fill();
}

void SystemMessageDetailView::fill() {
  ask(SystemMessageEvent::IS_FRIEND, message_->fromUid, Cover::NONE, [this](bool fromFriend) {
    const auto text = SystemMessageText::of(*message_, fromFriend);
    // An unknown message type gives an empty heading. The screen then stays without text, but the
    // delete action from the constructor still works.
    if (text.heading.isEmpty()) return;
    // The label also marks that the screen is built. Without this check, each SENDER_NAMED for
    // this message would add a second set of texts and buttons.
    if (!msgContentTxt_) show(text);
    msgContentTxt_->setHtmlText(text.html);
  });
}

void SystemMessageDetailView::show(const SystemMessageText& text) {
  headerBar->setTitle(text.heading);
  addText(SystemDetialTitleStyle, text.title);
  // Keeps the label so that NEW_DAY can work out the text again from the same recvTime while the
  // screen stays open.
  const auto showTime = [this, time = addText(styles::GrayLabel_28_center_wrap, {})] {
    time->setText(TimeShift::ShowTime(message_->recvTime));
  };
  showTime();
  hear(NEW_DAY, showTime);
  addPicture();
  msgContentTxt_ = addText(CONTENT);
  msgContentTxt_->hasHtmlText = true;
  // Many messages have no link: for a notice from the server, linkUrl is filled only if the type
  // of its url element is "0".
  if (const QUrl link = webLink(message_->linkUrl); !link.isEmpty())
    addWideButton(*column_, styles::WhiteButton_34_icon, "查看详情", [link] { DeviceLinks::open(link); });
  if (text.offer == SystemMessageText::AGREE_OR_REFUSE) {
    addWideButton(*column_, styles::YellowButton_34, "同意并添加", [this] { answer(FriendAddAckVal::VAL_AGREEADD); });
    addWideButton(*column_, styles::WhiteButton_34_icon, "拒绝", [this] { askForReason(); });
  }
  if (text.offer == SystemMessageText::ADD_AS_FRIEND)
    addWideButton(*column_, styles::YellowButton_34, "加为好友",
                  [this] { ask(SystemMessageEvent::ADD_SENDER, message_); });
}

std::shared_ptr<Label> SystemMessageDetailView::addText(const Style& style, const QString& text) {
  const auto label = column_->add<Label>(style, text);
  label->setPercentWidth(100);
  return label;
}

void SystemMessageDetailView::addPicture() {
  const QUrl address = webLink(message_->picUrl);
  if (address.isEmpty()) return;
  const auto picture = column_->add<Picture>();
  picture->fillWidth(PICTURE_HEIGHT);
  picture->setScaleMode(Picture::LETTERBOX);
  // Added before setSource, so that an early failure is not missed. A failed picture leaves the
  // layout, and no gap of 260 remains. The handler holds a plain reference, because a shared
  // pointer would make the picture keep itself alive.
  picture->addEventListener(Picture::FAILED,
                            [&missing = *picture](EventObject&) { missing.setIncludeInLayout(false); });
  picture->setSource(address.toString(QUrl::FullyEncoded));
}

void SystemMessageDetailView::answer(int ackVal) {
  const bool agrees = ackVal == FriendAddAckVal::VAL_AGREEADD;
  // Only an agreement is confirmed in words. After either answer succeeds, the model deletes the
  // message, and that closes this screen.
  ask(SystemMessageEvent::ANSWER_REQUEST, {message_, ackVal, reason_}, Cover::BUSY, [this, agrees] {
    if (agrees) AlertView::say("您已经同意并添加" + message_->showname + "为好友");
  }).withoutSuccessHint();
}

void SystemMessageDetailView::askForReason() {
  const auto dialog = std::make_shared<DIYAlertView>();
  dialog->promptInfo = "请输入拒绝请求";
  dialog->initElement("请输入您拒绝" + message_->showname + "的理由。", bound([this](const QString& text) {
                        // Must come before the call, because answer() reads the reason from this
                        // field.
                        reason_ = text;
                        answer(FriendAddAckVal::VAL_DONTAGREE);
                      }));
  dialog->content->setRule(&TextRules::maxChars, LONGEST_REASON);
  dialog->content->setText(reason_);
  PopUpManager::getInstance().showWindow(dialog);
}

void SystemMessageDetailView::askToDelete() {
  // Does not close the screen here: MESSAGE_DELETED does that, so a deletion that starts elsewhere
  // has the same effect.
  AlertView::ask("您确认要删除该消息吗", bound([this] { ask(SystemMessageEvent::DELETE_MESSAGE, message_); }), "确认");
}

}  // namespace velmora
