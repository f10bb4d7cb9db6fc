#pragma once

#include "forms/publication/PublicationTypeData.h"
#include "screens/Screen.h"
#include "ui/component/List.h"

namespace velmora {

struct PostTypeRow;

// The first step of a post: its category. One that has kinds opens in place and shows them.
class PostTypeListView : public Screen {
 public:
  // Whether a post is a member's is decided by its category, whatever the opener says.
  PostTypeListView(bool isVip, const QString& listKey);

 private:
  void showRows();
  void onItemClick(IndexChangeEvent& event);

  const QString listKey_;
  PublicationTypes categories_;
  std::shared_ptr<PublicationTypeData> open_;
  const std::shared_ptr<ListOf<PostTypeRow>> typeListData_;
  const std::shared_ptr<List> typeList_ = body->add<List>();
};

}  // namespace velmora
