#pragma once

#include "screens/Screen.h"
#include "screens/ScreenOpener.h"
#include "ui/component/ViewNavigator.h"
#include "ui/lists/EditableList.h"

namespace velmora {

// The screen for a list of customers: visitors, recommended customers or selected customers. The rows can be deleted.
// If there are none, the screen shows advice.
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

  // Loads the rows. Waits while the merchant does not see this screen, because loaded rows count as seen, and while
  // they are editing the list.
  void loadInFront();

 protected:
  static constexpr char NO_CHAT[] = "无法进入聊天窗口，请稍后";

  explicit LeadListScreen(const Kind& kind);

  void addedToStage() override;
  virtual void load() = 0;
  void addHelp(const Request<>& request);
  void showEmpty(bool isEmpty) { empty_->setVisible(isEmpty); }
  // Adds the customer to the contacts, unless they are there already, and then calls `goOn`. Shows a hint if that
  // fails.
  void withContact(const QString& uid, const std::function<void()>& goOn);

  const std::shared_ptr<EditableList> list;
  std::shared_ptr<Label> advice;

 private:
  void toggleEditing();
  void onActivate(EventObject&) { catchUp(); }
  void catchUp();

  const Kind kind_;
  bool isBehind_ = false;  // whether the rows must be loaded again, for example because of news
  const std::shared_ptr<VGroup> empty_;
};

// A list screen for one type of row. `Row` derives from LeadRow, and has a type Record. Its static functions idOf() and
// uidOf() return the id of a record, and the uid of the record's customer.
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

// Opens the screen of a LeadList. If the screen is open already, it stays where it is, even below another one, and only
// loads its rows again.
template <class List>
class LeadListController : public ScreenOpener {
 public:
  void showListView() {
    const auto former = ViewNavigator::instance().getViewByClass<List>();
    former ? former->loadInFront() : open<List>();
  }
};

}  // namespace velmora
