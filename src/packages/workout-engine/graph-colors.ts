import type { TimerType } from './records';

/** Terminal colour codes of the graph that the player draws of its played seconds. */
export const GRAPH_COLORS: Record<TimerType | 'reset' | 'bold' | 'other', number> = {
  reset: 0,
  bold: 1,
  exercise: 41,
  'lead-in': 44,
  'warm-up': 45,
  cooldown: 42,
  'lead-out': 43,
  other: 40,
};
