#include "localserver/calls/Terms.h"
#include "localserver/posts/FormFields.h"

namespace localserver {
namespace {

// The allowed parameters of the calls that return the fields of a post form.
struct FieldTerms {
  explicit FieldTerms(World& world) {
    Terms(world, "vip.get_unit_param").has("cate_id", listedIn(""));
    // The call names a choice by its text, and also by its id if it has one.
    Terms(world, "vip.get_subordinate_param_value")
        .has("superior_param_id", integer(1, INT_MAX))
        .has("superior_param_value_text", text(100))
        .may("superior_param_value", integer(1, INT_MAX))
        .has("city_id", city())
        .has("cate_id", listedIn(""))
        .holds([](const Asked& asked) {
          const char* const choice =
              asked.call.values.contains("superior_param_value") ? "superior_param_value" : "superior_param_value_text";
          return listedIn(asked.call.value("superior_param_id") + '/')(asked, asked.call.value(choice));
        });
  }

 private:
  static Judge listedIn(const QString& folder) {
    return [folder](const Asked& asked, const QString& value) {
      return asked.world.get<FormFields>().lists.contains(folder + value) ? "" : "nothing depends on it";
    };
  }
};

const World::Member<FieldTerms> fieldTerms;

}  // namespace
}  // namespace localserver
