/** What staff can choose from when they try the scorer. */

export const WORKOUT_INTEREST_KEYS = [
  ...['strength', 'cardio', 'yoga', 'stretching', 'pilates', 'pt', 'barre', 'kettlebell', 'bodyweight', 'dumbbell'],
  ...['band', 'loop', 'foamroller', 'chair', 'undecided', 'lowImpact', 'kidFriendly', 'mobility', 'injuryRecovery'],
  ...['injuryPrevention', 'weightLoss', 'absCore', 'glutes', 'arms', 'legs', 'back', 'hotelTravel', 'running'],
  ...['cycling', 'swimming', 'hiit'],
];

/** As content editors name a workout's `avoidanceAreas`. */
export const SIDED_INJURY_AREA_KEYS = [
  ...['ankleLeft', 'ankleRight', 'elbowLeft', 'elbowRight', 'footLeft', 'footRight', 'hipLeft', 'hipRight'],
  ...['kneeLeft', 'kneeRight', 'lowerBack', 'neck', 'shoulderLeft', 'shoulderRight', 'upperBack'],
  ...['wristLeft', 'wristRight'],
];
