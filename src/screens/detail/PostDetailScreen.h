#pragma once

#include "screens/Screen.h"
#include "screens/detail/DetailRows.h"

namespace velmora {

// What the screens of one post of a member are made of: blocks of rows on a page that scrolls, in the order in which
// they are added.
class PostDetailScreen : public Screen {
 protected:
  using Action = std::function<void()>;

  // The post's title heads the page, and a tap on it calls openPage().
  PostDetailScreen(const QString& header, const QString& postTitle);

  virtual void openPage() = 0;
  void setPostTitle(const QString& title);

  std::shared_ptr<VGroup> addBlock() { return addBlock(*page_); }
  static std::shared_ptr<VGroup> addBlock(VGroup& parent);
  static std::shared_ptr<DetailRow> addRefreshRow(VGroup& block, const QString& caption, Action refresh);
  // It is marked as new until its first tap, which is stored under the key.
  void addShareRow(const QString& caption, const char* key, Action share);
  void addDeleteButton(const QString& caption, Action remove);

 private:
  const std::shared_ptr<VGroup> page_ = std::make_shared<VGroup>();
  std::shared_ptr<Label> postTitle_;
};

}  // namespace velmora
