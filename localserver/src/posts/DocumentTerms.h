#pragma once

#include "localserver/calls/Terms.h"
#include "localserver/posts/PostDocument.h"

namespace localserver {

// The document <Info> in which posts come. Its elements are judged like the values of a call:
//
//   Terms(world, "/ershouche/transitpost").has("infoxml", postDocument("a car's post"));
//   Terms(world, "a car's post").has("Title", text(60)).holds(...);
Judge postDocument(const QString& name);

Judge postPictures(int most);  // that are in the pool, or that the server gave to the post
Judge contactNumber();
Judge hardwareAddress();

// The template files of a category, whatever their version and kind.
QStringList templatesOf(const QString& category);
// What is wrong with the values of a form: each field of its template that the category has a description of is there,
// as it is described, and but for those in `more` no other. The phone goes apart.
QString wrongForm(World& world, const QString& category, const QString& templateFile,
                  const PostDocument::Values& values, const QStringList& more);

}  // namespace localserver
