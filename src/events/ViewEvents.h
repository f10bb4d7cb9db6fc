#pragma once

#include <any>
#include <memory>

#include "runtime/EventDispatcher.h"

namespace velmora {

class ImageCubeVO;
struct VipBrokerData;

// Events that widgets send to the screens around them, such as a tap on a row.
//
// Events of different classes can have the same type: a ChatViewEvent and a MyClientEvent can both be a
// TAB_INDEX_CHANGE. A listener that is made from a method receives only events of the class that the method takes. A
// lambda receives all events of the type, so check the class before a static_cast.

template <class Data>
struct DataEvent : EventObject {
  explicit DataEvent(const QString& type, bool bubbles = false, bool cancelable = false, Data data = {})
      : EventObject(type, bubbles, cancelable), data(std::move(data)) {}
  Data data;
};

// An event whose type and data the sender chooses. No screen uses it yet.
struct ObjectEvent : DataEvent<std::any> {
  using DataEvent::DataEvent;
};

// A target of the share panel was tapped.
struct ShareToAppEvent : DataEvent<std::any> {
  static constexpr char ITEM_CLICK[] = "item_click";
  using DataEvent::DataEvent;
};

// A row or a button of a desk was tapped.
struct ClassifyBtnEvent : DataEvent<std::shared_ptr<VipBrokerData>> {
  static constexpr char CLICK[] = "CLICK_CLASSIFY_BUTTON";
  static constexpr char ITEM_CLICK_ROW[] = "item_click_row";
  static constexpr char SHOW_JJ_VIEW[] = "show_jj_view";
  static constexpr char SHOW_CUSTOMER_VIEW[] = "show_custoner_view";
  using DataEvent::DataEvent;
};

// Base of MyClientEvent. No screen sends a plain ChatViewEvent.
struct ChatViewEvent : EventObject {
  static constexpr char TAB_INDEX_CHANGE[] = "tab_index_change";
  static constexpr char CLICK_FOOTPRINT_LIST[] = "click_footprint_list";
  static constexpr char CLICK_RECOMMEND_LIST[] = "click_recommend_list";
  static constexpr char FRD_AND_RECENT_CHANGE[] = "frd_recent_view_change";
  using EventObject::EventObject;
  int index = 0;
  std::any clickItme;
};

// Sent by MyClientTab when one of its two lists is selected, mostly by a tap (TAB_INDEX_CHANGE). Also sent by the lists
// of customers in trades/crm/leads when a row or the button "设置" (settings) is tapped.
struct MyClientEvent : ChatViewEvent {
  static constexpr char RECOMMEND_SET_BTN_CLICK[] = "recommend_set_btn_click";
  using ChatViewEvent::ChatViewEvent;
};

// An entry of the main screen's menu was tapped. Sent as ACTION_MENU, with the entry's label, but only by ViewBase,
// which no screen uses yet. CLICK_MENU is never sent.
struct IMMenuEvent : DataEvent<QString> {
  static constexpr char CLICK_MENU[] = "click_menu";
  static constexpr char ACTION_MENU[] = "action_menu";
  using DataEvent::DataEvent;
};

// A row in a list of listings was tapped or, in batch mode, selected. No screen uses it yet.
struct HouseListButtonEvent : DataEvent<std::any> {
  static constexpr char CLICK[] = "HOUSE_LIST_BUTTON_CLICK";
  static constexpr char BATCH_SELECT[] = "BATCH_SELECT_CHANGE";
  using DataEvent::DataEvent;
};

// A photo cell of a post form was tapped or, as EMPTY_CAM_ICON, the invitation to add photos. `vo` is the cell's
// record, and null for the invitation. The event always bubbles.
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

// Tells how the compression of a picture is going. ImageCompression sends IS_BUSY to refuse a second picture, and
// IMAGE_COMPRESSION_COMPLETE with the result. ImageCubeVO sends the two without data, when the compression starts and
// ends.
struct ImageCompressionEvent : DataEvent<std::any> {
  static constexpr char IS_BUSY[] = "IS_BUSY";
  static constexpr char DATA_HAS_PROBLEM[] = "data_has_problem";
  static constexpr char LOADER_IOERROR[] = "loader_ioerror";
  static constexpr char FILESTREAM_IOERROR[] = "filestream_ioerror";
  static constexpr char IMAGE_COMPRESSION_COMPLETE[] = "image_compression_complete";
  using DataEvent::DataEvent;
};

// A tab was selected. Carries the tab's index and label. No screen uses it yet.
struct TabChangeEvent : EventObject {
  static constexpr char TAB_CHANGE[] = "TAB_CHANGE";
  using EventObject::EventObject;
  int index = -1;
  QString label;
};

// An item was pressed and held. Carries the item. Sent only by ViewBase, which no screen uses yet.
struct ViewBaseEvent : DataEvent<std::any> {
  static constexpr char MOUSE_LONG_PRESS[] = "mouse_long_press";
  using DataEvent::DataEvent;
};

// A row of the recent messages was tapped. Carries the row's record.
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
