/** The member has asked their device for less movement. Style sheets follow by themselves; scripts have to ask. */
export const prefersReducedMotion = (): boolean => window.matchMedia('(prefers-reduced-motion: reduce)').matches;
