/*
 * Lays out the offer of a video for any rewarded menu: a picture above, a sheet with the sentence
 * and both answers below. The caller fills the returned picture node.
 */
#include "frame/screens/OfferSheet.h"

#include "ui/animations/ComeAndGo.h"
#include "ui/theme/Blocks.h"

namespace gems {

Node& AddOfferSheet(Node& screen, BaseRewardedFeatureMenu& menu, AdPlaces adPlace) {
  constexpr float kSheetHeight = 1036;
  PopupBackdrop(screen, 0.86f);
  // Its lower side is at the sheet's upper one: 1036 + 884 = 1920. Made before the sheet, it lies
  // behind it.
  Node& picture = screen.AddChild("Picture", Place::Bottom({0, kSheetHeight}, {1080, 884}));

  Node& sheet = Sheet(screen, kSheetHeight);
  // Empty at first; the menu gets hold of the label to put its own sentence in.
  menu.descriptionText = Label(sheet, Place::Top({0, -100}, {800, 220}), {}, Type::CardTitle.Sized(78));
  menu.descriptionText->style.wrap = true;
  auto& video = Video(sheet, Place::Bottom({0, 462}, {Spots::Width, 168}), Localized("OFFER.WATCH"));
  menu.rewardedVideoButton = AddRewardedVideo(video, adPlace);
  Plain(sheet, Spots::Play, Localized("OFFER.REJECT"))
      .onClick.Add(menu, &BaseRewardedFeatureMenu::OnNoThanksClick);
  ComeAndGo(menu, sheet);
  return picture;
}

}  // namespace gems
