import type { WriteOptions, WriteOutcome } from '../../../../global/cloud/settle-write';
import { showErrorToast } from '../../../../global/toast/toast';

/** Writes all at once. However many are refused, the administrator is told once. */
export function writeEach<Item>(
  items: Item[],
  write: (item: Item, options: WriteOptions) => Promise<WriteOutcome>,
): Promise<WriteOutcome[]> {
  let told: Promise<void> | undefined;
  const onRefused = () => (told ??= showErrorToast());
  return Promise.all(items.map((item) => write(item, { onRefused })));
}
