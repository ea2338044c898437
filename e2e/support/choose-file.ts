import type { FileChooser, Locator } from 'playwright';

/** Taps what opens the device's file chooser, and picks the file there. */
export async function chooseFile(opener: Locator, file: Parameters<FileChooser['setFiles']>[0]): Promise<void> {
  const [chooser] = await Promise.all([opener.page().waitForEvent('filechooser'), opener.click()]);
  await chooser.setFiles(file);
}
