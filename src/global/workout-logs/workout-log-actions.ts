import type { ActionSheetButton } from '@ionic/core';
import { goTo } from '../routing/go-to';
import { translate } from '../translations/translate';
import { presentActionSheet } from '../ui/action-sheet';
import { whileLoading } from '../ui/loading';
import { presentModal } from '../ui/modals';
import { logTimeText, workoutLogContentRoute } from './log-content';
import type { WorkoutLog } from './workout-log';
import { openWorkoutLogQrModal } from './workout-log-qr';
import { deleteWorkoutLog, updateWorkoutLog } from './workout-log-store';
import { showWorkoutLogSyncSheet } from './workout-log-sync';

/** For a list that doesn't listen to the cloud: hears which note the log has now. */
type NoteChanged = (note: WorkoutLog['note']) => void;

/** The sheet would wait for a handler's promise; these close it at once. */
const button = (text: string, icon: string, action: () => unknown): ActionSheetButton => ({
  text,
  icon,
  handler: () => void action(),
});

/** Offers what can be done with a log. Resolves when the sheet has closed: to "delete" when the log is gone. */
export async function showWorkoutLogActions(
  log: WorkoutLog,
  onNoteChanged?: NoteChanged,
): Promise<'delete' | undefined> {
  const { id } = log;
  if (!id) return undefined;
  const route = workoutLogContentRoute(log);
  let isDeleted = false;
  const remove = async () => {
    const outcome = await whileLoading(() => deleteWorkoutLog(id));
    isDeleted = outcome === 'written' || outcome === 'pending';
  };

  await presentActionSheet({
    header: log.name || log.type,
    subHeader: logTimeText(log),
    cssClass: 'left-align',
    buttons: [
      ...(route ? [button(translate('VIEW_WORKOUT'), 'eye', () => goTo(route))] : []),
      button(log.note ? translate('EDIT_NOTE') : translate('ADD_NOTE'), 'document-text', () =>
        editWorkoutLogNote(log, onNoteChanged),
      ),
      button(translate('SHARE_WORKOUT'), 'person-add', () => openWorkoutLogQrModal(id)),
      button(translate('SYNC_WORKOUT_LOG'), 'repeat', () => showWorkoutLogSyncSheet(log)),
      { text: translate('DELETE_WORKOUT'), icon: 'trash', role: 'destructive', handler: remove },
      { text: translate('CANCEL'), icon: 'close', role: 'cancel' },
    ],
  });
  return isDeleted ? 'delete' : undefined;
}

/** Opens the editor and stores what it closes with. The list shows the note at once, and the old one if it is refused. */
export async function editWorkoutLogNote(log: WorkoutLog, onNoteChanged?: NoteChanged, draft?: string): Promise<void> {
  const note = await presentModal<string>('kv-workout-note', { note: log.note, draft }, { keyboardClose: false });
  if (note === undefined || !log.id) return;
  onNoteChanged?.(note);
  if ((await updateWorkoutLog(log.id, { note })) !== 'failed') return;
  onNoteChanged?.(log.note);
  await editWorkoutLogNote(log, onNoteChanged, note);
}
