#pragma once

#include "model/UserSession.h"
#include "runtime/Clock.h"
#include "ui/component/View.h"
#include "ui/lists/PullDropList.h"

namespace velmora {

class Placeholder;

struct Paging {
  // The rows that a refresh reads, and what happens to those that are shown.
  enum Refresh {
    FIRST_PAGE,  // reads the first page, which replaces the rows
    SHOWN_ROWS,  // reads as many rows as the list has, in whole pages, so that the list keeps its length
    MERGED,      // reads the first page, and keeps the older rows below it
  };
  // Which page is the last, if the server does not say. SHORT_PAGE: the first page with fewer rows than pageSize.
  // EMPTY_PAGE: the first page without rows.
  enum End { SHORT_PAGE, EMPTY_PAGE };

  int pageSize = 20;
  int firstPage = 1;
  QString loading = {};  // the text shown with the busy wheel while there are no rows
  QString empty = "暂无数据";
  // The text after a failure if the server has sent none. If this is empty, the usual text for the failure's code is
  // shown.
  QString failed = {};
  bool loadsAtOnce = true;  // if false, nothing is loaded until the screen asks for it, for example by setFilter()
  // The text of the hint after a failure, if the server has sent none. With this text, the hint appears even if the
  // list has no rows. If it is empty, the hint shows `failed`, and appears only if the list has rows.
  QString failedHint = {};
  Refresh refresh = FIRST_PAGE;
  End end = SHORT_PAGE;
};

// The part of PagedList that does not depend on the type of the records. It loads the rows page by page:
//
// - A page is loaded when the list is opened, pulled down or scrolled to its end, on a new day, or when the screen asks
//   for it.
// - A page that could not be loaded is requested again when the connection to the IM server is back.
// - An answer that comes after its time-out still fills the list, unless it is outdated by then.
// - Loading goes on while another screen covers the list.
// - If there are no rows, a text says why.
class Pager : public HandleGroup {
 public:
  const std::shared_ptr<PullDropList> list;

  // Loads the list again, as if the merchant had pulled it down. The old rows stay until the new ones have come, and
  // the merchant keeps their place in the list.
  void refresh();
  // Refreshes without user input: at once if the list is at its top, otherwise when the merchant is back there.
  void refreshAtTop();
  // Removes all rows at once and reads the first page.
  void reload();
  // Call it when a record was deleted on the server. Removes its row, and makes sure that the next page skips no
  // record.
  void remove(const QString& id);
  // Call it when the merchant has changed a record, listed or not. A page that is being read may lack the change, and
  // is then read again.
  void outdate() { isOutdated_ = true; }
  bool hasFailed() const { return failure_.has_value(); }
  // Sets the text for a list without rows. If such a text is shown already, it changes with the next request.
  void setEmptyText(const QString& text) { paging_.empty = text; }
  // Sets the caption and the action of the button below the text of an empty list. By default, it loads the list anew.
  void offerWhenEmpty(const QString& caption, std::function<void()> action);

  int count() const { return endOfRows() - firstRow(); }
  // Returns the text that is shown in place of the rows, such as why there are none; empty if there is no such text.
  const QString& notice() const;

 protected:
  using Rows = std::vector<std::shared_ptr<Item>>;
  struct Arrived {
    Rows rows;
    std::optional<bool> more;
  };

  explicit Pager(const Paging& paging);

  // Returns all records, and the rows with prompts that PullDropList adds, such as "loading". They are not stored in
  // `list`, so this function may be called even after `list` was destroyed.
  virtual ItemList& data() const = 0;
  virtual HandleTokenPtr tokenFor(int number, int size, bool isFirst) const = 0;
  virtual Arrived read(const HandleToken& token) const = 0;
  virtual void insert(int index, const Rows& rows) = 0;
  // Sorts the rows. Returns false if they were in order, or if the list keeps the server's order.
  virtual bool sort(Rows& rows) const = 0;
  virtual void shown(const HandleToken& token) = 0;
  virtual void tapped(const std::shared_ptr<Item>& record) = 0;

  Rows rows() const;
  std::shared_ptr<Item> rowWith(const QString& id) const;
  void putFirst(const std::shared_ptr<Item>& record);
  void creationComplete() override;

 private:
  enum Wanted { NOTHING, FIRST_PAGE, NEXT_PAGE };

  QString idOf(const Item& record) const { return list->list->idOf(record); }
  bool isPrompt(int index) const;
  int firstRow() const { return isPrompt(0); }
  int endOfRows() const;
  int indexOf(const QString& id) const;

  void loadNext();
  void request(Wanted wanted, int page);
  void dropRequest();
  void lineChanged(bool isUp);
  void afterTap(std::function<void()> run);
  void take(Wanted wanted, int page, int pagesAsked, const HandleToken& token);
  Rows unseenAmong(const Rows& rows) const;
  void removeRows();
  bool leavesRoom();
  void fail(Wanted wanted, const Failure& failure);
  void showState();
  void onPlaceholderButton();
  void onScroll(EventObject&);
  void onTap(IndexChangeEvent& event);

  Paging paging_;
  const std::shared_ptr<Placeholder> placeholder_;
  QString emptyCaption_;
  std::function<void()> emptyAction_;
  Wanted wanted_ = NOTHING;
  bool started_ = false;
  int pages_ = 0;            // number of pages read so far
  bool more_ = false;        // whether more pages follow
  bool isOutdated_ = false;  // a record was changed since the last request, see outdate()
  // Number of records that have moved from the next page to an earlier one at the server, because records were deleted.
  int movedUp_ = 0;
  QSet<QString> removed_;           // ids of the records removed since the last refresh began
  std::optional<Failure> failure_;  // of the last request
  Wanted lost_ = NOTHING;           // what the failed request was for
  double position_ = 0;
  bool isBehind_ = false;   // a refresh waits until the merchant is back at the top
  bool isUnasked_ = false;  // the merchant has not asked for the running refresh
  bool hasPicked_ = false;  // the merchant has tapped a row since the last refresh began
  Timer tapEnd_;            // delays an answer while a finger is on a row: new rows could push it away
  const Subscription lineChanged_ = UserSession::instance().onLine([this](bool isUp) { lineChanged(isUp); });
  const Subscription newDay_;
};

}  // namespace velmora
