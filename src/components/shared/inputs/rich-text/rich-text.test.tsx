/*
 * Drives the rich text editor in a real DOM and compares what it emits with what it shows.
 * `openEditor` renders it, records each emitted markup and returns a `paste` that hands files over
 * as a clipboard would; `largePhoto` and `pngOf` make those files. Pasted files are decoded and
 * shrunk asynchronously, so the tests poll the recorded texts before they look at the area.
 */
import { expect, h, it, render } from '@stencil/vitest';
import { find } from '../../testing/parts';
import { startUiKit } from '../../testing/ui-kit';
import './kv-rich-text-editor';
import { PHOTO_BYTES } from './shrink-photo';

startUiKit();

/** Noise, which no format can compress. */
async function largePhoto(): Promise<File> {
  const canvas = new OffscreenCanvas(1600, 800);
  const noise = new ImageData(1600, 800);
  // Every fourth byte is a pixel's alpha and stays at 255, so the noise is opaque: indexes 0 to 2
  // colour the first pixel, 3 is its alpha.
  noise.data.set(noise.data.map((_, index) => (index % 4 === 3 ? 255 : Math.random() * 256)));
  canvas.getContext('2d')?.putImageData(noise, 0, 0);
  return pngOf(canvas);
}

async function pngOf(canvas: OffscreenCanvas) {
  // A canvas that was never drawn on has no picture.
  canvas.getContext('2d');
  return new File([await canvas.convertToBlob()], 'photo.png', { type: 'image/png' });
}

async function openEditor(html: string, maxBytes?: number) {
  const texts: string[] = [];
  const { root } = await render(
    <kv-rich-text-editor
      html={html}
      maxBytes={maxBytes}
      onKvTextChange={({ detail }: CustomEvent) => texts.push(detail)}
    />,
  );
  const paste = (...files: File[]) => {
    const chosen = new DataTransfer();
    for (const file of files) chosen.items.add(file);
    find(root, '.ql-editor').dispatchEvent(new ClipboardEvent('paste', { clipboardData: chosen, bubbles: true }));
  };
  return { area: find(root, '.ql-editor'), texts, paste };
}

it('opens its own lists as they were, without what could run, and reports no change', async () => {
  const { area, texts } = await openEditor(
    '<ol><li data-list="bullet">One</li></ol><p><a href="javascript:alert(1)">Two</a></p><iframe src="/"></iframe>',
  );
  expect([find(area, 'li').dataset.list, area.textContent]).toEqual(['bullet', 'OneTwo']);
  expect(area.querySelector('[href], iframe')).toBeNull();
  // The starting text is set silently and before the editor listens for changes, so opening must
  // emit nothing.
  expect(texts).toEqual([]);
});

it('shrinks a photo in its proportions', async () => {
  const { area, texts, paste } = await openEditor('<p>Hi</p>');
  paste(await largePhoto());
  await expect.poll(() => texts.length).toBe(1);
  // The limit holds for the data URL alone; the 100 are for the markup around it.
  expect(texts[0].length).toBeLessThan(PHOTO_BYTES + 100);
  const photo = find(area, 'img') as HTMLImageElement;
  await photo.decode();
  // 1600 by 800 becomes 1024 by 512 or a smaller step. Rounding to whole pixels may move the ratio
  // a little, so one decimal is enough.
  expect(photo.naturalWidth / photo.naturalHeight).toBeCloseTo(2, 1);
});

it('refuses a photo for which there is no room, and takes the next that fits', async () => {
  const { area, texts, paste } = await openEditor('<p>Hi</p>', 5000);
  const dot = await pngOf(new OffscreenCanvas(2, 2));
  // The order matters: the first file exceeds the 5000 bytes and is taken back without an event,
  // the second passes for a PNG by its type but fails to decode, and the third must still get in.
  // Hence exactly one text.
  paste(await largePhoto(), new File(['no picture'], 'notes.png', { type: 'image/png' }), dot);
  await expect.poll(() => texts.length).toBe(1);
  expect(texts[0].length).toBeLessThan(5000);
  expect([area.querySelectorAll('img').length, area.textContent]).toEqual([1, 'Hi']);
});
