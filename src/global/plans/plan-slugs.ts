/** A plan's slug is goal, "-", level, such as "leaner-beginner". */
export const planRoute = (planSlug?: string | null): string => (planSlug ? `/plans/${planSlug}` : '/goals');

export const firstDashPart = (text: unknown): string | null =>
  text && typeof text === 'string' ? text.split('-')[0] : null;

/** Undefined when nothing follows a dash. */
export const secondDashPart = (text?: string | null): string | null | undefined => (text ? text.split('-')[1] : null);
