#pragma once

#include "forms/screen/BasePostView.h"
#include "posting/form/ListingForm.h"

namespace velmora {

// The screen with the form for a house post, which the merchant publishes or saves as a draft.
class PostView : public BasePostView {
 public:
  PostView(const std::shared_ptr<PublicationTypeData>& type, const QString& cateName, int cityID, bool isVip,
           const std::optional<std::shared_ptr<PublishData>>& draft);

  void leave() override;
  QString leaveQuestion() const override;

 private:
  PostView(const std::shared_ptr<PublicationTypeData>& type, const QString& cateName, const PublishData& record,
           bool isFromDraftBox);

  // Building the form and filling in known values
  void analysisTheXML(const PostFormPlan& plan);
  void fail();
  void fillInSurroundings();
  // Calls `fill`, which fills in fields automatically. These values alone do not count as unsaved input, so that the
  // merchant can still leave the form without a question.
  void fillIn(const std::function<void()>& fill);

  // Actions that the form's template assigns to events of the fields (PostViewActions.cpp)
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
  const PublishData record_;  // the opened draft; for a new post, a record that has its user, category and city

  const std::shared_ptr<ListingForm> form_;

  std::optional<PostSurroundings> surroundings_;
  int areaChoices_ = 0;  // counts changes of the area, so that the answer to an older lookup is ignored
  bool isBuilt_ = false;
  // The content of the form when it was last saved, sent to be published, or filled in by the app. If the content is
  // different when the merchant leaves, they are asked whether to save a draft.
  PublishData stored_;
  Timer giveUp_;
};

}  // namespace velmora
