#pragma once

#include "chat/view/input/FacePage.h"
#include "chat/view/input/ReplyListItemRenderer.h"
#include "ui/component/Button.h"
#include "ui/component/List.h"
#include "ui/tabs/IMTabItem.h"

namespace velmora {

// The panel below the input bar of a chat, with tabs for quick replies, emoticons, posts and pictures. A tap on a quick
// reply sends a ReplyListEvent, a tap on an emoticon FacePage::CHOSEN.
class ChatTab : public Component {
 public:
  static constexpr char EVENT_CHATTAB_INFOS[] = "event_chattab_infos";
  static constexpr char EVENT_CLICK_SELECTIMAGE[] = "event_click_selectimage";
  static constexpr char EVENT_CLICK_CAMERA[] = "event_click_camera";
  static constexpr char EVENT_CLICK_CUSTOMFASTREPLY[] = "event_click_customfastreply";
  static constexpr char FACE[] = "face", REPLY[] = "reply";
  static constexpr double HEIGHT = 457;

  ChatTab();

  const QString& currentState() const { return state_; }
  void setState(const QString& state);
  void chatTab_reply() { setState(REPLY); }
  // Shows or hides a picture that points at the tab for posts.
  void setInfosTipShown(bool shown);

  const std::shared_ptr<ListOf<QuickReply>> tabReplyListArrC = std::make_shared<ListOf<QuickReply>>();
  const std::shared_ptr<IMTabItem> reply_rbtn, face_rbtn, infos_rbtn, pic_rbtn, camera_rbtn;
  const std::shared_ptr<List> tabReplyList;
  const std::shared_ptr<Button> customBtn;
  const std::shared_ptr<FacePage> tabFaceView;

 protected:
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  std::vector<std::shared_ptr<IMTabItem>> tabs() const {
    return {reply_rbtn, face_rbtn, infos_rbtn, pic_rbtn, camera_rbtn};
  }
  void onTab(TouchEvent& event);
  void onReply(EventObject& event);
  void onFace(EventObject& event);
  void onCustom(EventObject&) { dispatchEvent(EventObject(EVENT_CLICK_CUSTOMFASTREPLY)); }

  QString state_ = REPLY;
  std::shared_ptr<BitmapImage> infosTip_;  // null while it is not shown
};

}  // namespace velmora
