/*
 * Checks the geometry, the fill and the needle of the rings by reading the attributes of the
 * rendered SVG.
 */
import { expect, h, it, render } from '@stencil/vitest';
import './kv-rings';

const ring = (id: string, portion: number, total: number) => ({ id, portion, total, color: 'red' });

const numbers = (root: Element, part: string, name: string) =>
  [...root.querySelectorAll(part)].map((circle) => Number(circle.getAttribute(name)));

it('shares the room among the rings that exist, and fills each up to its goal at most', async () => {
  const rings = [ring('a', 25, 100), undefined, ring('b', 150, 100), ring('c', 5, 0), ring('d', 0, 10)];
  const { root } = await render(<kv-rings rings={rings} />);
  expect(numbers(root, '.track', 'r')).toEqual([46.25, 36.25, 26.25, 16.25]);
  expect(numbers(root, '.arc', 'stroke-dashoffset')).toEqual([0.75, 0]);
  expect(numbers(root, '.arc', 'pathLength')).toEqual([1, 1]);
});

// The one undefined entry keeps the list from being empty, which would render no SVG at all. A
// quarter of the time gives 0.25 * 360 = 90 degrees.
it.each([
  [0, undefined],
  [0.25, 'rotate(90 50 50)'],
  [1, 'rotate(360 50 50)'],
  [1.01, undefined],
])('with %s of the time gone the needle is at %s', async (pacerComplete, turn) => {
  const { root } = await render(<kv-rings rings={[undefined]} pacerComplete={pacerComplete} />);
  expect(root.querySelector('.needle')?.getAttribute('transform')).toBe(turn);
});
