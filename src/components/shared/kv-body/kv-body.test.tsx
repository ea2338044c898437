/*
 * Renders the figure in a browser and checks which shapes are lit, what a tap reports and where
 * the regions lie. Regions are found by the label of their button, so a picture without active
 * regions has none to find. The tests change properties on the element and wait for the redraw
 * before they look again.
 */
import { describe, expect, h, it, render, vi } from '@stencil/vitest';
import { userEvent } from 'vitest/browser';
import { DEFAULT_CARE_AREAS } from '../../../global/body/care-areas';
import { defaultMuscles } from '../../../global/body/muscles';
import './kv-body';

/**
 * Twice the drawing's 155 by 390, so one unit of the drawing is two pixels.
 */
const SIZE = { width: '310px', height: '780px' };

const button = (root: Element, name: string) => root.querySelector(`[aria-label="${name}"]`) as SVGGElement;
/**
 * Labels of the buttons that hold a shape matching the selector: ".muscle" gives the muscle
 * groups, ".joint" the joints and other care areas.
 */
const names = (root: Element, shapes: string): string[] =>
  [...root.querySelectorAll('[role="button"]')]
    .filter((region) => region.querySelector(shapes))
    .map((region) => String(region.getAttribute('aria-label')));

async function renderBody(
  properties: Pick<Partial<HTMLKvBodyElement>, 'bodyParts' | 'careAreas' | 'side' | 'showMuscles' | 'showJoints'>,
) {
  // One spy takes both events with their type, so the order between muscle and joint taps can be
  // checked too.
  const tapped = vi.fn();
  const report = (event: CustomEvent<{ value: string }>) => tapped(event.type, event.detail.value);
  const { root, waitForChanges } = await render(
    <kv-body style={SIZE} {...properties} onKvTapMuscle={report} onKvTapJoint={report} />,
  );
  return { root: root as HTMLKvBodyElement, waitForChanges, tapped };
}

describe('kv-body', () => {
  it('lights and reports the whole arm as biceps', async () => {
    // The unknown key has no shape, so it must neither light anything nor break the drawing.
    const { root, waitForChanges, tapped } = await renderBody({ bodyParts: ['biceps', 'unknown'] });
    const arms = button(root, 'ARMS');
    expect(arms.querySelectorAll('.muscle')).toHaveLength(6);
    expect(root.querySelectorAll('.is-lit')).toHaveLength(6);
    for (const shape of arms.querySelectorAll('.muscle')) await userEvent.click(shape);
    expect(tapped.mock.calls).toEqual(Array(6).fill(['kvTapMuscle', 'biceps']));

    // Lighting works one way: "biceps" lights all six shapes, while "arms" lights just its own
    // four. The button stays unpressed because its state follows the biceps.
    root.bodyParts = ['arms'];
    await waitForChanges();
    expect(arms.querySelectorAll('.is-lit')).toHaveLength(4);
    expect(arms.getAttribute('aria-pressed')).toBe('false');
  });

  it('is only a picture until the page gives it something to show', async () => {
    const { root, waitForChanges, tapped } = await renderBody({});
    expect(root).toHaveClass('hide-muscles');
    expect(root).toHaveClass('hide-joints');
    expect(getComputedStyle(root.querySelector('.muscles') as Element).opacity).toBe('0.3');
    // Joints aren't drawn at all in this state, whereas the muscles stay as a faint picture
    // without buttons.
    expect(root.querySelectorAll('.joint, [tabindex], [role]')).toHaveLength(0);
    await userEvent.click(root.querySelector('.muscle') as Element);
    expect(tapped).not.toHaveBeenCalled();

    root.showMuscles = true;
    root.careAreas = ['kneeLeft'];
    await waitForChanges();
    expect(root).not.toHaveClass('hide-muscles');
    expect(root).not.toHaveClass('hide-joints');
    expect([...root.querySelectorAll('.is-lit')]).toEqual([button(root, 'kneeLeft').querySelector('circle')]);
  });

  it('reports taps by mouse and by keyboard, and leaves it to the page what they light', async () => {
    const { root, waitForChanges, tapped } = await renderBody({ showMuscles: true, showJoints: true, side: 'back' });
    await userEvent.click(button(root, 'GLUTES').querySelectorAll('.muscle')[1]);
    await userEvent.click(button(root, 'neck'));
    // An SVG group doesn't react to keys by itself, so Enter and the space bar each need a check.
    button(root, 'wristRight').focus();
    await userEvent.keyboard('{Enter}');
    button(root, 'TRICEPS').focus();
    await userEvent.keyboard(' ');
    await waitForChanges();
    expect(tapped.mock.calls).toEqual([
      ['kvTapMuscle', 'glutes'],
      ['kvTapJoint', 'neck'],
      ['kvTapJoint', 'wristRight'],
      ['kvTapMuscle', 'triceps'],
    ]);
    // The taps changed no property, so nothing may be lit.
    expect(root.querySelectorAll('.is-lit')).toHaveLength(0);
  });

  it('has each region in its view, and left ones on the left', async () => {
    const { root, waitForChanges } = await renderBody({ showMuscles: true, showJoints: true });
    // A path of the left half counts twice, once for its mirror image. An odd number such as the
    // nine of ABS therefore includes shapes across the middle.
    const shapes = names(root, '.muscle').map((name) => [name, button(root, name).querySelectorAll('.muscle').length]);
    expect(Object.fromEntries(shapes)).toEqual({
      CALVES: 4,
      QUADRICEPS: 6,
      HIP_FLEXORS: 2,
      ABS: 9,
      ARMS: 6,
      CHEST: 2,
      SHOULDERS: 2,
    });
    const front = names(root, '.joint');

    root.side = 'back';
    await waitForChanges();
    expect(names(root, '.muscle')).toEqual(
      expect.arrayContaining(['GLUTES', 'HAMSTRINGS', 'LOWER_BACK', 'TRICEPS', 'UPPER_BACK']),
    );
    // Limb joints appear in both views and the set merges them. Together the two views must offer
    // every care area, with none left over.
    expect(new Set([...front, ...names(root, '.joint')])).toEqual(new Set(Object.keys(DEFAULT_CARE_AREAS)));

    root.side = 'both';
    root.bodyParts = Object.keys(defaultMuscles);
    await waitForChanges();
    expect(root.querySelectorAll('.muscle:not(.is-lit)')).toHaveLength(0);
    // Each joint's centre is compared with the middle of its own drawing. Left means the left of
    // the picture, from the front as well as from the back.
    for (const view of root.querySelectorAll('svg')) {
      const { left, width } = view.getBoundingClientRect();
      for (const joint of view.querySelectorAll('[aria-label$="Left"], [aria-label$="Right"]')) {
        const box = joint.getBoundingClientRect();
        const isLeft = box.left + box.width / 2 < left + width / 2;
        expect(isLeft, String(joint.getAttribute('aria-label'))).toBe(
          joint.getAttribute('aria-label')?.endsWith('Left'),
        );
      }
    }
  });
});
