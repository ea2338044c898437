// Everything that the local cloud does when documents change. A line a feature.

export { checkRestoredPurchases } from './check-restored-purchases';
export { keepMemberTotals } from './keep-member-totals';
