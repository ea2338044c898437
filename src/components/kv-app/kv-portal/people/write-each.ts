import { settleWrite } from '../../../../global/cloud/settle-write';
import { type WriteOne, writeForAll } from '../../../../global/cloud/write-for-all';
import { database } from '../../../../global/organizations/org-documents';
import { translate } from '../../../../global/translations/translate';
import { showAlert } from '../../../../global/ui/alert';
import { presentLoading, whileLoading } from '../../../../global/ui/loading';

/** A busy cloud is longer silent over a longer list, and who closes the tab before all is sent may lose the rest. */
const patienceWith = (count: number) => Math.min(10_000 + count * 200, 60_000);

/**
 * Writes for all of them, under a cover that says how far it is. Resolves to the items that were refused; the
 * administrator has been told their names, and is told of those that are refused later.
 */
export async function writeEach<Item>(
  items: Item[],
  write: WriteOne<Item>,
  nameOf: (item: Item) => string,
): Promise<Item[]> {
  let written = 0;
  let isCovered = true;
  const progress = () =>
    items.length > 1 ? { message: translate('COUNT_OF_TOTAL', { count: written, total: items.length }) } : {};
  const onWritten = (count: number) => {
    written += count;
    if (isCovered) void presentLoading(progress());
  };

  let refused: Item[] = [];
  const writing = async () => {
    refused = await writeForAll(database(), items, write, onWritten);
    if (!refused.length) return;
    const names = refused.map(nameOf).join(', ');
    void showAlert(translate('THERE_WAS_AN_ERROR'), translate('NOT_SAVED_FOR', { names }));
  };
  const patienceMs = patienceWith(items.length);
  const settle = () => settleWrite(writing(), { patienceMs }).finally(() => (isCovered = false));
  const outcome = await whileLoading(settle, progress());
  return outcome === 'failed' ? items : refused;
}
