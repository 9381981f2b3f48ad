/*
 * Keeps one JSON object as text under a key, hands its members to a callback on reading, and sets
 * the original text aside when a part of the reading fails.
 */
#include "shell/profile/StoredDocument.h"

#include "foundation/saving/PrefsUtils.h"
#include "platform/base/Guard.h"

namespace gems {

void StoredDocument::Load(const std::function<void(const std::string&, const Json&)>& read) {
  const auto text = PrefsUtils::GetValue<std::string>(_key, "");
  if (text.empty()) return;
  bool isDamaged = false;
  const auto guarded = [&](const auto& step) { isDamaged |= !Guarded("Reading " + _key, step); };
  guarded([&] {
    const Json document = Json::Parse(text);
    const Json::Object* members = document.AsObject();
    if (!members && !document.IsNull())
      throw JsonError("expected an object, found " + std::string(document.KindName()));
    // Each member has a guard of its own, so one that throws marks the document as damaged while
    // the others are still read.
    for (const auto& [name, value] : members ? *members : Json::Object()) guarded([&] { read(name, value); });
  });
  if (isDamaged) PrefsUtils::SetValue(_key + "_damaged", text);
}

void StoredDocument::Save(Json::Object members) {
  PrefsUtils::SetValue(_key, Json(std::move(members)).Text());
}

}  // namespace gems
