/*
 * Renders the workout and exercise libraries, their filter pages and the search field, and checks
 * what they show, hand on and report. Before a test runs, the spies are cleared, a store is put in
 * place and a small catalogue is served, so a test changes only what it is about. Tests then
 * click, dispatch to the store or send DOM events. Stencil renders later than the change that
 * causes it, which is why most results are polled for.
 */
import { beforeEach, describe, expect, h, it, render } from '@stencil/vitest';
import { vi } from 'vitest';
import { clearWorkoutFilters, searchExercises, searchWorkouts, setWorkoutFilters } from '../../../../actions/library';
import { emptyWorkoutFilters } from '../../../../global/catalogue/library-filters';
import { serveContent } from '../../../../global/catalogue/testing/serve-content';
import type { Action } from '../../../../reducers/action-types';
import { appStore } from '../../../../stores/app-store';
import { configureAppStore } from '../../../../stores/configure-app-store';
import '../../../pages/kv-exercise-filter-page/kv-exercise-filter-page';
import '../../../pages/kv-exercise-library-page/kv-exercise-library-page';
import '../../../pages/kv-workout-filter-page/kv-workout-filter-page';
import '../../../pages/kv-workout-library-page/kv-workout-library-page';
import '../kv-virtual-scroll/kv-virtual-scroll';
import './kv-search-field/kv-search-field';

/**
 * Vitest moves `vi.mock` above the imports, so its factory can only use values that `vi.hoisted`
 * has made by then.
 */
const analytics = vi.hoisted(() => ({ trackEvent: vi.fn(), logFirebaseEvent: vi.fn() }));
// The rest of the module stays real for the pages that import it; just the two reporting functions
// become spies.
vi.mock('../../../../global/analytics/analytics', async (original) => ({
  ...(await original<object>()),
  ...analytics,
}));

/**
 * Asks for the store at each call, because `beforeEach` sets it anew and a kept reference would go
 * stale.
 */
const dispatch = (action: Action) => appStore.getStore()!.dispatch(action);
const all = <Tag extends keyof HTMLElementTagNameMap>(root: Element, tag: Tag) => [...root.querySelectorAll(tag)];
/**
 * Matches the whole text of a button, so a changed label makes the click that follows throw.
 */
const option = (root: Element, label: string) => all(root, 'button').find(({ textContent }) => textContent === label)!;

const workouts = [
  { slug: 'box', name: 'Boxing', category: 'boxing' },
  { slug: 'run', name: 'Running', category: 'cardio' },
];

beforeEach(async () => {
  // The spies live as long as the module. Without this, the exact call lists below would include
  // the calls of earlier tests.
  vi.clearAllMocks();
  // The kit's scrolling area is an empty shell here.
  Object.assign(HTMLElement.prototype, { scrollToTop: async () => {} });
  appStore.setStore(await configureAppStore());
  // Two workouts, a meditation and an assessment make the four rows that the picker test expects.
  serveContent({
    workouts,
    meditations: [{ slug: 'air', name: 'Air', category: 'meditation' }],
    assessments: [{ slug: 'check', name: 'Check' }],
    exercises: [
      { slug: 'squat', name: 'Squat', bodyPart: ['glutes'], equipmentType: 'sandbag' },
      { slug: 'curl', name: 'Curl', equipmentType: 'dumbbell' },
    ],
  });
});

describe('the workout library', () => {
  const links = (root: Element) => all(root, 'kv-workout-item').map((row) => row.getAttribute('href'));

  it('waits for content, and leads assessments to their own page', async () => {
    serveContent({});
    const { root } = await render(<kv-workout-library-page />);
    expect(root.querySelector('kv-loading-items')).not.toBeNull();

    // The content is replaced before the event goes out, so whoever reads it on the event finds
    // the new lists.
    serveContent({ workouts: [workouts[0]], assessments: [{ slug: 'check', name: 'Check' }] });
    window.dispatchEvent(new Event('kvApiDataRefresh'));
    await expect.poll(() => links(root)).toEqual(['/collections/workout-library/box', '/assessments/check']);
  });

  it('hands a picker the slugs in the order of the taps', async () => {
    const select = vi.fn();
    const { root } = await render(
      <kv-workout-library-page selectWorkoutSlugs={select} selectedWorkoutSlugs={['run']} />,
    );
    // In a picker no row has an address, hence four times null.
    await expect.poll(() => links(root)).toEqual([null, null, null, null]);
    // The rows are Air, Boxing, Running and Check; the second is skipped.
    const [air, , run] = all(root, 'kv-workout-item');
    air.click();
    run.click();
    // From run, a tap on Air gives run and air, and a tap on Running leaves air. The spy keeps
    // references, so this also needs a new array for each call.
    expect(select.mock.calls).toEqual([[['run', 'air']], [['air']]]);
    await expect.poll(() => [air, run].map((row) => row.hasAttribute('selected'))).toEqual([true, false]);
  });

  it('reports a search without results once, and nothing on the way back', async () => {
    await render(<kv-workout-library-page />);
    dispatch(setWorkoutFilters(emptyWorkoutFilters()));
    // The first key finds Running, the second nothing. The third differs from it by a blank at the
    // end, which must not count as another search.
    for (const [key, text] of [['run'], ['zzz', 'zzz'], ['zzz', 'zzz ']]) dispatch(searchWorkouts(key, text));
    dispatch(clearWorkoutFilters());
    expect(analytics.logFirebaseEvent.mock.calls).toEqual([['kv_fa_search_no_workouts', { search_term: 'zzz' }]]);
  });

  it('offers the categories that it holds, meditation last', async () => {
    const { root } = await render(<kv-workout-filter-page />);
    const categories = all(root.querySelector('[aria-label=CATEGORY]')!, 'button');
    // Only categories found in the served content appear, and the labels are bare translation
    // keys.
    expect(categories.map(({ textContent }) => textContent)).toEqual(['BOXING', 'CARDIO', 'MEDITATION']);

    categories[2].click();
    await expect.poll(() => root.querySelector('kv-animate-number')?.getAttribute('number')).toBe('1');
    expect(analytics.trackEvent).toHaveBeenCalledWith('filtered_workout_library', {
      filter: 'category',
      option: 'meditation',
      value: true,
    });
  });
});

describe('the exercise library', () => {
  it('shows exercises that arrive after it', async () => {
    serveContent({});
    const { root } = await render(<kv-exercise-library-page />);
    expect(root.querySelector('kv-loading-items')).not.toBeNull();

    serveContent({ exercises: [{ slug: 'squat', name: 'Squat' }] });
    window.dispatchEvent(new Event('kvApiDataRefresh'));
    await expect.poll(() => all(root, 'kv-exercise-item')).toHaveLength(1);
  });

  it('closes a picker with the tapped exercise', async () => {
    const { root } = await render(
      <ion-modal>
        <kv-exercise-library-page allowSelect />
      </ion-modal>,
      { waitForReady: false },
    );
    const dismiss = vi.fn();
    // Here `root` is the modal itself, so the spy sits where the page looks for its way out.
    Object.assign(root, { dismiss });
    await expect.poll(() => all(root, 'kv-exercise-item')).toHaveLength(2);
    // Curl comes before Squat, so index 1 is Squat.
    all(root, 'kv-exercise-item')[1].dispatchEvent(new Event('kvTapExercise'));
    expect(dismiss).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ slug: 'squat', name: 'Squat' }));
    expect(analytics.trackEvent.mock.calls).toEqual([['viewed_exercise_library']]);
  });

  it('counts on the filter page what the list will show, and offers the equipment in use', async () => {
    // Squat is found by its body part, glutes, and Curl is not, which makes the count 1 of 2.
    dispatch(searchExercises('glute'));
    const { root } = await render(<kv-exercise-filter-page />);
    expect(root.querySelector('kv-animate-number')?.getAttribute('number')).toBe('1');
    // The labels of both options run together: one is a translation key, the other the word from
    // the content.
    expect(root.querySelector('[aria-label=EQUIPMENT] .options')?.textContent).toBe('DUMBBELLsandbag');
  });

  it('shows joints for physical therapy, and takes three categories for strength', async () => {
    const { root } = await render(<kv-exercise-filter-page />);
    const layers = () =>
      ['showMuscles', 'showJoints'].filter((name) => root.querySelector('kv-body')?.hasAttribute(name));
    expect(layers()).toEqual(['showMuscles']);
    option(root, 'PHYSICAL_THERAPY_SHORT').click();
    await expect.poll(layers).toEqual(['showJoints']);
    option(root, 'STRENGTH').click();
    await expect.poll(layers).toEqual(['showMuscles', 'showJoints']);
    // One tap on strength sets all three; `toMatchObject` leaves the other categories unchecked.
    expect(appStore.getState()?.exercises.filters.category).toMatchObject({ upper: true, lower: true, core: true });
  });
});

it('the search bar keeps what was typed since its last report, and follows a text from elsewhere', async () => {
  const { root, setProps } = await render(<kv-search-field />);
  const bar = root.querySelector('ion-searchbar')!;
  bar.dispatchEvent(new CustomEvent('ionInput', { detail: { value: 'yo' } }));
  // Stands for a letter typed after the report of "yo". When "yo" comes back as the value, the bar
  // must keep "yog".
  bar.value = 'yog';
  await setProps({ value: 'yo' });
  expect(bar.value).toBe('yog');
  // No value counts as an empty text, which differs from the reported "yo" and so is written into
  // the bar.
  await setProps({ value: undefined });
  expect(bar.value).toBe('');
});
