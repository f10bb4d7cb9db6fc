/*
 * Builds the panel's row of tabs and the two contents that share the space below it. A press on a
 * tab arrives in onTab(), which either changes the content through setState() or sends an event
 * for the owner to handle. setState() switches visibility and asks for a new layout;
 * layoutContents() places both contents in any case, and drawBackground() uses state_ and the
 * position of the bottom button. Taps on a reply or an emoticon are sent again from the panel
 * itself, so that the owner needs no listeners on the children.
 */
#include "chat/view/input/ChatTab.h"

#include "events/ViewEvents.h"
#include "runtime/TouchEvent.h"

namespace velmora {
namespace {

constexpr Style CUSTOM_TEXT{.color = 0xD6931E, .size = 30, .fontName = fonts::LIGHT};
constexpr Style CUSTOM{.normalBackgroundColor = 0xFFFFFF, .downBackgroundColor = 0xF0EBE6, .textStyle = &CUSTOM_TEXT};

// Heights of the tabs and of the button at the bottom. Do not enlarge them: the four quick replies between them would
// no longer fit.
constexpr double TABS_HEIGHT = 116, CUSTOM_HEIGHT = 60;
constexpr double ROOMY_TAB = 128, TABS_EDGE = 14;
// TIP_POINT is where the tip's picture has its arrow, TIP_OVERLAP how far the picture covers the tabs.
constexpr double TIP_POINT = 220, TIP_OVERLAP = 8;

std::shared_ptr<IMTabItem> addTab(ChatTab& panel, const QString& caption, const QString& picture) {
  const auto made = panel.add<IMTabItem>();
  made->iconText = caption;
  made->iconTextColorNormal = 0x807873;
  made->iconTextColorSelected = 0xD6931E;
  made->normalImg = QString("resource3_0/chat/%1_normal.png").arg(picture);
  made->selectedImg = QString("resource3_0/chat/%1_selected.png").arg(picture);
  return made;
}

}  // namespace

ChatTab::ChatTab()
    : reply_rbtn(addTab(*this, "快捷回复", "reply")),
      face_rbtn(addTab(*this, "表情", "face")),
      infos_rbtn(addTab(*this, "帖子", "infos")),
      pic_rbtn(addTab(*this, "图片", "picture")),
      camera_rbtn(addTab(*this, "拍照", "camera")),
      tabReplyList(add<List>()),
      customBtn(add<Button>(CUSTOM, "自定义快捷回复")),
      tabFaceView(add<FacePage>()) {
  for (const auto& tab : tabs()) tab->addEventListener(TouchEvent::DOWN, listener(this, &ChatTab::onTab));
  // The factory gets a plain pointer because the list stores it: a shared pointer in here would
  // make the list keep itself alive.
  tabReplyList->setRendererFactory(
      [list = tabReplyList.get()] { return std::make_shared<ReplyListItemRenderer>(*list); });
  tabReplyList->setItems(tabReplyListArrC);
  tabReplyList->addEventListener(ReplyListEvent::ONLISTCLICK, listener(this, &ChatTab::onReply));
  customBtn->addEventListener(TouchEvent::CLICK, listener(this, &ChatTab::onCustom));
  tabFaceView->addEventListener(FacePage::CHOSEN, listener(this, &ChatTab::onFace));
  setState(REPLY);
}

void ChatTab::setState(const QString& state) {
  state_ = state;
  // A value other than REPLY shows the emoticons, while state_ keeps the value as given.
  const bool replies = state == REPLY;
  reply_rbtn->setSelected(replies);
  face_rbtn->setSelected(!replies);
  tabReplyList->setVisible(replies);
  customBtn->setVisible(replies);
  tabFaceView->setVisible(!replies);
  invalidateDisplayList();
}

void ChatTab::setInfosTipShown(bool shown) {
  // A repeated call ends here; otherwise a second show would add another picture and lose the
  // pointer to the first.
  if (shown == (infosTip_ != nullptr)) return;
  if (!shown) return std::exchange(infosTip_, nullptr)->destroy();
  infosTip_ = add<BitmapImage>("resource3_0/house/send_info_tip.png");
  invalidateDisplayList();
}

void ChatTab::onTab(TouchEvent& event) {
  const EventDispatcher* const pressed = event.currentTarget();
  if (pressed == reply_rbtn.get()) return setState(REPLY);
  if (pressed == face_rbtn.get()) return setState(FACE);
  // This tab leaves state_ as it is, so the content in view does not change.
  if (pressed == infos_rbtn.get()) {
    dispatchEvent(EventObject(EVENT_CHATTAB_INFOS));
    return;
  }
  // Show the quick replies when the panel opens the next time.
  setState(REPLY);
  dispatchEvent(EventObject(pressed == pic_rbtn.get() ? EVENT_CLICK_SELECTIMAGE : EVENT_CLICK_CAMERA));
}

void ChatTab::onReply(EventObject& event) {
  if (const auto* const reply = dynamic_cast<ReplyListEvent*>(&event))
    dispatchEvent(ReplyListEvent(ReplyListEvent::ONLISTCLICK, false, false, reply->data));
}

void ChatTab::onFace(EventObject& event) {
  if (const auto* const face = dynamic_cast<DataEvent<QString>*>(&event))
    dispatchEvent(DataEvent<QString>(FacePage::CHOSEN, false, false, face->data));
}

void ChatTab::layoutContents(double width, double height) {
  const auto all = tabs();
  // Leave a margin in a narrow window: the caption of the first tab is wider than the tab, and would be cut off at the
  // window's edge.
  const double edge = width / double(all.size()) < ROOMY_TAB ? TABS_EDGE : 0;
  // At a width of 600, 600 / 5 = 120 is below 128, so the edge is 14 and a tab (600 - 28) / 5 =
  // 114.4 wide. Rounded up to 115 and placed at 14, 128, 243, 357 and 472, the tabs touch or
  // overlap by one unit, so that rounding leaves no gaps.
  const double wide = (width - 2 * edge) / double(all.size());
  for (size_t i = 0; i < all.size(); ++i) {
    setElementSize(*all[i], std::ceil(wide), TABS_HEIGHT);
    setElementPosition(*all[i], std::round(edge + double(i) * wide), 0);
  }
  const double margin = 24;
  // With the panel at its HEIGHT of 457, the list gets 457 - 116 - 60 = 281, just enough for four
  // rows of 70.
  setElementSize(*tabReplyList, width - 2 * margin, height - TABS_HEIGHT - CUSTOM_HEIGHT);
  setElementPosition(*tabReplyList, margin, TABS_HEIGHT);
  setElementSize(*customBtn, width, CUSTOM_HEIGHT);
  setElementPosition(*customBtn, 0, height - CUSTOM_HEIGHT);
  setElementSize(*tabFaceView, width, height - TABS_HEIGHT);
  setElementPosition(*tabFaceView, 0, TABS_HEIGHT);
  if (!infosTip_) return;
  setElementSize(*infosTip_, NONE, NONE);
  // Puts the arrow under the middle of the tab: at a width of 750 the tab starts at 300 and is 150
  // wide, so the picture starts at 300 + 75 - 220 = 155.
  setElementPosition(*infosTip_, infos_rbtn->x() + wide / 2 - TIP_POINT, TABS_HEIGHT - TIP_OVERLAP);
}

void ChatTab::drawBackground(double width, double height) {
  graphics().drawGround(width, height, 0xFFFFFF);
  graphics().beginFill(0xE5E0DB);
  graphics().drawRect(0, 0, width, 1);
  graphics().drawRect(0, TABS_HEIGHT - 1, width, 1);
  if (state_ == REPLY) graphics().drawRect(0, customBtn->y() - 1, width, 1);
}

}  // namespace velmora
