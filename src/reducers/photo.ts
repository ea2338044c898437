export interface PhotoState {
  /** A JPEG data URL. */
  endWorkoutPhoto: string | null;
}

export const initialPhotoState = (): PhotoState => ({ endWorkoutPhoto: null });
