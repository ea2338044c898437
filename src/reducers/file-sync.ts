export interface SyncProgress {
  totalFileCount: number;
  /** Bytes. */
  sizeOfFilesDownloaded: number;
  numberOfFilesDownloaded: number;
}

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
