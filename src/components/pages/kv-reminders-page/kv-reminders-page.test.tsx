import { defineCustomElement as defineToggle } from '@ionic/core/components/ion-toggle.js';
import { expect, h, it, render } from '@stencil/vitest';
import { afterEach, beforeEach, vi } from 'vitest';
import { setClock } from '../../../global/clock/clock';
import { showAlert } from '../../../global/ui/alert';
import { pickDate } from '../../../global/ui/date-popover';
import { startTestStore } from '../../../stores/testing/test-store';
import './kv-reminders-page';

interface Waiting {
  id: number;
}
const phone = vi.hoisted(() => ({ display: '', answer: '', waiting: [] as Waiting[] }));

vi.mock('@capacitor/core', async (original) => {
  const core = await original<typeof import('@capacitor/core')>();
  return { ...core, Capacitor: { ...core.Capacitor, isNativePlatform: () => true } };
});
vi.mock('@capacitor/local-notifications', () => {
  const cancel = async ({ notifications }: { notifications: Waiting[] }) => {
    phone.waiting = phone.waiting.filter(({ id }) => id !== notifications[0].id);
  };
  return {
    LocalNotifications: {
      checkPermissions: async () => phone,
      requestPermissions: async () => Object.assign(phone, { display: phone.answer }),
      getPending: async () => ({ notifications: phone.waiting }),
      cancel,
      async schedule(scheduled: { notifications: Waiting[] }) {
        await cancel(scheduled);
        phone.waiting.push(...scheduled.notifications);
      },
    },
  };
});
vi.mock('../../../global/analytics/analytics', () => ({ AnalyticsEvent: {}, trackEvent: vi.fn() }));
vi.mock('../../../global/native/kavora-mobile', () => ({ KavoraMobile: { findLocalFileFromUrl: async () => ({}) } }));
vi.mock('../../../global/toast/toast', () => ({ showToast: vi.fn(), showErrorToast: vi.fn() }));
vi.mock('../../../global/ui/alert');
vi.mock('../../../global/ui/date-popover', () => ({ pickDate: vi.fn() }));

defineToggle();

beforeEach(() => {
  vi.clearAllMocks();
  Object.assign(phone, { display: 'prompt', answer: 'granted', waiting: [] });
  setClock(() => new Date('2030-05-10T18:30:00').getTime());
});
afterEach(() => setClock());

async function open(kind: string) {
  startTestStore();
  const { root } = await render(<kv-reminders-page />, { waitForReady: false });
  const find = (selector: string) =>
    vi.waitUntil(() => root.querySelector<HTMLIonToggleElement>(`[data-reminder="${kind}"] ${selector}`), 10_000);
  const toggle = await find('ion-toggle');
  await vi.waitUntil(() => toggle.shadowRoot?.childElementCount, 10_000);
  return { toggle, find };
}

it('the daily reminder comes back with its time after it was switched off', async () => {
  const { toggle, find } = await open('daily');
  toggle.click();
  vi.mocked(pickDate).mockResolvedValue('2030-05-10T07:15:00');
  (await find('ion-item[button]')).click();
  const atQuarterPastSeven = [{ id: 1, schedule: { on: { hour: 7, minute: 15 } } }];
  await expect.poll(() => phone.waiting).toMatchObject(atQuarterPastSeven);

  toggle.click();
  await expect.poll(() => phone.waiting).toEqual([]);
  await expect.poll(() => toggle.checked).toBe(false);
  toggle.click();
  await expect.poll(() => phone.waiting).toMatchObject(atQuarterPastSeven);
});

it('another number of days moves the inactivity reminder', async () => {
  const { toggle, find } = await open('inactive');
  toggle.click();
  (await find('ion-select')).dispatchEvent(new CustomEvent('ionChange', { detail: { value: 3 } }));
  await expect.poll(() => phone.waiting).toMatchObject([{ id: 2, schedule: { at: new Date('2030-05-13T18:30:00') } }]);
});

it.each(['denied', 'prompt'])('the switch goes back when the phone answers "%s"', async (answer) => {
  phone.answer = answer;
  const { toggle } = await open('nextWorkout');
  toggle.click();
  expect(toggle.checked).toBe(true);
  await expect.poll(() => toggle.checked).toBe(false);
  expect(showAlert).toHaveBeenCalledOnce();
  expect(phone.waiting).toEqual([]);
});
