#pragma once

#include <any>
#include <memory>

#include "runtime/EventDispatcher.h"

namespace velmora {

class ImageCubeVO;
struct VipBrokerData;

// What widgets tell their own screens and controllers on the display tree. A listener goes by the type's text alone,
// and several classes share texts.

template <class Data>
struct DataEvent : EventObject {
  explicit DataEvent(const QString& type, bool bubbles = false, bool cancelable = false, Data data = {})
      : EventObject(type, bubbles, cancelable), data(std::move(data)) {}
  Data data;
};

// The dispatcher gives the type. No screen uses it yet.
struct ObjectEvent : DataEvent<std::any> {
  using DataEvent::DataEvent;
};

// A target of the share panel was tapped.
struct ShareToAppEvent : DataEvent<std::any> {
  static constexpr char ITEM_CLICK[] = "item_click";
  using DataEvent::DataEvent;
};

// A row or an operation of a desk.
struct ClassifyBtnEvent : DataEvent<std::shared_ptr<VipBrokerData>> {
  static constexpr char CLICK[] = "CLICK_CLASSIFY_BUTTON";
  static constexpr char ITEM_CLICK_ROW[] = "item_click_row";
  static constexpr char SHOW_JJ_VIEW[] = "show_jj_view";
  static constexpr char SHOW_CUSTOMER_VIEW[] = "show_custoner_view";
  using DataEvent::DataEvent;
};

// Tabs and lists of the contact screens.
struct ChatViewEvent : EventObject {
  static constexpr char TAB_INDEX_CHANGE[] = "tab_index_change";
  static constexpr char CLICK_FOOTPRINT_LIST[] = "click_footprint_list";
  static constexpr char CLICK_RECOMMEND_LIST[] = "click_recommend_list";
  static constexpr char FRD_AND_RECENT_CHANGE[] = "frd_recent_view_change";
  using EventObject::EventObject;
  int index = 0;
  std::any clickItme;
};

// The same for the customer screens.
struct MyClientEvent : ChatViewEvent {
  static constexpr char RECOMMEND_SET_BTN_CLICK[] = "recommend_set_btn_click";
  using ChatViewEvent::ChatViewEvent;
};

// An entry of the main screen's menu, with its label.
struct IMMenuEvent : DataEvent<QString> {
  static constexpr char CLICK_MENU[] = "click_menu";
  static constexpr char ACTION_MENU[] = "action_menu";
  using DataEvent::DataEvent;
};

// A row of a listing list, tapped or, in batch mode, selected. No screen uses it yet.
struct HouseListButtonEvent : DataEvent<std::any> {
  static constexpr char CLICK[] = "HOUSE_LIST_BUTTON_CLICK";
  static constexpr char BATCH_SELECT[] = "BATCH_SELECT_CHANGE";
  using DataEvent::DataEvent;
};

// A picture cell of a post form. It always bubbles.
struct ImageGalleryEvent : EventObject {
  static constexpr char THUMB_CLICK[] = "thumb_click";
  static constexpr char PLUS_CLICK[] = "plus_click";
  static constexpr char REDX_CLICK[] = "red_x_click";
  static constexpr char EMPTY_CAM_ICON[] = "emptyCamIcon";
  ImageGalleryEvent(const QString& type, std::shared_ptr<ImageCubeVO> vo)
      : EventObject(type, true), vo(std::move(vo)) {}
  const std::shared_ptr<ImageCubeVO> vo;
};

// The text that the user sends from the chat's input panel.
struct IMMessageEvent : DataEvent<QString> {
  static constexpr char SEND_MSG[] = "send_msg";
  using DataEvent::DataEvent;
};

// The compression of a picture; on completion with its result.
struct ImageCompressionEvent : DataEvent<std::any> {
  static constexpr char IS_BUSY[] = "IS_BUSY";
  static constexpr char DATA_HAS_PROBLEM[] = "data_has_problem";
  static constexpr char LOADER_IOERROR[] = "loader_ioerror";
  static constexpr char FILESTREAM_IOERROR[] = "filestream_ioerror";
  static constexpr char IMAGE_COMPRESSION_COMPLETE[] = "image_compression_complete";
  using DataEvent::DataEvent;
};

// No screen uses it yet.
struct TabChangeEvent : EventObject {
  static constexpr char TAB_CHANGE[] = "TAB_CHANGE";
  using EventObject::EventObject;
  int index = -1;
  QString label;
};

// A long press, with the pressed item.
struct ViewBaseEvent : DataEvent<std::any> {
  static constexpr char MOUSE_LONG_PRESS[] = "mouse_long_press";
  using DataEvent::DataEvent;
};

// A row of the recent messages, with its record.
struct RecentListEvent : DataEvent<std::any> {
  static constexpr char CLICK[] = "recentlist_click";
  static constexpr char RECENT_LIST_ITEM_CLICK[] = "recent_list_item_click";
  using DataEvent::DataEvent;
};

struct ReplyListEvent : DataEvent<std::any> {
  static constexpr char ONLISTCLICK[] = "on_list_click";
  using DataEvent::DataEvent;
};

}  // namespace velmora
