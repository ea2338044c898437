/** The muscles that exercises work, as the body map shows them. */
export const defaultMuscles = {
  abs: false,
  arms: false,
  biceps: false,
  calves: false,
  chest: false,
  glutes: false,
  hamstrings: false,
  hipFlexor: false,
  lowerBack: false,
  quadriceps: false,
  shoulders: false,
  triceps: false,
  upperBack: false,
};

export type Muscle = keyof typeof defaultMuscles;

/** What a member can choose: the rest of the arm belongs to the biceps. */
export type FocusArea = Exclude<Muscle, 'arms'>;
