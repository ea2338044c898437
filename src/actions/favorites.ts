import { AnalyticsEvent, trackEvent } from '../global/analytics/analytics';
import { createMemberListener } from '../global/cloud/member-listener';
import type { Favorite } from '../global/favorites/favorites';
import { listenFavorites, updateFavorite } from '../global/favorites/favorites';
import { showToast } from '../global/toast/toast';
import { getCurrentUid } from '../global/user-doc/user-doc-writes';
import { ActionType } from '../reducers/action-types';
import type { Thunk } from './thunk';

const switchListener = createMemberListener();

/** Keeps the store's favourites equal to the member's, or stops doing so. */
export const subscribeFavorites =
  (on: boolean): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const setFavorites = (favorites: Favorite[]) => dispatch({ type: ActionType.SET_FAVORITES, favorites });
    const forget = () => setFavorites([]);
    // Favourites are stored on the device, so the former member may be one of an earlier run.
    const storedMember = getState().user.account.uid;
    if (on && storedMember && storedMember !== getCurrentUid()) forget();
    switchListener(on, () => listenFavorites(setFavorites), forget);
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
