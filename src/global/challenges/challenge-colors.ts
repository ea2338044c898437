const RED = 'var(--color-kv-error)';
const LIME = 'var(--color-kv-lime)';
const feature = (number: number) => `var(--color-kv-feature-${number})`;

const MEMBER_COLORS = [RED, LIME, feature(1), feature(2)];
const TEAM_COLORS = [feature(2), RED, LIME, feature(1), feature(3), LIME];

/** Of the member at this place in a list. */
export const getProgressSegmentColor = (index: number): string => MEMBER_COLORS[index % MEMBER_COLORS.length];

export const getTeamColor = (index: number): string => TEAM_COLORS[index % TEAM_COLORS.length];

/** Of the member's own progress. */
export const getChallengeBaseColor = (): string => 'var(--color-kv-blue)';

/** Of everybody's progress together. */
export const getChallengeAccentColor = (): string => 'var(--color-kv-orange)';
