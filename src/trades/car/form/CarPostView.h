#pragma once

#include "car/form/CarForm.h"
#include "forms/screen/BasePostView.h"

namespace velmora {

// The screen on which a car is offered: a new post, one from the draft box, or one that the site has and that is
// edited. Its rows stand on two pages, those that must be filled in and the details.
class CarPostView : public BasePostView {
 public:
  static constexpr int MAX_IMAGE_COUNT = 16;

  // Of a draft the record also has the values. With an infoId the post of that id is edited.
  CarPostView(const PublishData& record, bool isFromDraftBox, const std::optional<QString>& infoId = {});

  void leave() override;
  // What the site has already gets no draft.
  QString leaveQuestion() const override { return infoId_ || !isEdited() ? "" : KEEP_DRAFT; }

 private:
  // Opening, and the two pages
  void addButtons();
  PendingRequest& loadQuota();
  void updateQuota();
  void loadTemplet();
  void analysisTemplet(const FormPlan& plan);
  void askWhoPosts();
  // By itself: that is nothing he has written.
  void fillIn(const std::function<void()>& fill);
  void loadPost();
  void showPost();
  void giveUp(const QString& text);
  QStringList written() const { return form_->entries() + pictureGrid->getVOsByLocalUrl(); }
  bool isEdited() const { return written() != stored_; }
  bool hasChosenCity() const { return !record_.isVIP && !infoId_; }
  void showPage(bool required);
  void scrollToChild(const Element& row);

  // The template's actions (CarPostViewActions.cpp)
  void eventsHandler(FormPart& part, const QString& action);
  void pickFromList(IParm& field, const QString& title, const QList<UnitParaControlValues>& choices);
  void pickDependent(IParm& field, int parentId, const QString& title);
  void loadModel(const QString& text, int instanceId);
  void pickLicence(ParmUploadImageComponent& field);

  // Publishing and drafts (CarPostViewPublishing.cpp)
  void onPostButtonClick() override;
  void publish(bool isPaid);
  void addEdits(FinishedCarPost& post);
  void showTaken(const QString& words);
  void offerToDropLicence();
  void saveDataToDraft();
  PublishData draft() const override;

  PublishData record_;  // who posts what and where
  const bool isFromDraftBox_;
  const std::optional<QString> infoId_;
  const QString titleInfo_ = headerBar->title();
  std::optional<StoredCarPost> post_;  // the one that is edited, as the site has it

  const std::shared_ptr<CarForm> form_ = vGroup->add<CarForm>();
  std::shared_ptr<PhotoUploads> licenceUploads_;
  CarPostQuota quota_;
  bool showsRequired_ = true;
  bool isSubmitted_ = false;
  QStringList stored_;  // what is written, as far as it need not be saved
  FormPlan plan_;
  Edited<QStringList> written_;  // into the post that is edited
  double place_ = 0;             // how far the page of the required rows is scrolled
};

}  // namespace velmora
