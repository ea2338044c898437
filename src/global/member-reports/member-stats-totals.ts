/*
 * Adds up the figures of a list of members for the totals of a report. Members may lack some or
 * all figures, as their rows exist before the figures are read. The average per active member is
 * derived afterwards from the finished totals, so it rests on the same minutes and the same head
 * count.
 */
import { roundToTenth, sumOf } from '../utils/numbers';
import { countByType, type MemberStats, type ReportType } from './report-figures';

/** The figures of several members together. */
export interface MemberStatsTotals {
  activeMemberCount: number;
  /** Workouts and the learning library; meditations and assessments are no part of it. */
  totalMinutes: number;
  totalWorkouts: number;
  totalMeditations: number;
  workoutTypeCount: Record<ReportType, number>;
  /**
   * A sum over members, not distinct dates: two members active on the same day make 2.
   */
  totalUniqueMemberActiveDays: number;
  totalSteps: number;
  totalDistanceMeters: number;
}

/**
 * Steps or distance alone are enough to be active.
 */
const isActive = ({ activeDaysCount, stepCount, distanceMeters }: Partial<MemberStats>) =>
  Boolean(activeDaysCount || stepCount || distanceMeters);

export function sumMemberStats(members: Partial<MemberStats>[] = []): MemberStatsTotals {
  return {
    activeMemberCount: members.filter(isActive).length,
    totalMinutes:
      sumOf(members, (member) => member.activeMinutes) + sumOf(members, (member) => member.learningLibraryMinutes),
    totalWorkouts: sumOf(members, (member) => member.workoutCount),
    totalMeditations: sumOf(members, (member) => member.meditationCount),
    workoutTypeCount: countByType((type) => sumOf(members, (member) => member.workoutTypeCount?.[type])),
    totalUniqueMemberActiveDays: sumOf(members, (member) => member.activeDaysCount),
    totalSteps: sumOf(members, (member) => member.stepCount),
    totalDistanceMeters: sumOf(members, (member) => member.distanceMeters),
  };
}

/**
 * With nobody active the 0 itself is returned, which avoids dividing by it. 32 minutes over 2
 * members give 16.
 */
export const minutesPerActiveMember = ({ totalMinutes, activeMemberCount }: MemberStatsTotals): number =>
  activeMemberCount && roundToTenth(totalMinutes / activeMemberCount);
