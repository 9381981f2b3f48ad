/*
 * Decides whether a store shows its products, a sign of waiting or a retry, and starts loading the
 * catalogue when it is needed.
 */
#include "frame/screens/StoreByState.h"

namespace gems {

void StoreByState::OnEnable() {
  Hear(IAPManager().onCatalogueLoaded, &StoreByState::UpdateState);
  // Begins as if nothing had failed: a catalogue that is already there shows Ready at once.
  UpdateState(true);
}

void StoreByState::UpdateState(bool isSuccess) {
  menuState.Set(!isSuccess ? State::Retry : IAPManager().IsLoaded() ? State::Ready : State::Loading);
  if (menuState.state() == State::Loading && useAutoLoad) IAPManager().LoadCatalogue();
}

}  // namespace gems
