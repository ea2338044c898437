import type { WriteOptions, WriteOutcome } from '../../../../global/cloud/settle-write';
import { translate } from '../../../../global/translations/translate';
import { showAlert } from '../../../../global/ui/alert';
import { presentLoading, whileLoading } from '../../../../global/ui/loading';

/** Offline writes that are refused later come back together. */
const LATE_REFUSALS_MS = 1000;

/**
 * Writes all at once, under a cover that says how far it is. Resolves to the items that were refused; the administrator
 * has been told their names, and is told of those that are refused later.
 */
export async function writeEach<Item>(
  items: Item[],
  write: (item: Item, options: WriteOptions) => Promise<WriteOutcome>,
  nameOf: (item: Item) => string,
): Promise<Item[]> {
  let untold: Item[] = [];
  let isLate = false;
  const tell = () => {
    const names = untold.map(nameOf).join(', ');
    untold = [];
    void showAlert(translate('THERE_WAS_AN_ERROR'), translate('NOT_SAVED_FOR', { names }));
  };

  let ended = 0;
  const progress = () =>
    items.length > 1 ? { message: translate('COUNT_OF_TOTAL', { count: ended, total: items.length }) } : {};

  const writeOne = async (item: Item) => {
    const onRefused = () => {
      if (isLate && !untold.length) setTimeout(tell, LATE_REFUSALS_MS);
      untold.push(item);
    };
    const outcome = await write(item, { onRefused });
    ended += 1;
    void presentLoading(progress());
    return outcome;
  };
  const outcomes = await whileLoading(() => Promise.all(items.map(writeOne)), progress());
  isLate = true;
  if (untold.length) tell();
  return items.filter((_, index) => outcomes[index] === 'failed');
}
