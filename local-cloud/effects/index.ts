// Everything that the local cloud does when documents change. A line a feature.

export { checkRestoredPurchases } from './check-restored-purchases';
export { countAssignmentMinutes } from './count-assignments';
export { countChallengeMember, keepChallengeTotals, recountChallenge } from './count-challenges';
export { countSeats } from './count-seats';
export { endOrganizationAccess, forgetDeletedGroups } from './end-memberships';
export { fetchArticleBodies } from './fetch-article-bodies';
export { freeRedeemedAccess } from './free-redeemed-access';
export { keepAdministratorNames, keepAdministrators } from './keep-administrators';
export { keepEnglishTexts } from './keep-english-texts';
export { keepMemberRows } from './keep-member-rows';
export { keepMemberTotals } from './keep-member-totals';
export { keepRewardKeys } from './keep-reward-keys';
export { keepTeamLinks } from './keep-team-links';
export { sendInviteEmails } from './send-invite-emails';
