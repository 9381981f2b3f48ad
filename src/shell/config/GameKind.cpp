/*
 * Gives each edition the lower-case name that its config folder carries.
 */
#include "shell/config/GameKind.h"

#include "foundation/util/StringUtils.h"

namespace gems {

std::string EditionName(TarvoApp edition) { return StringUtils::ToLowerEnglish(edition); }

}  // namespace gems
