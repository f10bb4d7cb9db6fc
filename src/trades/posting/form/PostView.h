#pragma once

#include "forms/screen/BasePostView.h"
#include "posting/form/ListingForm.h"

namespace velmora {

// The screen on which one house post is written, and then published or kept as a draft. It fills in what it can guess,
// and runs the actions that the template binds to its fields.
class PostView : public BasePostView {
 public:
  PostView(const std::shared_ptr<PublicationTypeData>& type, const QString& cateName, int cityID, bool isVip,
           const std::optional<std::shared_ptr<PublishData>>& draft);

  void leave() override;
  QString leaveQuestion() const override;

 private:
  PostView(const std::shared_ptr<PublicationTypeData>& type, const QString& cateName, const PublishData& record,
           bool isFromDraftBox);

  // Opening and filling in
  void analysisTheXML(const PostFormPlan& plan);
  void fail();
  void fillInSurroundings();
  // By itself: that is nothing he has written.
  void fillIn(const std::function<void()>& fill);

  // The template's actions (PostViewActions.cpp)
  void eventsHanlder(FormPart& part, const QString& action);
  void pickFurniture(const IParm& field);
  void pickCommunity();
  void districtTextClickHandler();
  void onDistrictPicked(EventObject& event);
  void setBusiness();
  void clearNegotiable(const QString& key);

  // Publishing and leaving (PostViewPublishing.cpp)
  void onPostButtonClick() override;
  PublishData written() const;
  PublishData draft() const override;
  void showResult(const TakenPost& taken);
  void onSaveBtnClick();
  void closeWindow() override;

  const std::shared_ptr<PublicationTypeData> type_;
  const bool isFromDraftBox_;
  const PublishData record_;  // who posts what and where; of a draft also its values

  const std::shared_ptr<ListingForm> form_;

  std::optional<PostSurroundings> surroundings_;
  int areaChoices_ = 0;  // counts them, so that a lookup does not undo a later one
  bool isBuilt_ = false;
  PublishData stored_;  // what is written, as far as it need not be saved
  Timer giveUp_;
};

}  // namespace velmora
