/*
 * Lets texts show the gem sprite under the name "gem".
 */
#include "ui/theme/Theme.h"

#include "platform/draw/TextLayout.h"

namespace gems {

Theme::Theme() { RegisterInlinePicture("gem", Sprite::Load("art/gem-m")); }

}  // namespace gems
