export const STEP_VIEW_OPTIONS = ['steps', 'distance'] as const;

/** What a step chart measures. */
export type StepView = (typeof STEP_VIEW_OPTIONS)[number];

/** How much time a step chart shows. */
export type StepSegment = 'week' | 'month' | 'year';
