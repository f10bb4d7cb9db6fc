#pragma once

#include "screens/ColumnScreen.h"
#include "screens/detail/DetailRows.h"

namespace velmora {

// What the screens of one post of a member have in common.
class PostDetailScreen : public ColumnScreen {
 protected:
  using Action = std::function<void()>;

  // The post's title heads the page, and a tap on it calls openPage().
  PostDetailScreen(const QString& header, const QString& postTitle);

  virtual void openPage() = 0;
  void setPostTitle(const QString& title);

  static std::shared_ptr<DetailRow> addRefreshRow(VGroup& block, const QString& caption, Action refresh);
  // It is marked as new until its first tap, which is stored under the key.
  void addShareRow(const QString& caption, const char* key, Action share);

 private:
  std::shared_ptr<Label> postTitle_;
};

}  // namespace velmora
