/*
 * Shows a merchant's visits in a paged list, opens one with its note and lets the merchant confirm
 * it. A tap broadcasts SHOW_VISIT, on which the controller opens the detail screen. The screens
 * ask by event name, and the model turns this into web calls. After a confirmation, the detail
 * screen closes itself and the list drops the row without loading again.
 */
#include "Visits.h"

#include "screens/PagedList.h"
#include "screens/RecordRow.h"
#include "screens/Screen.h"
#include "screens/ScreenController.h"
#include "services/calls/WebCalls.h"
#include "services/changes/Changes.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

using namespace VisitEvent;

constexpr double ROW_HEIGHT = 140, MARGIN = PlainRow::MARGIN, SECOND_LINE = 80;

// The label spans the group between both margins. It is returned because its text is set later,
// when the data is there.
std::shared_ptr<Label> addLine(Group& group, const Style& style, double top) {
  const auto line = group.add<Label>(style);
  line->setLeft(MARGIN);
  line->setRight(MARGIN);
  line->setTop(top);
  return line;
}

// The model sends the requests to the server, and reads the answers.
class VisitsModel : public AbstractLogicModel {
 public:
  VisitsModel() {
    serve(GET_VISITS, [this](const PageQuery<>& page, auto answer) {
      web_.get("/visits/list", {{"page", page.number}, {"size", page.size}}).read(pageOf, answer);
    });
    serve(GET_NOTE, [this](const QString& id, auto answer) {
      web_.get("/visits/note", {{"id", id}}).read(&Json::text, answer);
    });
    // Confirming is defined as a change and not served like the two reads, so that the list can
    // hear of it as well as the screen that asked.
    Changes::instance().define(CONFIRM, [this](const QString& id, const auto& reply) {
      web_.post("/visits/confirm", {{"id", id}}).changing().confirm(reply);
    });
  }

 private:
  // A missing value gives an empty page, while a value that is no list gives nullopt.
  static std::optional<Page<Visit>> pageOf(const Json& rows) {
    if (rows.hasValue() && !rows.isList()) return std::nullopt;  // a failure, not an empty list
    Page<Visit> page;
    for (const Json& row : rows.items()) {
      Visit& visit = *page.rows.emplace_back(std::make_shared<Visit>());
      visit.id = row["id"].id();
      visit.customer = row["customer"].text();
      visit.place = row["place"].text();
    }
    return page;
  }

  WebCalls web_;
};

// The merchant sees the visits in this row and in the two screens below.
class VisitRow : public RecordRow<Visit> {
 public:
  VisitRow() : RecordRow(ROW_HEIGHT) {}
  static QString idOf(const Visit& visit) { return visit.id; }

 private:
  void show(const Visit& visit) override {
    customer_->setText(visit.customer);
    place_->setText(visit.place);
  }

  // The base class is constructed before these members, so content exists when they are added to
  // it.
  const std::shared_ptr<Label> customer_ = addLine(*content, styles::BlackLabel_34_title, MARGIN);
  const std::shared_ptr<Label> place_ = addLine(*content, styles::GrayLabel_26, SECOND_LINE);
};

class VisitsView : public Screen {
 public:
  VisitsView() : Screen("看房预约") {
    // The page size goes out with the request, and the server's terms accept only 20.
    visits_ = body->add<PagedList<VisitRow>>(GET_VISITS, Paging{.pageSize = 20, .empty = "暂无预约"});
    visits_->onTap = [](const auto& visit) { Framework::getInstance().broadcast(SHOW_VISIT, visit->id); };
    hear(CONFIRM, [this](const QString& id, Nothing) { visits_->remove(id); });
  }

 private:
  std::shared_ptr<PagedList<VisitRow>> visits_;
};

class VisitView : public Screen {
 public:
  explicit VisitView(const QString& id) : Screen("预约详情") {
    const auto note = addLine(*body, styles::GrayLabel_28_wrap, MARGIN);
    ask(GET_NOTE, id, Cover::LOADING, [note](const QString& text) { note->setText(text); });
    // The id is copied, since the parameter is gone by the time the button is tapped. The screen
    // closes in the callback and not at the tap.
    addAction("确认", [this, id] { ask(CONFIRM, id, Cover::BUSY, [this] { close(); }); });
  }
};

}  // namespace

// The configuration connects the events, the model and the screens.
VisitsConfig::VisitsConfig() {
  // The controller finds the model by this name, so the two strings must agree.
  bean<VisitsModel>("visitsModel");
  bean<ScreenController>("visitsController")
      .with(&ScreenController::model, "visitsModel")
      .on(SHOW_VISITS, &ScreenController::open<VisitsView>)
      .on(SHOW_VISIT, &ScreenController::open<VisitView, QString>);
}

}  // namespace velmora
