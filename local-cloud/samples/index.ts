// The samples of every feature: seeded side by side after content and sample members, before any effect runs.
// A line a feature.

export { seedChallenges } from './challenges';
export { seedContentDrafts } from './content-drafts';
export { seedLearningLibrary } from './learning-library';
export { seedOrganizations } from './organizations/seed-organizations';
export { seedSponsors } from './sponsors';
export { seedSubscriptions } from './subscriptions';
export { seedVoiceScripts } from './voice-scripts';
