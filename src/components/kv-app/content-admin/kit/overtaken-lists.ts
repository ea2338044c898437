/** Ordered lists that two people changed at once: nobody replaces the other's unseen. */
import type { DocumentReference } from 'firebase/firestore';
import { type Change, Overtaken, saveUnlessOvertaken } from '../../../../global/cloud/changes';
import type { RecordEdit } from '../../../../global/cloud/record-edit';
import { settleWrite, type WriteOutcome } from '../../../../global/cloud/settle-write';
import { confirmAction } from '../../../../global/ui/alert';

/** "collectionItems" as "collection items". */
const nameOfList = (field: string) =>
  field.replace('WithOptions', '').replace(/[A-Z]/g, (letter) => ` ${letter.toLowerCase()}`);

export async function askAboutOvertaken<Item extends object>(edit: RecordEdit<Item>): Promise<void> {
  const isReplaced = await confirmAction({
    header: `Somebody else has changed the ${edit.overtaken.map(nameOfList).join(' and the ')}`,
    message: 'Replace their list with yours? Everything else that you changed is saved either way.',
    confirm: 'Replace',
    cancel: 'Keep theirs',
    isDestructive: true,
  });
  edit.settleOvertaken(isReplaced);
}

/**
 * The page may not have heard yet of what a colleague did a moment ago: `onOvertaken` gets the record as it is stored
 * then. Without an answer, nothing is replaced.
 */
export async function replaceLists(
  document: DocumentReference,
  changes: Change[],
  { refuse, onOvertaken }: { refuse: () => void; onOvertaken: (current: object) => void },
): Promise<WriteOutcome> {
  let isOvertaken = false;
  const write = saveUnlessOvertaken(document, changes).catch((error) => {
    if (!(error instanceof Overtaken)) throw error;
    isOvertaken = true;
    onOvertaken(error.current);
  });
  const outcome = await settleWrite(write, { onRefused: refuse, onPending: refuse });
  return isOvertaken || outcome === 'pending' ? 'failed' : outcome;
}
