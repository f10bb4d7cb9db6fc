#pragma once

#include "forms/publication/PublicationTypeData.h"
#include "screens/Screen.h"
#include "ui/component/List.h"

namespace velmora {

struct PostTypeRow;

// The screen to select the category of a new post. A tap on a category that has subcategories shows them below it.
class PostTypeListView : public Screen {
 public:
  // `isVip` is ignored: the selected category decides whether the merchant posts as a member.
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
