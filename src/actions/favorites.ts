import { AnalyticsEvent, trackEvent } from '../global/analytics/analytics';
import { getCurrentUid } from '../global/cloud/current-uid';
import type { Failed } from '../global/cloud/listen-to';
import { createMemberListener } from '../global/cloud/member-listener';
import type { WriteOutcome } from '../global/cloud/settle-write';
import {
  type Favorite,
  listenFavorites,
  replaceFavorites,
  setFavoritesOrder,
  updateFavorite,
} from '../global/favorites/favorites';
import { showErrorToast, showToast } from '../global/toast/toast';
import { translate } from '../global/translations/translate';
import { type Action, ActionType } from '../reducers/action-types';
import type { Thunk } from './thunk';

const switchListener = createMemberListener();

/**
 * The listener is telling what the cloud holds. Until then, as after an offline start, the store has the list that the
 * device kept, which may lack entries, and hears of no write.
 */
let isListKnown = false;

const setFavorites = (favorites: Favorite[]): Action<ActionType.SET_FAVORITES> => ({
  type: ActionType.SET_FAVORITES,
  favorites,
});

/** Keeps the store's favourites equal to the member's, or stops doing so. */
export const subscribeFavorites =
  (on: boolean): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const forget = () => dispatch(setFavorites([]));
    // Favourites are stored on the device, so the former member may be one of an earlier run.
    const storedMember = getState().user.account.uid;
    if (on && storedMember && storedMember !== getCurrentUid()) forget();
    const receive = (favorites: Favorite[]) => {
      isListKnown = true;
      dispatch(setFavorites(favorites));
    };
    const start = (failed: Failed) => {
      isListKnown = false;
      return listenFavorites(receive, (error) => {
        isListKnown = false;
        failed(error);
      });
    };
    switchListener(on, start, forget);
  };

/** `location` names the screen for the analytics. */
export const toggleFavorite =
  (location: string, slug: string, shouldShowToast = false): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (!getCurrentUid()) return;
    const favorite = getState().user.favorites.find((entry) => entry.slug === slug);
    dispatch(saveFavorite(favorite ?? { slug }, !favorite));
    if (favorite) return;
    void trackEvent(AnalyticsEvent.added_to_favorites, { location, workout_slug: slug });
    if (shouldShowToast) {
      await showToast({ message: translate('ADDED_TO_MY_FAVORITES'), position: 'top', duration: 1500, color: 'dark' });
    }
  };

const saveFavorite =
  (entry: Favorite, add: boolean): Thunk =>
  (dispatch, getState) => {
    const showHeart = (isOn: boolean) => {
      if (isListKnown) return;
      const others = getState().user.favorites.filter(({ slug }) => slug !== entry.slug);
      dispatch(setFavorites(isOn ? [...others, entry] : others));
    };
    showHeart(add);
    const onRefused = () => {
      showHeart(!add);
      return showErrorToast();
    };
    void updateFavorite(entry, add, { onRefused });
  };

/**
 * Saves what the member made of the favourites that they were `shown`. Others that came meanwhile stay, and those that were
 * taken away meanwhile don't come back.
 */
export const saveEditedFavorites =
  (shown: string[], edited: string[]): Thunk<Promise<WriteOutcome>> =>
  async (dispatch, getState) => {
    const known = getState().user.favorites.map(({ slug }) => slug);
    const slugs = [...edited.filter((slug) => known.includes(slug)), ...known.filter((slug) => !shown.includes(slug))];
    if (isListKnown) return setFavoritesOrder(slugs);
    const favorites = slugs.map((slug) => ({ slug }));
    const outcome = await replaceFavorites(getState().user.favorites, favorites);
    if (!isListKnown && outcome !== 'failed') dispatch(setFavorites(favorites));
    return outcome;
  };
