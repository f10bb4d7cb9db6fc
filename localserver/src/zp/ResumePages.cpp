/*
 * Answers a web request for one résumé by looking up its "rid" and putting the fields into an HTML
 * template, or with status 404 if there is no such résumé.
 */
#include "localserver/web/FilledPage.h"
#include "localserver/web/WebServices.h"
#include "localserver/zp/Resumes.h"

namespace localserver {
namespace {

// Serves the page of a résumé: files/zp/resume.html, filled in. Anybody may read it, so it has no phone number.
class ResumePages {
 public:
  explicit ResumePages(World& world) {
    // The handler holds a reference to Resumes and nothing of this object, so Resumes must live as
    // long as the handler can be called.
    world.get<WebServices>().http.on(Resumes::PAGE_PATH,
                                     [&resumes = world.get<Resumes>()](const HttpRequest& request) -> HttpResponse {
                                       const Resume* const resume = resumes.find(request.value("rid").toLongLong());
                                       return resume ? pageOfResume(*resume) : HttpResponse{404, "no such résumé"};
                                     });
  }

 private:
  // Education and experience are stored as positions in the name lists of Resumes and are used
  // here without a range check, so each résumé must hold valid ones. The keys on the left must
  // match the names that the template uses.
  static HttpResponse pageOfResume(const Resume& resume) {
    return filledPage("zp/resume.html", {{"name", resume.name},
                                         {"sex", resume.male ? "男" : "女"},
                                         {"age", QString::number(resume.age)},
                                         {"education", Resumes::EDUCATIONS[resume.education]},
                                         {"experience", Resumes::EXPERIENCES[resume.experience]},
                                         {"wanted", resume.wantedJob},
                                         {"current", resume.currentJob},
                                         {"evaluation", resume.evaluation},
                                         {"updated", Resumes::dateOf(resume.updated)}});
  }
};

const World::Member<ResumePages> resumePages;

}  // namespace
}  // namespace localserver
