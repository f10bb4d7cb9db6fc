#pragma once

#include "forms/publication/PublicationTypeData.h"
#include "model/PostForm.h"
#include "posting/SignRow.h"
#include "screens/Screen.h"
#include "ui/lists/ClassifyList.h"

namespace velmora {

// The screen to select the city of a new post. The form opens on top of it. A membership is bought for a city, so
// members skip this screen for the categories of their membership.
class PostCityView : public Screen {
 public:
  PostCityView(const QString& listKey, const std::shared_ptr<PublicationTypeData>& category, bool isVip);

 private:
  void showCities(const std::vector<DispLocal>& cities);
  void onCityTap(IndexChangeEvent& event);

  const std::function<void(int cityId)> openForm_;
  std::optional<int> locationId_;
  std::shared_ptr<SignRow> located_;
  std::shared_ptr<List> cities_;  // in the server's order
};

}  // namespace velmora
