/*
 * Drives the file chooser without a dialog: the test finds the `input` in the document and
 * dispatches its events itself.
 */
import { expect, it } from '@stencil/vitest';
import { chooseFile } from './choose-file';

it('hands a file to the last who asked, and nothing when the chooser was cancelled', async () => {
  const file = new File(['a,b'], 'people.csv');
  const doubleTap = [chooseFile('.csv'), chooseFile('.csv')];
  const chooser = document.querySelector('input') as HTMLInputElement;
  // A `FileList` has no constructor, so a `DataTransfer` supplies one.
  const chosen = new DataTransfer();
  chosen.items.add(file);
  Object.assign(chooser, { files: chosen.files }).dispatchEvent(new Event('change'));
  expect(await Promise.all(doubleTap)).toEqual([undefined, file]);

  const cancelled = chooseFile('image/*');
  // The earlier file must be gone by the next request.
  expect([chooser.accept, chooser.files?.length]).toEqual(['image/*', 0]);
  chooser.dispatchEvent(new Event('cancel'));
  expect(await cancelled).toBeUndefined();
});
