/**
 * Maps each kind of equipment to its icon's path: kettlebell gives
 * "/assets/icons/kettlebells.svg", in the plural.
 */
const icon = (name: string) => `/assets/icons/${name}.svg`;

export const EQUIPMENT_ICONS = {
  kettlebell: icon('kettlebells'),
  bodyweight: icon('bodyweight'),
  dumbbell: icon('dumbbell'),
  band: icon('band'),
  loop: icon('loop'),
  foamroller: icon('foamroller'),
  barre: icon('barre'),
  chair: icon('chair'),
  pilatesball: icon('pilatesball'),
};
