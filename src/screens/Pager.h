#pragma once

#include "model/UserSession.h"
#include "runtime/Clock.h"
#include "ui/component/View.h"
#include "ui/lists/PullDropList.h"

namespace velmora {

class Placeholder;

struct Paging {
  // What a refresh reads, and what becomes of the rows that are shown.
  enum Refresh {
    FIRST_PAGE,  // takes their place
    SHOWN_ROWS,  // as many anew, in whole pages: the list keeps its length
    MERGED,      // the first page joins them
  };
  // The page behind which none follows, unless the server tells.
  enum End { SHORT_PAGE, EMPTY_PAGE };

  int pageSize = 20;
  int firstPage = 1;
  QString loading = {};  // beside the wheel, while there are no rows
  QString empty = "暂无数据";
  QString failed = {};      // for a failure that brings no words of the server's; empty: the usual ones
  bool loadsAtOnce = true;  // else it waits for reload(), or for its filter
  QString failedHint = {};  // with every failure; empty: those words, and only while rows are shown
  Refresh refresh = FIRST_PAGE;
  End end = SHORT_PAGE;
};

// The work of a PagedList that is the same for all records. A page costs one call: it is read when the list is opened,
// pulled or scrolled to its end, or at an event of its screen. What comes after its time-out still fills the list. The
// pager drops the answer that a newer first page has overtaken and the rows that it has already, and says so when it
// has no rows to show. As a panel it keeps its request while another screen covers it.
class Pager : public HandleGroup {
 public:
  const std::shared_ptr<PullDropList> list;

  // As by a pull: the rows stay until the new ones have come, and so does his place among them.
  void refresh();
  // The same for what he has not asked for: who reads further down keeps his rows until he is back at the top.
  void refreshAtTop();
  // The rows go at once, and the first page is asked for.
  void reload();
  // The record is gone on the server too: no row that moves up to a page already shown is skipped.
  void remove(const QString& id);
  // He has done something to a record, listed or not: a page on its way may know nothing of it, and is asked for again.
  void outdate() { isOutdated_ = true; }
  bool hasFailed() const { return failure_.has_value(); }
  // For the pages to come.
  void setEmptyText(const QString& text) { paging_.empty = text; }
  // The button below that text does this, where it would load anew.
  void offerWhenEmpty(const QString& caption, std::function<void()> action);

  int count() const { return endOfRows() - firstRow(); }
  // What stands in the place of the rows; empty while there are some, or while they load.
  const QString& notice() const;

 protected:
  using Rows = std::vector<std::shared_ptr<Item>>;
  struct Arrived {
    Rows rows;
    std::optional<bool> more;
  };

  explicit Pager(const Paging& paging);

  // With the prompts. It is there also when the list has let go of it at its end.
  virtual ItemList& data() const = 0;
  virtual HandleTokenPtr tokenFor(int number, int size, bool isFirst) const = 0;
  virtual Arrived read(const HandleToken& token) const = 0;
  virtual void insert(int index, const Rows& rows) = 0;
  // False when they stood in order, or there is none but the server's.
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
  int pages_ = 0;                   // that have come
  bool more_ = false;               // behind them
  bool isOutdated_ = false;         // what is on its way
  int movedUp_ = 0;                 // so many rows of the next page stand on those now
  QSet<QString> removed_;           // since the first page was asked for
  std::optional<Failure> failure_;  // of the last request
  Wanted lost_ = NOTHING;           // what it was for
  double position_ = 0;
  bool isBehind_ = false;   // a refresh waits for the top
  bool isUnasked_ = false;  // the refresh that runs is none of his
  bool hasPicked_ = false;  // since he has asked for one
  Timer tapEnd_;            // an answer waits for it
  const Subscription lineChanged_ = UserSession::instance().onLine([this](bool isUp) { lineChanged(isUp); });
  const Subscription newDay_;
};

}  // namespace velmora
