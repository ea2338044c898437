import { AnalyticsEvent, trackEvent } from '../global/analytics/analytics';
import { createMemberListener } from '../global/cloud/member-listener';
import { listenFavorites, updateFavorite } from '../global/favorites/favorites';
import { showToast } from '../global/toast/toast';
import { ActionType } from './action-types';
import type { Thunk } from './thunk';

const switchListener = createMemberListener();

/** Keeps the store's favourites equal to the member's, or stops doing so. */
export const subscribeFavorites =
  (on: boolean): Thunk<Promise<void>> =>
  async (dispatch) => {
    switchListener(on, () => listenFavorites((favorites) => dispatch({ type: ActionType.SET_FAVORITES, favorites })));
  };

/** `location` names the screen for the analytics. */
export const toggleFavorite =
  (location: string, slug: string, shouldShowToast = false): Thunk<Promise<void>> =>
  async (_dispatch, getState) => {
    const favorite = getState().user.favorites.find((entry) => entry.slug === slug);
    if (favorite) {
      updateFavorite(favorite, false);
      return;
    }
    updateFavorite({ slug }, true);
    void trackEvent(AnalyticsEvent.added_to_favorites, { location, workout_slug: slug });
    if (shouldShowToast) {
      await showToast({ message: 'Added to My Favorites', position: 'top', duration: 1500, color: 'dark' });
    }
  };
