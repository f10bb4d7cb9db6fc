#include "localserver/web/WebServices.h"
#include "localserver/zp/Resumes.h"

namespace localserver {
namespace {

// The page of a résumé: files/zp/resume.html, filled in. Anybody may read it, so it has no phone number.
class ResumePages {
 public:
  explicit ResumePages(World& world) {
    world.get<WebServices>().http.on(
        Resumes::PAGE_PATH, [&resumes = world.get<Resumes>()](const HttpRequest& request) -> HttpResponse {
          const Resume* const resume = resumes.find(request.value("rid").toLongLong());
          QFile form(LOCALSERVER_FILES "/zp/resume.html");
          if (!resume || !form.open(QIODevice::ReadOnly)) return {404, "no such résumé"};
          return {200, filledIn(QString::fromUtf8(form.readAll()), *resume).toUtf8(), "text/html; charset=utf-8"};
        });
  }

 private:
  static QString filledIn(QString page, const Resume& resume) {
    const std::pair<QString, QString> blanks[] = {{"name", resume.name},
                                                  {"sex", resume.male ? "男" : "女"},
                                                  {"age", QString::number(resume.age)},
                                                  {"education", Resumes::EDUCATIONS[resume.education]},
                                                  {"experience", Resumes::EXPERIENCES[resume.experience]},
                                                  {"wanted", resume.wantedJob},
                                                  {"current", resume.currentJob},
                                                  {"evaluation", resume.evaluation},
                                                  {"updated", resume.updated.toString("yyyy-MM-dd")}};
    for (const auto& [blank, text] : blanks)
      page.replace('{' + blank + '}', text.isEmpty() ? "未填写" : text.toHtmlEscaped());
    return page;
  }
};

const World::Member<ResumePages> resumePages;

}  // namespace
}  // namespace localserver
