/*
 * Renders the help page with a given language and number of recent workouts, and checks when the
 * community item is missing, locked or open.
 */
import { describe, expect, h, it, render } from '@stencil/vitest';
import { vi } from 'vitest';
import { setKvApi } from '../../../global/content/content-client';
import { presentAlert } from '../../../global/ui/alert';
import type { KvApi } from '../../../packages/kv-api';
import { recentWorkoutLogsStore } from '../../../stores/recent-workout-logs';
import './kv-help-page';

vi.mock('../../../global/ui/alert');

const trainThisWeek = (times: number) => {
  // All entries are the same object, dated now, so each counts for this week.
  recentWorkoutLogsStore.recent = Array(times).fill({ timestampMillis: Date.now() });
};

async function communityItem(language: string) {
  // Has to come before the render, because the page reads the language once while it loads.
  setKvApi({ language } as KvApi);
  const { root } = await render(<kv-help-page />);
  return [...root.querySelectorAll<HTMLElement>('ion-item')].find((item) =>
    item.textContent?.includes('JOIN_COMMUNITY'),
  );
}

describe('kv-help-page', () => {
  it('opens the community to who trained five times this week, in English', async () => {
    // One short of the five that are needed. In German that makes no difference, as the item isn't
    // there at all.
    trainThisWeek(4);
    expect(await communityItem('de')).toBeUndefined();

    const item = await communityItem('en');
    expect(item).toHaveClass('locked');
    // A locked item can still be tapped, and explains itself in an alert.
    item?.click();
    expect(presentAlert).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ buttons: ['GOT_IT'] }));

    trainThisWeek(5);
    expect(await communityItem('en')).not.toHaveClass('locked');
  });
});
