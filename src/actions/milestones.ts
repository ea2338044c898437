import { getPreference, setPreference } from '../stores/preferences';
import { presentGlobalModal } from './global-modal';
import type { Thunk } from './thunk';

const FIRST_MILESTONES = [3, 10, 20, 30, 40, 75, 125, 175];

/** The highest total that was celebrated. Signing out clears it with the other preferences. */
const CELEBRATED = 'milestone-celebrated';

/** Every fiftieth workout, and more often at the beginning. */
export const isMilestoneCount = (count?: number | null): boolean =>
  !!count && (count % 50 === 0 || FIRST_MILESTONES.includes(count));

/** Celebrates when the member's workouts have grown to a milestone. Arriving there by loading the document is no news. */
export const checkIfMilestoneCompleted =
  (oldCount?: number | null, newCount?: number | null): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (!oldCount || !newCount || newCount <= oldCount || !isMilestoneCount(newCount)) return;
    // The total is counted here first, falls back with the next snapshot, and rises again with the backend's count.
    if (Number(await getPreference(CELEBRATED)) >= newCount || getState().ui.globalModalShown) return;
    setPreference(CELEBRATED, String(newCount)).catch((error) => console.warn('milestone not noted', error));
    await dispatch(
      presentGlobalModal({
        component: 'kv-milestone-modal',
        cssClass: 'kv-small-modal',
        componentProps: { workoutsCompleted: newCount },
      }),
    );
  };
