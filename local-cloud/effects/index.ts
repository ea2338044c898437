// Everything that the local cloud does when documents change. A line a feature.

export { keepMemberTotals } from './keep-member-totals';
