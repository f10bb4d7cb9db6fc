#pragma once

#include "forms/photos/PostTakePhotoController.h"
#include "posting/form/HouseForm.h"
#include "runtime/Scroller.h"
#include "screens/BusyCover.h"
#include "screens/Screen.h"

namespace velmora {

// The screen on which one house post is written, and then published or kept as a draft. It fills in what it can guess,
// and runs the actions that the template binds to its fields.
class PostView : public Screen {
 public:
  PostView(const std::shared_ptr<PublicationTypeData>& type, const QString& cateName, int cityID, bool isVip,
           const std::optional<std::shared_ptr<PublishData>>& draft);

  void leave() override;
  void effectComplete() override;

 private:
  // Opening and filling in
  void layOut();
  void analysisTheXML(const PostFormPlan& plan);
  void fail();
  void fillInSurroundings();
  void onKey(KeyEvent&);

  // The template's actions (PostViewActions.cpp)
  void eventsHanlder(FormPart& part, const QString& action);
  void pickChoice(IParm& field);
  void pickFurniture(const IParm& field);
  void pickCommunity();
  void districtTextClickHandler();
  void onDistrictPicked(EventObject& event);
  void setBusiness();
  void clearNegotiable(const QString& key);

  // Publishing and leaving (PostViewPublishing.cpp)
  void onPublicationBtnClick(EventObject&);
  void uploadImgOverHandler(const std::optional<QStringList>& pictures);
  void publishBackHandler();
  void showResult(const PublicationResult& result, const FinishedPost& post);
  void showPostBackPopUp(const QString& text);
  void onSaveBtnClick();
  void onHintGone(EventObject&);
  void closeWindow();
  void uncover();

  const std::shared_ptr<PublicationTypeData> type_;
  const bool isFromDraftBox_;
  const PublishData record_;  // who posts what and where; of a draft also its values
  const std::weak_ptr<View> openedFrom_;

  const std::shared_ptr<Scroller> scroller_ = body->add<Scroller>();
  const std::shared_ptr<PostTakePhoto> mygrid_ = std::make_shared<PostTakePhoto>();
  const std::shared_ptr<HouseForm> form_;
  PostTakePhotoController photos_;
  std::shared_ptr<BusyCover> sending_;

  std::optional<PostSurroundings> surroundings_;
  std::optional<std::pair<Outcome<PublicationResult>, FinishedPost>> answer_;  // waits while another screen is in front
  int areaChoices_ = 0;  // counts them, so that a lookup does not undo a later one
  bool isBuilt_ = false, isPublishDataChanged_ = false;
  Timer giveUp_;
};

}  // namespace velmora
