#include "driver/eye/Writings.h"

#include <SQLiteCpp/SQLiteCpp.h>

#include "runtime/Clock.h"
#include "runtime/ListBase.h"
#include "runtime/TextLabel.h"
#include "shell/login/LoginView.h"
#include "sql/SQLConnect.h"
#include "ui/alerts/AlertView.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {
namespace {

// A typed text that disappears from its field must appear elsewhere within this time. An alert that was open at most
// this long before the text disappeared may have asked whether to discard the text.
constexpr qint64 ARRIVAL_MS = 1'500;
constexpr int LEAST_LETTERS = 2, MOST_LETTERS = 30;

// Returns the part of a text by which the text can be found elsewhere: the longest sequence of letters and digits that
// begins with a Chinese character; empty if there is none. Numbers and Latin words occur in too many places.
QString certainPartOf(const QString& text) {
  // \p{Han} also contains some punctuation, so the first character must be a letter as well.
  static const QRegularExpression run("(?=\\p{L})\\p{Han}[\\p{L}\\p{N}]+");
  QString longest;
  for (const auto& match : run.globalMatch(text))
    if (match.capturedLength() > longest.size()) longest = match.captured();
  return longest.size() < LEAST_LETTERS ? QString() : longest.left(MOST_LETTERS);
}

bool carries(const localserver::Call& call, const QString& words) {
  // A value of the call may itself be an encoded form, in which the text is percent-encoded.
  const QByteArray encoded = QUrl::toPercentEncoding(words);
  return call.body.contains(words.toUtf8()) || call.body.contains(encoded) ||
         std::ranges::any_of(call.values,
                             [&](const QString& value) { return value.contains(words) || value.contains(encoded); });
}

bool holds(SqlDatabase& database, const QString& words) {
  if (!database.isOpen()) return false;
  // A database error below counts as "not found". It is the app's task to report the error.
  SQLite::Database& connection = database.connection();
  try {
    SQLite::Statement columns(connection,
                              "SELECT t.name, c.name FROM sqlite_master t, pragma_table_info(t.name) c WHERE t.type = "
                              "'table'");
    while (columns.executeStep()) {
      const std::string table = columns.getColumn(0).getText(), column = columns.getColumn(1).getText();
      SQLite::Statement found(connection, "SELECT 1 FROM \"" + table + "\" WHERE instr(\"" + column + "\", ?) LIMIT 1");
      found.bind(1, words.toStdString());
      if (found.executeStep()) return true;
    }
  } catch (const SQLite::Exception&) {
  }
  return false;
}

bool isOnDisk(const QString& words) {
  SQLConnect& databases = SQLConnect::getInstance();
  return holds(databases.sqlConnect_private(), words) || holds(databases.sqlConnect_public(), words);
}

bool isAsked(const Stage& stage) {
  for (int i = 0; i < stage.numChildren(); ++i) {
    const Element& layer = *stage.childAt(i);
    for (int j = 0; layer.name == "popups" && j < layer.numChildren(); ++j)
      if (dynamic_cast<const AlertView*>(layer.childAt(j).get())) return true;
  }
  return false;
}

// Whether a login is under way. The login form may cover screens with typed texts, which close only when the login
// ends. So if an alert right before the login may have asked whether to discard these texts, that counts until then.
bool isLoggingIn() {
  const auto form = ViewNavigator::instance().getViewByClass<LoginView>();
  return form && form->loggingIn();
}

// Whether the field is visible on its screen, even if another screen covers that screen. False for a field in a hidden
// list row, which the list keeps for later use.
bool isOnItsScreen(const TextField& field) {
  const Element* one = &field;
  while (one && one->visible() && !dynamic_cast<const View*>(one)) one = one->parent();
  return field.stage() && (!one || dynamic_cast<const View*>(one));
}

// Whether the element or one of its children has the words, even on a hidden page of a form. A hidden row of a list
// does not count, since it keeps the texts of its former record.
bool stands(const Element& element, const QString& words, bool isInList = false) {
  if (isInList && !element.visible()) return false;
  isInList = isInList || dynamic_cast<const ListBase*>(&element);
  const auto* const label = dynamic_cast<const TextLabel*>(&element);
  const auto* const field = dynamic_cast<const TextField*>(&element);
  if ((label && label->block().plainText().contains(words)) || (field && field->text().contains(words))) return true;
  for (int i = 0; i < element.numChildren(); ++i)
    if (stands(*element.childAt(i), words, isInList)) return true;
  return false;
}

bool asksBeforeItGoes(const Element& field) {
  for (const Element* one = &field; one; one = one->parent())
    if (const auto* const screen = dynamic_cast<const View*>(one); screen && !screen->leaveQuestion().isEmpty())
      return true;
  return false;
}

}  // namespace

Writings::Writings(Hands& hands, std::function<void(const QString&)> complain)
    : hands_(hands), complain_(std::move(complain)) {
  hands.onType = [this](const auto& field) { onType(field); };
}

void Writings::onType(const std::shared_ptr<TextField>& field) {
  const QString words = field->rules().displayPassword ? QString() : certainPartOf(field->text());
  texts_.remove_if([&](const TextPtr& one) {
    // Forget the texts that the new text replaces: the field's former text, and a text that the merchant has just
    // tapped elsewhere, such as in a list row, to edit it in this field.
    const bool hasLeft = one->gone || one->place != Text::HERE;
    const bool isChanged = hasLeft && hands_.button().contains(one->words) && !field->text().contains(one->words);
    return (one->place == Text::HERE && one->field.lock() == field) || isChanged || one->words == words;
  });
  if (!words.isEmpty())
    texts_.push_back(std::make_shared<Text>(Text{.field = field, .words = words, .isSent = sent_.contains(words)}));
}

void Writings::hear(const localserver::Call& call, const localserver::Fault& fault) {
  if (!fault.reachesService()) return;
  for (const TextPtr& text : texts_) {
    text->isSent = text->isSent || carries(call, text->words);
    if (text->isSent) sent_ += text->words;
  }
}

std::function<void()> Writings::follow(const localserver::Call& call) {
  std::vector<TextPtr> carried;
  for (const TextPtr& text : texts_)
    if (carries(call, text->words)) carried.push_back(text);
  for (const TextPtr& text : carried) {
    // No fault if the same words are on the screen again: then the call has taken them from there.
    const auto screen = screen_.lock();
    if (text->place == Text::GIVEN_UP && !(screen && wordsOn(*screen).contains(text->words)))
      complain_(QString("he has given up \"%1\", and it goes out in %2").arg(text->words, call.name));
    ++text->underWay;
  }
  return [this, carried] {
    for (const TextPtr& text : carried) --text->underWay;
    for (const TextPtr& text : texts_) {
      const bool wasCarried = std::ranges::count(carried, text) > 0;
      if (text->place != Text::KEPT && !(text->gone && wasCarried)) continue;
      text->gone = Clock::instance().ticks();
      text->wentByItself = hands_.areStill();
      text->takenOverBy.reset();
    }
  };
}

void Writings::look(const Stage& stage) {
  screen_ = std::static_pointer_cast<const Element>(stage.shared_from_this());
  const auto alert = alertInFront(stage);
  const bool mayDelete = alert && wordsOn(*alert->prompt).contains("删除");
  if (std::exchange(mayDelete_, mayDelete) && !mayDelete && hands_.button() == "确定")
    for (const TextPtr& text : texts_)
      if (text->place == Text::KEPT && !text->gone) {
        text->gone = Clock::instance().ticks();
        text->wentByItself = false;
      }
  texts_.remove_if([&](const TextPtr& text) { return !follows(stage, *text); });
}

bool Writings::follows(const Stage& stage, Text& text) {
  if (text.place == Text::GIVEN_UP || (text.place == Text::KEPT && !text.gone)) return true;
  const qint64 now = Clock::instance().ticks();
  const auto field = text.field.lock();
  const bool isInField =
      text.place == Text::HERE && field && isOnItsScreen(*field) && field->text().contains(text.words);
  if (isInField) {
    const bool wasAsked = text.asked && now - *text.asked < ARRIVAL_MS;
    if (isAsked(stage) || (wasAsked && isLoggingIn())) text.asked = now;
    text.gone = {};
    text.isOfForm = text.isOfForm || asksBeforeItGoes(*field);
    return true;
  }
  if (!text.gone) {
    if (field && hands_.haveTappedBeside(*field)) return false;
    text.gone = now;
    text.wasAsked = text.asked && now - *text.asked < ARRIVAL_MS;
    text.wentByItself = hands_.areStill();
    text.takenOverBy.reset();
  }
  if (text.underWay > 0 || now - *text.gone < ARRIVAL_MS) {
    // Another form may have taken over the text, and show it now. An alert that is open at the same time counts as a
    // question whether to discard the text.
    text.wasAsked = text.wasAsked || (isAsked(stage) && wordsOn(stage).contains(text.words));
    text.hasArrived = text.hasArrived || stands(stage, text.words);
    const auto screen = ViewNavigator::instance().currentView();
    if (screen && !screen->contains(field.get()) && stands(*screen, text.words)) text.takenOverBy = screen;
    return true;
  }
  if (text.isSent) return false;
  if (isOnDisk(text.words)) {
    // Stop tracking a text that its screen stores by itself on closing, such as a half-written chat message. The
    // merchant may overwrite it later, which would look like a loss.
    if (!text.isOfForm) return false;
    text.place = Text::KEPT;
    text.gone = {};
    return true;
  }
  // The text may have moved to a list row, and the merchant may have scrolled that row out of view since.
  if (stands(stage, text.words) || (text.hasArrived && hands_.haveDragged())) return false;
  // Whether the text was stored on the disk. It is not there any more.
  const bool isKept = text.place == Text::KEPT;
  if (!isKept && text.wasAsked) {
    text.place = Text::GIVEN_UP;
    return true;
  }
  // Not lost if another screen had taken over the text, and has closed since.
  if (!isKept && text.takenOverBy && text.takenOverBy->expired()) return false;
  if ((text.isOfForm && !isKept) || text.wentByItself)
    complain_(QString("what he has typed is nowhere any more: \"%1\"").arg(text.words));
  return false;
}

}  // namespace velmora
