/*
 * Builds a card's fields from CARD_TEXTS and pairs each with the member of CRMCustomerCardVO that
 * it displays. Both show and collect walk these pairs, so the same texts are read and written. The
 * need also has a code, which is kept beside its text in `needCode_`. Call show before collect, or
 * the card receives the form's initial values.
 */
#include "crm/card/CRMCardForm.h"

#include "ui/alerts/InputAlertView.h"
#include "ui/imcomponents/IMTextArea.h"
#include "ui/styles/views/InputStyles.h"
#include "ui/widgets/OptionalButtonsComponent.h"
#include "utils/SmsManager.h"

namespace velmora {
namespace {

constexpr int NOTE_SIZE = 34;
constexpr double NOTE_HEIGHT = 140;
constexpr int BELOW_THE_NUMBER = 2;
constexpr double AIR = 20;  // empty space around the icon in its button

}  // namespace

CRMCardForm::CRMCardForm(std::function<void()> call) {
  setPercentWidth(100);
  setGap(0);
  // This loop must come first, because fieldOf searches the pairs that it creates. A text without
  // a prompt gets no input here.
  for (const CardText& one : CARD_TEXTS) {
    const auto field = texts_.emplace_back(add<CRMField>(one.caption), one.text).first;
    if (one.prompt) field->addInput(views::CustomerEditeTextInputStyle, one.prompt);
  }
  phone_ = fieldOf(&CRMCustomerCardVO::cTel);
  const auto number = phone_->addInput(views::CustomerEditeTextInputStyle, "手机或座机号码");
  number->setSoftKeyboardType("number");
  // Typing removes the mark that checkPhone has set.
  number->addEventListener(EventObject::CHANGE, [this](EventObject&) { phone_->setBorderColor(CRMField::BORDER); });
  callButton_ = phone_->add<CRMIconButton>("resource3_0/crm/callImage.png", std::move(call));
  // The origin goes to index 2, after the first two fields of CARD_TEXTS. It is not among the
  // pairs, so collect leaves the card's origin as it is.
  addElementAt(source_, BELOW_THE_NUMBER);
  need_ = fieldOf(&CRMCustomerCardVO::cNeedContent);
  need_->setChooser([this] { chooseNeed(); });
  const auto note = std::make_shared<IMTextArea>();
  fieldOf(&CRMCustomerCardVO::cRemand)->setInput(note, note);
  note->setPrompt("预算、偏好等");
  note->setHeight(NOTE_HEIGHT);
  note->im_FontSize(NOTE_SIZE);
  note->im_FontColor(FILLED_IN);
}

std::shared_ptr<CRMField> CRMCardForm::fieldOf(QString CRMCustomerCardVO::*text) const {
  // The member must occur in CARD_TEXTS, since the search result is used directly.
  return std::ranges::find(texts_, text, [](const auto& one) { return one.second; })->first;
}

void CRMCardForm::show(const CRMCustomerCardVO& card, bool editing) {
  // The fields get the texts as asShown gives them, while the need's code and the number to call
  // come from the card itself.
  const CRMCustomerCardVO shown = card.asShown();
  for (const auto& [field, text] : texts_) {
    field->setText(shown.*text);
    field->setEditing(editing);
  }
  needCode_ = card.cNeed;
  source_->setText(card.cFromName());
  const bool canCall = SmsManager::canCall(card.cTel);
  callButton_->setShown(canCall);
  // The button has 20 units of empty space around its icon. Taking them off the padding keeps the
  // icon itself at the usual margin.
  phone_->setPaddingRight(CRMField::MARGIN - (canCall ? AIR : 0));
}

void CRMCardForm::collect(CRMCustomerCardVO& card) const {
  // Overwrites only the paired texts and the need, so pass a copy of the full card to keep its
  // other members.
  for (const auto& [field, text] : texts_) card.*text = field->text();
  // A name of nothing but spaces becomes empty; other names keep their spaces.
  if (card.cName.trimmed().isEmpty()) card.cName.clear();
  card.cNeed = needCode_;
}

bool CRMCardForm::checkPhone() {
  const bool isGiven = !phone_->text().isEmpty();
  phone_->setBorderColor(isGiven ? CRMField::BORDER : CRMField::WRONG_BORDER);
  return isGiven;
}

void CRMCardForm::chooseNeed() {
  using namespace CRMCustomerNeedType;
  std::vector<std::pair<int, QString>> needs;
  for (const int need : {HouseQiugou, HouseQiuzu, HouseChushou, HouseChuzu}) needs.emplace_back(need, wordOf(need));
  needs.emplace_back(Manual, "手动填写");
  const auto sheet = std::make_shared<OptionalButtonsComponent>();
  // Choosing to type a need changes nothing yet. Text and code are set together once words have
  // been entered.
  sheet->offer(needs, bound([this](int need) { need == Manual ? askForNeed() : setNeed(need, wordOf(need)); }));
  sheet->show();
}

void CRMCardForm::askForNeed() {
  const auto dialog = std::make_shared<InputAlertView>();
  dialog->okButton->setText("好");
  dialog->initElement({}, bound([this](const QString& text) {
                        const QString need = text.trimmed();
                        // Blank input leaves the previous need and its code in place.
                        if (!need.isEmpty()) setNeed(CRMCustomerNeedType::Manual, need);
                      }));
  PopUpManager::getInstance().showWindow(dialog);
}

void CRMCardForm::setNeed(int need, const QString& text) {
  needCode_ = need;
  need_->setText(text);
}

}  // namespace velmora
