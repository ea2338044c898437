import { createStore } from '@stencil/store';

/** How far a log that was played on this page has got on its way to the member's account. */
export interface LogSave {
  /** "pending": the cloud doesn't answer, and the device goes on trying. "failed": the backup failed too. */
  state: 'saving' | 'pending' | 'written' | 'failed';
  /** The member's total of workouts without this one. The backend may raise it before any screen does. */
  sessionsBefore: number;
}

const { state: saves } = createStore<{ byLogId: Record<string, LogSave | undefined> }>({ byLogId: {} });

/** A component that asks while it renders is drawn again on every change. */
export const logSaveOf = (logId?: string | null): LogSave | undefined => (logId ? saves.byLogId[logId] : undefined);

export function setLogSave(logId: string, save: LogSave): void {
  saves.byLogId = { ...saves.byLogId, [logId]: save };
}
