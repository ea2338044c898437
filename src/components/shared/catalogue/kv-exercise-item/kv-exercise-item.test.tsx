/*
 * Renders exercise rows and checks their labels and what a tap, a held press and Enter lead to.
 * The preview function is replaced by a spy, so a tap shows up either there or, within a modal, on
 * the surrounding stack.
 */
import { afterEach, beforeEach, describe, expect, h, it, render } from '@stencil/vitest';
import { vi } from 'vitest';
import { assessmentLogsStore } from '../../../../global/assessments/assessment-logs';
import type { HydratedExercise } from '../../../../packages/kv-api';
import './kv-exercise-item';

/**
 * `vi.mock` is moved above the imports; `vi.hoisted` takes the spy along, so that the factory can
 * use it.
 */
const showExercisePreview = vi.hoisted(() => vi.fn());
vi.mock('../../../../global/exercises/show-exercise-preview', () => ({ showExercisePreview }));

const squat: HydratedExercise = { slug: 'squat', name: 'Squat', difficulty: 2 };
const rowOf = (root: Element) => root.querySelector<HTMLElement>('ion-item')!;

beforeEach(() => void showExercisePreview.mockClear());
afterEach(() => void vi.useRealTimers());

describe('kv-exercise-item', () => {
  // In the first row `kids` displaces the category; in the last a length without
  // `isAssessmentExercise` shows nothing.
  it.each([
    [{ classification: 'kids', category: 'pt' }, { showDifficulty: true }, ['KAVORA_KIDS - INTERMEDIATE']],
    [{ category: 'pt' }, {}, ['PHYSICAL_THERAPY_SHORT']],
    [{ timing: 'rep', repCount: 12 }, {}, ['x12']],
    [{}, { isAssessmentExercise: true, assessmentExerciseLength: 60 }, ['PERSONAL_BEST 21', '60SEC']],
    [{}, { assessmentExerciseLength: 60 }, []],
  ] as const)('labels %o shown with %o', async (fields, props, expected) => {
    assessmentLogsStore.personalBestBySlug = { squat: 21 };
    const { root } = await render(<kv-exercise-item exercise={{ ...squat, ...fields }} {...props} />);
    const shown = [...root.querySelectorAll('.labels, .rep-button')];
    expect(shown.map(({ textContent }) => textContent?.replace(/\s+/g, ' '))).toEqual(expected);
  });

  it('previews on a tap, but not at the end of a long press', async () => {
    const heard: unknown[] = [];
    const { root, setProps } = await render(<kv-exercise-item exercise={squat} tapItemToPreview />);
    root.addEventListener('longPress', () => heard.push('held'));
    root.addEventListener('kvTapExercise', (event) => heard.push((event as CustomEvent).detail));
    await setProps({ enableLongPress: true });

    // Faked only once the row is rendered and updated, so those awaits run on real time.
    vi.useFakeTimers();
    // Holding for 500 ms counts as a long press, 100 ms doesn't. Both rounds end in a click: the
    // first must be swallowed, leaving 'held', and the second reports the exercise and previews
    // it.
    for (const held of [500, 100]) {
      rowOf(root).dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
      vi.advanceTimersByTime(held);
      rowOf(root).dispatchEvent(new PointerEvent('pointerup', { bubbles: true }));
      rowOf(root).click();
    }
    expect(heard).toEqual(['held', squat]);
    expect(showExercisePreview).toHaveBeenCalledExactlyOnceWith('squat');
  });

  it('takes Enter for a long press', async () => {
    const held = vi.fn();
    const { root } = await render(<kv-exercise-item exercise={squat} enableLongPress onLongPress={held} />);
    rowOf(root).dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
    expect(held).toHaveBeenCalledOnce();
  });

  it("previews on a modal's own stack", async () => {
    const { root } = await render(
      <ion-modal>
        <ion-nav>
          <kv-exercise-item exercise={squat} tapItemToPreview />
        </ion-nav>
      </ion-modal>,
      { waitForReady: false },
    );
    const push = vi.fn(async () => true);
    Object.assign(root.querySelector('ion-nav')!, { push });
    // The render didn't wait for readiness, so the row may not be there yet.
    await expect.poll(() => rowOf(root)).toBeTruthy();
    rowOf(root).click();
    // The stack receives a created element rather than a tag name, with the slug as its
    // properties.
    expect(push).toHaveBeenCalledExactlyOnceWith(
      expect.objectContaining({ localName: 'kv-exercise-preview-page' }),
      { exerciseSlug: 'squat' },
      { skipIfBusy: true },
    );
    // A tap takes one route only: the stack's push replaces the usual preview.
    expect(showExercisePreview).not.toHaveBeenCalled();
  });
});
