import { settleWrite } from '../../../../global/cloud/settle-write';
import { type Watch, type WriteOne, writeForAll } from '../../../../global/cloud/write-for-all';
import { database } from '../../../../global/organizations/org-documents';
import { translate } from '../../../../global/translations/translate';
import { showAlert } from '../../../../global/ui/alert';
import { presentLoading, whileLoading } from '../../../../global/ui/loading';

/** A busy cloud is longer silent over a longer list, and who closes the tab before all is sent may lose the rest. */
const patienceWith = (count: number) => Math.min(10_000 + count * 200, 60_000);

/** Covers the page for the time of some work on a list, and says how far it is: the work tells how many are done more. */
export function whileCounting<Answer>(
  total: number,
  work: (done: (count: number) => void) => Promise<Answer>,
): Promise<Answer> {
  let count = 0;
  let isCovered = true;
  const progress = () => (total > 1 ? { message: translate('COUNT_OF_TOTAL', { count, total }) } : {});
  const done = (more: number) => {
    count += more;
    if (isCovered) void presentLoading(progress());
  };
  return whileLoading(() => work(done).finally(() => (isCovered = false)), progress());
}

interface Many<Item> extends Pick<Watch<Item>, 'isChecked' | 'stillOpen'> {
  nameOf: (item: Item) => string;
  /** Hears who is done, be it long after the page has gone on. */
  onWritten?: (written: Item[]) => unknown;
}

/**
 * Writes for all of them. Resolves to the items that were refused; the administrator has been told their names, and is
 * told of those that are refused later.
 */
export async function writeEach<Item>(
  items: Item[],
  write: WriteOne<Item>,
  { nameOf, isChecked, stillOpen, onWritten }: Many<Item>,
): Promise<Item[]> {
  if (!items.length) return [];
  let refused: Item[] = [];
  const outcome = await whileCounting(items.length, (done) => {
    const writing = async () => {
      refused = await writeForAll(database(), items, write, { isChecked, onWritten: done, stillOpen });
      if (refused.length && stillOpen) refused = await stillOpen(refused);
      const written = items.filter((item) => !refused.includes(item));
      if (written.length) onWritten?.(written);
      if (!refused.length) return;
      const names = refused.map((item) => nameOf(item)).join(', ');
      void showAlert(translate('THERE_WAS_AN_ERROR'), translate('NOT_SAVED_FOR', { names }));
    };
    return settleWrite(writing(), { patienceMs: patienceWith(items.length) });
  });
  return outcome === 'failed' ? items : refused;
}
