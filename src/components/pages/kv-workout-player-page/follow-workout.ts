import type { WorkoutPlayerSliceState } from '../../../reducers/workout-player';
import { appStore } from '../../../stores/app-store';

/**
 * Maps the engine's snapshots to a component, until the returned function is called. The end of a workout empties the
 * slice: the component keeps its last picture while the end page slides in.
 */
export const followWorkout = <Mapped extends object>(
  component: NoInfer<{ [Field in keyof Mapped]: unknown }>,
  pick: (snapshot: WorkoutPlayerSliceState) => Mapped,
): (() => void) =>
  appStore.mapStateToProps<object>(component, ({ workoutPlayer }) =>
    workoutPlayer.workoutSlug ? pick(workoutPlayer) : {},
  );
