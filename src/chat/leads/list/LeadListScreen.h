#pragma once

#include "screens/Screen.h"
#include "screens/ScreenOpener.h"
#include "ui/component/ViewNavigator.h"
#include "ui/lists/EditableList.h"

namespace velmora {

// What the lists of visitors, recommended and selected customers look like: rows that can be deleted, and advice while
// there are none. It loads whenever it comes to the front, and when its feed has news.
class LeadListScreen : public Screen {
 public:
  struct Kind {
    int feed;  // a RecentMessageType
    const char* title;
    const char* icon;
    const char *empty, *advice;
    const char* nothingToEdit;
    const char* editReport;
  };

  // A load takes the news for seen, so under another screen the list waits until it is back.
  void loadInFront();

 protected:
  static constexpr char NO_CHAT[] = "无法进入聊天窗口，请稍后";

  explicit LeadListScreen(const Kind& kind);

  void addedToStage() override;
  virtual void load() = 0;
  void addHelp(const Request<>& request);
  void showEmpty(bool isEmpty) { empty_->setVisible(isEmpty); }
  // Goes on once the customer is among the contacts.
  void withContact(const QString& uid, const std::function<void()>& goOn);

  const std::shared_ptr<EditableList> list;
  std::shared_ptr<Label> advice;

 private:
  void toggleEditing();
  void onActivate(EventObject&) { catchUp(); }
  void catchUp();

  const Kind kind_;
  bool isBehind_ = false;  // the news of its feed
  const std::shared_ptr<VGroup> empty_;
};

// Such a list of one kind of row. Row is a LeadRow that names its Record, and tells the idOf() one and the uidOf() its
// customer.
template <class Row>
class LeadList : public LeadListScreen {
 public:
  using Pointer = std::shared_ptr<typename Row::Record>;
  using Records = std::vector<Pointer>;
  struct Requests {
    ReadRequest<Nothing, Records> load;
    Request<Pointer> chat, remove;
  };

 protected:
  LeadList(const Kind& kind, const Requests& requests) : LeadListScreen(kind), requests_(requests) {
    list->template setRenderer<Row>();
    list->idOf = [](const Item& row) { return Row::idOf(static_cast<const typename Row::Record&>(row)); };
    list->setItems(records_);
    list->onOpen = [this](const auto& item) { open(typed(item)); };
    list->onDelete = [this](const auto& item) {
      ask(requests_.remove, typed(item), Cover::NONE, [this] { load(); }).orSay("删除失败，请重试");
    };
    load();
  }

  virtual void show(const Records& records) {
    records_->setItems(records);
    showEmpty(records.empty());
  }
  virtual void open(const Pointer& record) {
    withContact(Row::uidOf(*record), [this, record] { ask(requests_.chat, record).orSay(NO_CHAT); });
  }

 private:
  void load() final {
    ask(requests_.load, {}, Cover::NONE, [this](const Records& records) { show(records); });
  }
  static Pointer typed(const std::shared_ptr<EditableItem>& item) {
    return std::static_pointer_cast<typename Row::Record>(item);
  }

  const Requests requests_;
  const std::shared_ptr<ListOf<typename Row::Record>> records_ = std::make_shared<ListOf<typename Row::Record>>();
};

// The controller of such a list. There is one screen of it at most, and that stays where it lies.
template <class List>
class LeadListController : public ScreenOpener {
 public:
  void showListView() {
    const auto former = ViewNavigator::instance().getViewByClass<List>();
    former ? former->loadInFront() : open<List>();
  }
};

}  // namespace velmora
