/*
 * Renders the tab frame and the menu frame against a real store and checks how they follow it.
 * Each test gets a fresh store with an active subscription, changes it by dispatching actions and
 * then reads the rendered elements. Only the search for a challenge banner and, in one test, the
 * toasts are replaced by spies.
 */
import { toastController } from '@ionic/core';
import { beforeEach, describe, expect, h, it, render } from '@stencil/vitest';
import { vi } from 'vitest';
import { setClock } from '../../global/clock/clock';
import { type Action, ActionType } from '../../reducers/action-types';
import { initialSubscriptionState } from '../../reducers/subscription';
import { appStore } from '../../stores/app-store';
import { configureAppStore } from '../../stores/configure-app-store';
import './kv-gym/kv-gym';
import './kv-tabs/kv-tabs';

/**
 * Vitest moves `vi.mock` above the imports, so the spy has to be created by `vi.hoisted` to exist
 * by then.
 */
const lookForBanner = vi.hoisted(() => vi.fn());
// The creator returns the spy itself, so what is counted is each time the store runs it, not each
// time the creator is called.
vi.mock('../../actions/challenge-banner', () => ({ getActiveChallengeBanner: () => lookForBanner }));

const dispatch = (action: Action) => appStore.getStore()!.dispatch(action);

// Has to come before rendering. A new store for each test keeps a chosen plan or a signed-in
// member from reaching the next one.
beforeEach(async () => {
  appStore.setStore(
    await configureAppStore({ subscription: { ...initialSubscriptionState(), hasAccess: true, status: 'active' } }),
  );
});

describe('the tab frame', () => {
  it('leads to the active plan, else to the choice of a goal', async () => {
    const { root, waitForChanges } = await render(<kv-tabs />);
    // A function, so that the link of the second tab is read again after the store has changed.
    const planLink = () => root.querySelectorAll('ion-tab-button')[1].getAttribute('href');
    expect(planLink()).toBe('/goals');
    dispatch({ type: ActionType.SET_SELECTED_PLAN_SLUG, slug: 'leaner-beginner' });
    await waitForChanges();
    expect(planLink()).toBe('/plans/leaner-beginner');
  });
});

describe('the menu frame', () => {
  const labels = (root: Element) => [...root.querySelectorAll('nav ion-label')].map((label) => label.textContent);

  it('takes the place of the tab bar while it stands beside the content', async () => {
    const { root, waitForChanges } = await render(<kv-gym />);
    const outlet = root.querySelector('#main-content')!;
    await expect.poll(() => labels(root)).toContain('HOME_MENU');
    expect(outlet.classList.contains('hide-tabbar')).toBe(false);

    // Announces by hand that the menu now stands beside the content, so the test doesn't depend on
    // the width of a window.
    root
      .querySelector('ion-split-pane')!
      .dispatchEvent(new CustomEvent('ionSplitPaneVisible', { detail: { visible: true } }));
    await waitForChanges();
    expect(labels(root)).toEqual(expect.arrayContaining(['WORKOUTS', 'MY_PLAN', 'CUSTOM_WORKOUTS', 'MY_KAVORA']));
    expect(outlet.classList.contains('hide-tabbar')).toBe(true);
  });

  it('fills the closed menu only when the page has been let in', async () => {
    const { root } = await render(<kv-gym class="ion-page-invisible" />);
    // That something stays empty can't be polled for, as the first look would pass. Five frames
    // give the menu the chance to fill too early.
    for (let frames = 0; frames < 5; frames++) await new Promise(requestAnimationFrame);
    expect(labels(root)).toEqual([]);
    root.classList.remove('ion-page-invisible');
    await expect.poll(() => labels(root)).toContain('HOME_MENU');
  });

  it('counts the assignments that are due today or later', async () => {
    // Months count from 0, so 4 is May. At 23:00 on the tenth, the assignment of the ninth is
    // over, while those of the tenth and of June count, which makes 2. The late hour shows that a
    // due date lasts until its day ends.
    setClock(() => new Date(2026, 4, 10, 23).getTime());
    const { root } = await render(<kv-gym />);
    const userAssignments = ['2026-05-09', '2026-05-10', '2026-06-01'].map((dueDate) => ({ dueDate }));
    dispatch({ type: ActionType.GET_USER_ASSIGNMENT_DATA, userAssignments: userAssignments as never });
    await expect.poll(() => root.querySelector('ion-badge')?.textContent).toBe('2');
    setClock();
  });

  it('looks for a challenge to join, also when the member was signed in before it came', async () => {
    // The first frame is there before the sign-in and looks once when it happens. The second finds
    // the member already signed in and looks on its own, which makes two calls in all.
    await render(<kv-gym />);
    expect(lookForBanner).not.toHaveBeenCalled();
    dispatch({ type: ActionType.SIGN_IN, user: { uid: 'u1', providerData: [] }, claims: {} } as never);
    expect(lookForBanner).toHaveBeenCalledOnce();
    await render(<kv-gym />);
    expect(lookForBanner).toHaveBeenCalledTimes(2);
  });

  it('warns once when Fitbit needs a new sign-in', async () => {
    // Stands in for a real toast with a plain element that has `present`, so that only the
    // creation is counted.
    const toast = vi
      .spyOn(toastController, 'create')
      .mockResolvedValue(Object.assign(document.createElement('div'), { present: vi.fn() }) as never);
    await render(<kv-gym />);
    expect(toast).not.toHaveBeenCalled();
    const fitbit = (access_token?: string) =>
      dispatch({
        type: ActionType.SET_USER_INTEGRATIONS,
        integrations: { fitbit: { readWorkoutsFrom: true, access_token } },
      });
    // Two reports without a token give one warning. The token in between ends that state, so
    // losing it again warns a second time.
    fitbit();
    fitbit();
    expect(toast).toHaveBeenCalledOnce();
    fitbit('token');
    fitbit();
    expect(toast).toHaveBeenCalledTimes(2);
    toast.mockRestore();
  });
});
