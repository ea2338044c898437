/*
 * Proves that a photo with object-fit: cover is cropped in the drawn picture, not squeezed.
 */
import { expect, it } from '@stencil/vitest';
import { pictureOfElement } from './element-picture';

it('cuts a photo to its box, as the page does', async () => {
  const stripes = Object.assign(document.createElement('canvas'), { width: 300, height: 100 });
  const context = stripes.getContext('2d') as CanvasRenderingContext2D;
  for (const [index, color] of ['red', 'lime', 'blue'].entries()) {
    context.fillStyle = color;
    context.fillRect(index * 100, 0, 100, 100);
  }
  const card = document.body.appendChild(document.createElement('photo-card'));
  card.innerHTML = `<img src="${stripes.toDataURL()}" style="display: block; width: 50px; height: 50px; object-fit: cover">`;
  await card.querySelector('img')?.decode();

  const picture = (await pictureOfElement(card))?.getContext('2d');
  const colorAt = (x: number) => picture?.getImageData(x, 50, 1, 1).data.join();
  // Cover scales 300x100 by 0.5 to 150x50, so the centred 50px box shows the lime third alone. At
  // scale 2 the picture is 100px wide; a squeezed photo would be red at 4 and blue at 95.
  expect([4, 50, 95].map(colorAt)).toEqual(Array(3).fill('0,255,0,255'));
});
