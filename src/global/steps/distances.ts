import { roundToTenth } from '../utils/numbers';

const METERS_PER_MILE = 1609.344;

export function metersToDistances(meters?: number | null): { miles: number; kilometers: number } {
  return {
    miles: roundToTenth((meters ?? 0) / METERS_PER_MILE),
    kilometers: roundToTenth((meters ?? 0) / 1000),
  };
}

/** In kilometers when the unit says so, else in miles. */
export function metersToUnit(meters: number | null | undefined, unit?: string | null): number {
  return metersToDistances(meters)[unit === 'kilometers' ? 'kilometers' : 'miles'];
}

/** The text key of the unit's name. */
export const distanceUnitKey = (unit?: string | null) => (unit === 'kilometers' ? 'KILOMETERS' : 'MILES');
