/*
 * Runs the urgent post form from its first filling to its publication. The constructor builds the
 * inputs, fills in the last contact, and then asks for a stored draft of the selected kind, which
 * replaces the contact only if the dealer has changed nothing meanwhile. Two snapshots steer this:
 * given_ shows whether the contact was touched, and stored_ whether there is anything to save.
 * Both are compared with what draft() and contact() read from the inputs. Publishing passes
 * judge() first, then hands the post and its photo uploads to the model, and closes the form on
 * success.
 */
#include "car/board/form/JJPublishView.h"

#include "car/Reports.h"
#include "runtime/Stage.h"
#include "screens/Columns.h"
#include "screens/detail/DetailRows.h"
#include "sql/proxy/PublishProxy.h"
#include "ui/alerts/Hints.h"

namespace velmora {
namespace {

constexpr int MOST_URGENT_PHOTOS = 4, MOST_URGENT_CHARS = 200, MOST_NAME_CHARS = 5, URGENT_FONT = 32;
constexpr double AREA_HEIGHT = 300, AREA_PADDING = 30, AREA_FRAME_INSET = 10, FIELD_CAPTION_WIDTH = 160,
                 FIELD_HEIGHT = 80, ABOVE_KEYBOARD = 150;
constexpr QRgb URGENT_INK = 0x40352D;
constexpr char IDEOGRAPHS[] = "一-龥";
constexpr Style CONTACT_INPUT{.fontFamily = fonts::LIGHT, .fontSize = URGENT_FONT, .fontColor = URGENT_INK};
constexpr Style CONTACT_CITY{.color = URGENT_INK, .size = URGENT_FONT, .fontName = fonts::LIGHT, .maxLines = 1};

PhotoRules urgentPhotoRules() {
  return {.uid = UserInfo::getInstance().selfUid, .uploadAtOnce = true, .onStored = [] {
            ReportLog::report(CarReportLogData::UPLAOD_IMAGE_JJ_SUCCESS);
          }};
}

// The handler keeps a reference to the mark, so the mark must live as long as the field.
void hideOnTap(Element& field, ErrorTipsForCar& errorTip) {
  field.addEventListener(TouchEvent::CLICK, [&errorTip](EventObject&) { errorTip.setShown(false); });
}

}  // namespace

JJPublishView::JJPublishView(const UrgentKind& first)
    : BasePostView({}, MOST_URGENT_PHOTOS, urgentPhotoRules()),
      tab_(headerBar->add<MySelectListTab>("发布", first, [this] { showKind(), goOnWithLeft(); })) {
  addTextArea();
  addContact();
  fillIn(JJPublishViewModel::lastContact());
  askCount();
  goOnWithLeft();
}

// Puts a post into the inputs and makes the result the new starting point for comparisons. The
// kind is not taken from `post`; it stays as the tab has it.
void JJPublishView::fillIn(const PublishData& post) {
  text_.value->setText(post.description);
  cityId_ = post.cityId;
  city_.value->setText(post.cateName);
  name_.value->setText(post.contacts);
  tel_.value->setText(post.phone);
  pictureGrid->restoreDraft(post.imageURL);
  showKind();
  // Both snapshots are read back from the form, after all inputs are set. Taken earlier, they
  // would differ from an untouched form, which would then look edited.
  given_ = contact();
  stored_ = draft();
}

void JJPublishView::goOnWithLeft() {
  // Update the stored draft first: if the merchant has emptied the form, keepUnsaved() deletes the draft. Without this
  // step, the request below would fill in the emptied form again.
  keepUnsaved();
  // Having no draft is an ordinary case, so a failure just leaves the form as it is.
  ask(JJPublishEvents::GET_LEFT_POST, tab_->kind().code, Cover::NONE, [this](const PublishData& left) {
    // The answer may come after the dealer has started to type. Their input then wins, and the
    // draft stays in the store.
    if (isBegun() || contact() != given_) return;
    // The id must be set before fillIn(), because both snapshots contain it. In the other order,
    // the next comparison would find a difference in an untouched form.
    draftId_ = left.msgId;
    fillIn(left);
  }).orElse([](const Failure&) {});
}

// Stores the input as a draft if it has a text or a photo, and otherwise deletes the stored draft. The contact alone is
// not worth a draft, because it is quickly typed again.
bool JJPublishView::keepUnsaved() {
  // draft() includes the kind, so a switch of the tab is a difference too: a post that has been
  // begun is then stored again, under the new kind.
  if (draft() == stored_) return true;
  PublishProxy& drafts = PublishProxy::getInstance();
  const bool isKept = isBegun() ? drafts.insertPublishData(draft()) : drafts.deletePublishInfo(draftId_);
  // After a failed write stored_ keeps its old value, so the next call tries again.
  if (isKept) stored_ = draft();
  return isKept;
}

void JJPublishView::addTextArea() {
  const auto sheet = vGroup->add<Group>();
  sheet->fillWidth(AREA_HEIGHT);
  sheet->setBackgroundColor(0xFFFFFF);
  // The mark is added after the text area and therefore lies in front of it.
  text_ = {sheet->add<IMTextArea>(), sheet->add<ErrorTipsForCar>()};
  text_.value->fillParent();
  text_.value->setPadding(QMarginsF() + AREA_PADDING);
  text_.value->im_FontSize(URGENT_FONT);
  text_.value->im_FontColor(URGENT_INK);
  // This prompt stands until askCount() has its answer, and then gives way to the number of posts
  // left.
  text_.value->setPrompt(QString("请填写车型、车况和价格（%1字以内）").arg(MOST_URGENT_CHARS));
  text_.value->setRule(&TextRules::maxChars, MOST_URGENT_CHARS);
  text_.errorTip->setSides(AREA_FRAME_INSET);
  text_.errorTip->setTop(AREA_FRAME_INSET);
  text_.errorTip->setBottom(AREA_FRAME_INSET);
  hideOnTap(*sheet, *text_.errorTip);
}

void JJPublishView::addContact() {
  const auto block = addColumn(*vGroup);
  const auto cityRow = block->add<DetailEntryRow>("发布城市", [this] { chooseCity(); });
  city_ = {cityRow->state, std::make_shared<ErrorTipsForCar>("请选择城市")};
  city_.value->setStyle(CONTACT_CITY);
  // Inserting the mark at the label's own index puts it directly before the city's name.
  cityRow->addElementAt(city_.errorTip, cityRow->childIndex(city_.value.get()));
  hideOnTap(*cityRow, *city_.errorTip);
  name_ = addInput(*block, "联系人", "请输入姓名", "5个汉字以内");
  // On iOS nothing limits the characters while typing, so there the name is checked only in
  // judge().
  if (!isIOS) name_.value->setRestrict(IDEOGRAPHS);
  tel_ = addInput(*block, "手机号码", "请输入手机号码", "11位手机号");
  tel_.value->setSoftKeyboardType("number");
  if (!isIOS) makeRoomForKeyboard(*block);
}

JJPublishView::Field<TextInput> JJPublishView::addInput(VGroup& block, const QString& caption, const QString& prompt,
                                                        const QString& errorWords) {
  const auto row = block.add<DetailRow>(caption);
  row->caption->setWidth(FIELD_CAPTION_WIDTH);
  const Field<TextInput> field{row->add<TextInput>(CONTACT_INPUT, prompt), row->add<ErrorTipsForCar>(errorWords)};
  field.value->fillWidth(FIELD_HEIGHT);
  // A tap anywhere in the row, such as on its caption, puts the cursor into the input.
  row->addEventListener(TouchEvent::CLICK, [&input = *field.value](EventObject&) { input.setFocus(); });
  hideOnTap(*row, *field.errorTip);
  return field;
}

void JJPublishView::makeRoomForKeyboard(VGroup& block) {
  // Only the contact block asks for room, since the text area lies above it. The end of the
  // keyboard is heard on the whole form, and puts the scroller back to 0.
  block.addEventListener(Stage::SOFT_KEYBOARD_ACTIVATE,
                         [this](EventObject&) { scroller->setTop(-ABOVE_KEYBOARD - headerBar->headBarHeight); });
  addEventListener(Stage::SOFT_KEYBOARD_DEACTIVATE, [this](EventObject&) { scroller->setTop(0); });
}

void JJPublishView::showKind() {
  // Photos added for a car for sale stay visible after a switch to wanted cars, because they
  // remain part of the post. Without photos, the grid is hidden there.
  pictureGrid->setShown(tab_->kind().isSell() || !pictureGrid->getVOsByLocalUrl().isEmpty());
}

void JJPublishView::askCount() {
  ask(CarQuickBusinessListEvent::GET_PUBLISH_COUNT, {}, Cover::NONE, [this](int left) {
    publishCount_ = left;
    text_.value->setPrompt(QString("您还可以发布%1条信息").arg(left));
  }).orElse([](const Failure& failure) {
    // After a failure publishCount_ keeps its value, at first 10, so a missing answer does not
    // stop the dealer from publishing.
    if (failure.code == ResultCode::FAIL_NETWORK) showWarning(UrgentWords::NO_COUNT);
  });
}

void JJPublishView::chooseCity() {
  const auto chosen = [this](const CityChoice& choice) {
    cityId_ = choice.city.id.toInt();
    city_.value->setText(choice.city.text);
  };
  // The chooser is created at the first tap and reused afterwards. It offers no entry for all
  // cities, as a post belongs to one city.
  if (!loclChooseView_)
    loclChooseView_ = std::make_shared<LocalChooseView>(CityOptions{.includeAll = false}, bound(chosen));
  loclChooseView_->show();
}

// Publishing

std::optional<JJPublishView::Fault> JJPublishView::judge() const {
  // A phone number is a 1, then 3, 4, 5 or 8, then nine digits: 11 in all. The anchors refuse a
  // twelfth digit and even a line break at the end.
  static const QRegularExpression ideograph(QString("[%1]").arg(IDEOGRAPHS)), mobile(R"(\A1[3458][0-9]{9}\z)");
  const QString &text = text_.value->text(), &name = name_.value->text(), &tel = tel_.value->text();
  // The checks follow the form from top to bottom, and the first fault ends them, so one hint and
  // at most one mark appear per tap. Blanks alone count as no text here, though isBegun() takes
  // them for input.
  if (text.trimmed().isEmpty()) return Fault{"您还没有输入发布内容", text_.errorTip.get()};
  if (text.size() > MOST_URGENT_CHARS) return Fault{"内容字符已超出上限", text_.errorTip.get()};
  if (city_.value->text().isEmpty()) return Fault{"您还没有选择发布城市", city_.errorTip.get()};
  if (name.isEmpty()) return Fault{"您还没有输入姓名", name_.errorTip.get()};
  if (!name.contains(ideograph) || name.size() > MOST_NAME_CHARS)
    return Fault{"请输入汉字（5个字以内）", name_.errorTip.get()};
  if (tel.isEmpty()) return Fault{"您还没有输入手机号码", tel_.errorTip.get()};
  if (!tel.contains(mobile)) return Fault{"请输入有效的手机号码", tel_.errorTip.get()};
  // No input is to blame for this fault, so it has no mark, and onPostButtonClick() must test for
  // null.
  if (publishCount_ <= 0) return Fault{UrgentWords::NO_POSTS_LEFT, nullptr};
  return std::nullopt;
}

void JJPublishView::onPostButtonClick() {
  // Undoes the shift for the keyboard, so that a mark appears with the form in its normal place.
  scroller->setTop(0);
  ReportLog::report(CarReportLogData::PUBLISH_BTN_CLICK);
  if (const std::optional<Fault> fault = judge()) {
    if (fault->mark) fault->mark->setShown(true);
    return showWarning(fault->hint);
  }
  const PostOrigin here = origin([this] { return draft(); }, stored_);
  // One snapshot serves both as the values to send and as the draft that the model tracks, so the
  // two agree.
  const PublishData post = draft();
  ask(JJPublishEvents::PUBLISH_INFO, {post, pictureTaker.uploads(), post, here}, Cover::BUSY, [this] { close(); });
}

PublishData JJPublishView::draft() const {
  PublishData draft;
  draft.msgId = draftId_;
  draft.uid = UserInfo::getInstance().selfUid;
  draft.type = PostCategory::URGENT;
  // Stored as text, because leftPost() looks for a draft by comparing this field with the code's
  // digits.
  draft.data = QString::number(tab_->kind().code);
  draft.description = text_.value->text();
  draft.cityId = cityId_;
  // For urgent posts this field carries the city's name; fillIn() reads it back in the same way.
  draft.cateName = city_.value->text();
  draft.contacts = name_.value->text();
  draft.phone = tel_.value->text();
  draft.imageURL = pictureGrid->toDraft();
  return draft;
}

PublishData JJPublishView::contact() const {
  // Without kind, text and photos, a switch of the tab or a typed text does not count as a change
  // of the contact. The draft's id stays in the comparison.
  PublishData contact = draft();
  contact.data = contact.description = contact.imageURL = "";
  return contact;
}

}  // namespace velmora
