#pragma once

#include "car/form/CarForm.h"
#include "forms/screen/BasePostView.h"

namespace velmora {

// The form for a new car post, for one from the draft box, and for editing a published one. The first page has the
// fields that must be filled in, the second page the others.
class CarPostView : public BasePostView {
 public:
  static constexpr int MAX_IMAGE_COUNT = 16;

  // `record` has the user, the category and the city and, for a draft, the stored input. To edit a published post, pass
  // its id as `infoId`.
  CarPostView(const PublishData& record, bool isFromDraftBox, const std::optional<QString>& infoId = {});

  void leave() override;
  // Returns an empty text (no question) if nothing new was entered, and for a published post, which gets no draft.
  QString leaveQuestion() const override { return infoId_ || !isEdited() ? "" : KEEP_DRAFT; }

 private:
  // Loading the form, and switching between its two pages (required rows, details)
  void addButtons();
  PendingRequest& loadQuota();
  void updateQuota();
  void loadTemplet();
  void analysisTemplet(const FormPlan& plan);
  void askWhoPosts();
  // Calls `fill` to enter values for the dealer, such as the contact. If the dealer has entered nothing yet, these
  // values do not count as edits, and the form can be left without a question about a draft. Does nothing once the post
  // was submitted.
  void fillIn(const std::function<void()>& fill);
  void loadPost();
  void showPost();
  void giveUp(const QString& text);
  QStringList written() const { return form_->entries() + pictureGrid->getVOsByLocalUrl(); }
  bool isEdited() const { return written() != stored_; }
  bool hasChosenCity() const { return !record_.isVIP && !infoId_; }
  void showPage(bool required);
  void scrollToChild(const Element& row);

  // Actions that the form's template assigns to events of the fields (CarPostViewActions.cpp)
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

  PublishData record_;  // the form's initial data: user, category and city; from the draft box also the stored input
  const bool isFromDraftBox_;
  const std::optional<QString> infoId_;
  const QString titleInfo_ = headerBar->title();
  std::optional<StoredCarPost> post_;  // the edited post as the site has it; nullopt until it is read

  const std::shared_ptr<CarForm> form_ = vGroup->add<CarForm>();
  std::shared_ptr<PhotoUploads> licenceUploads_;
  CarPostQuota quota_;
  bool showsRequired_ = true;
  bool isSubmitted_ = false;
  QStringList stored_;  // the input as last saved, published or filled in by the app; isEdited() compares with it
  FormPlan plan_;
  // Finds out which values of a published post the dealer has edited. After a failed attempt to save, the site may have
  // the old or the new values, so the input is compared with both.
  Edited<QStringList> written_;
  double place_ = 0;  // how far the page of the required rows is scrolled
};

}  // namespace velmora
