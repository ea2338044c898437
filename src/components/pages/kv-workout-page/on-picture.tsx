/*
 * Draws two fragments for the page of one item: the block on the picture and the one for the slot
 * named `bottom`. It keeps no state, since the caller hands in the item, the select button and the
 * callback. What the item is decides which extra lines appear, and a missing item is accepted
 * throughout.
 */
import { h } from '@stencil/core';
import { isSameDay } from 'date-fns';
import { today } from '../../../global/clock/clock';
import { nutritionSubSectionLabel } from '../../../global/nutrition/nutrition';
import { formatDate } from '../../../global/translations/dates';
import { translate } from '../../../global/translations/translate';
import { isMemberWorkout } from '../../../global/workouts/member-workouts';
import { canCustomize, isLesson, type ShownItem } from './shown-item';

interface OnPicture {
  item?: ShownItem | null;
  /** Milliseconds. */
  lastDoneAt?: number;
  /**
   * Drawn by the caller and placed as it comes.
   */
  selectButton: unknown;
  customize: () => void;
  /**
   * Disables the customize button without hiding it.
   */
  isOwnerUnknown: boolean;
}

/** What stands on the picture, under the name. */
export const renderOnPicture = ({ item, lastDoneAt, selectButton, customize, isOwnerUnknown }: OnPicture) => [
  <div class="on-picture">
    {isLesson(item) && <p>{nutritionSubSectionLabel(item?.subSection)}</p>}
    {item?.dataType === 'studioWorkouts' && (
      <p>
        <ion-icon name="videocam-outline" aria-hidden="true" /> {translate('STUDIO_WORKOUT_S', 1)}
      </p>
    )}
    {selectButton}
    {!!lastDoneAt && <p class="last-log">{lastDoneText(item, lastDoneAt)}</p>}
    {isMemberWorkout(item?.slug ?? '') && <span class="kv-recommended-flag">{translate('MEMBER_WORKOUT')}</span>}
  </div>,
  <div slot="bottom">
    {canCustomize(item) && (
      <ion-button class="customize" fill="clear" size="small" disabled={isOwnerUnknown} onClick={customize}>
        <ion-icon slot="start" name="pencil" aria-hidden="true" />
        {translate('CUSTOMIZE')}
      </ion-button>
    )}
  </div>,
];

/**
 * Not reached for a time of 0, which counts as not done.
 */
function lastDoneText(item: ShownItem | null | undefined, time: number): string {
  // Compares calendar days, so 23:50 yesterday already gives a date.
  const day = isSameDay(time, today()) ? translate('TODAY') : formatDate(time, 'MMM d, yyyy');
  return `${translate(isLesson(item) ? 'LAST_VIEWED' : 'LAST_COMPLETED')}: ${day}`;
}
