#pragma once

#include "screens/ColumnScreen.h"
#include "screens/detail/DetailRows.h"

namespace velmora {

// The base of the screens that show one post of a member, a merchant with a paid membership.
class PostDetailScreen : public ColumnScreen {
 protected:
  using Action = std::function<void()>;

  // The post's title heads the page, and a tap on it calls openPage().
  PostDetailScreen(const QString& header, const QString& postTitle);

  virtual void openPage() = 0;
  void setPostTitle(const QString& title);

  static std::shared_ptr<DetailRow> addRefreshRow(VGroup& block, const QString& caption, Action refresh);
  // Adds a row that calls `share` when it is tapped. At first, the row has a mark that says "new". The first tap
  // removes the mark for good, since it is stored under `key`.
  void addShareRow(const QString& caption, const char* key, Action share);

 private:
  std::shared_ptr<Label> postTitle_;
};

}  // namespace velmora
