/*
 * Follows a download run: the start action raises the flag and zeroes the counters, status actions
 * replace the progress, and the completed action lowers the flag. An error is stored beside these
 * without touching them.
 */
import type { SyncProgress } from '../global/native/kavora-mobile';
import { type Action, ActionType } from './action-types';

/** The download of workout files for use without a network. */
export interface FileSyncState {
  syncingFiles: boolean;
  syncFilesProgress: SyncProgress;
  syncFilesError: unknown;
}

export const initialFileSyncState = (): FileSyncState => ({
  syncingFiles: false,
  syncFilesProgress: { totalFileCount: 0, sizeOfFilesDownloaded: 0, numberOfFilesDownloaded: 0 },
  syncFilesError: null,
});

export function fileSyncReducer(state = initialFileSyncState(), action: Action): FileSyncState {
  switch (action.type) {
    case ActionType.SYNC_FILES_STARTED:
      // Fresh counters keep the figures of the previous run from showing before the first status
      // arrives.
      return { ...state, syncFilesProgress: initialFileSyncState().syncFilesProgress, syncingFiles: true };
    case ActionType.SYNC_FILES_STATUS:
      // Each report replaces the whole progress record, so it must carry totals and not
      // increments.
      return { ...state, syncFilesProgress: action.downloadProgress };
    case ActionType.SYNC_FILES_ERROR:
      return { ...state, syncFilesError: action.error };
    case ActionType.SYNC_FILES_COMPLETED:
      return { ...state, syncingFiles: false };
    default:
      return state;
  }
}
