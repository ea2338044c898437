let chooser: HTMLInputElement | undefined;
let answer: ((file?: File) => void) | undefined;

/** It stays in the document: Safari loses the choice of an input that stands nowhere. */
function addChooser(): HTMLInputElement {
  const input = Object.assign(document.createElement('input'), { type: 'file', hidden: true });
  input.addEventListener('change', () => answer?.(input.files?.[0]));
  input.addEventListener('cancel', () => answer?.());
  return document.body.appendChild(input);
}

/**
 * Opens the device's file chooser, which browsers allow only shortly after a tap. Resolves to nothing when it was
 * cancelled. Of two calls for a double tap the later one gets the file. `accept` is such as ".csv" or "image/*".
 */
export function chooseFile(accept: string): Promise<File | undefined> {
  answer?.();
  chooser ??= addChooser();
  // With the last file still in it, choosing that one again would be no change.
  Object.assign(chooser, { accept, value: '' });
  try {
    // Safari allows a click in the tap itself alone, and this for some seconds: a question may have come in between.
    chooser.showPicker();
  } catch {
    // Older browsers lack it.
    chooser.click();
  }
  return new Promise((resolve) => (answer = resolve));
}
