/*
 * Draws the pictures of the real content and checks that they are repeatable, distinct and free of
 * broken values, that an exercise changes between its frames, and that the text of a path stays
 * out of the SVG.
 */
import { expect, it } from 'vitest';
import { readContent } from '../content/read-content';
import { drawPictureForPath } from './draw-picture';

const { documents } = readContent(new Date(2026, 1, 14));
const paths = [
  ...documents.workouts.map(({ slug }) => `images/workouts/${slug}.jpg`),
  ...documents.collections.map(({ slug }) => `images/series/${slug}.jpg`),
  ...documents.meditations.map(({ slug }) => `images/meditations/${slug}.jpg`),
  ...documents.learningLibrary.map(({ slug }) => `images/learning-library/${slug}.jpg`),
];

it('draws each slug a picture of its own, the same one every time', () => {
  const pictures = paths.map(drawPictureForPath);
  expect(paths.map(drawPictureForPath)).toEqual(pictures);
  expect(new Set(pictures).size).toBe(paths.length);
  // A missing table entry or failed arithmetic would show up as one of these words in the text.
  expect(pictures.filter((picture) => /NaN|undefined/.test(picture))).toEqual([]);
});

it('shows the movement of an exercise between its first and its middle frame', () => {
  const frame = (name: string) => drawPictureForPath(`images/exercises/standard/${name}/squat.jpg`);
  expect(frame('first-frame')).not.toBe(frame('middle-frame'));
});

it('copes with any file name', () => {
  // The unknown folder leads to the default branch of drawPicture.
  const picture = drawPictureForPath('images/unknown/"><script>.png');
  expect(picture).toMatch(/^<svg/);
  expect(picture).not.toContain('script');
});
