/*
 * Builds the portal's menu as plain data and tells which of its rows an address belongs to.
 * portalMenu lays out titled sections and leaves out rows, or a whole section, according to the
 * organisation's visible reports, its type and the assignments flag. Row paths are relative to the
 * organisation's address, and isActive compares them in that form. Nothing is kept between calls,
 * so a changed organisation needs a new call.
 */
import { isOrgReportVisible } from '../../../../global/organizations/org-access';
import type { Organization } from '../../../../global/organizations/organization';
import { translate } from '../../../../global/translations/translate';

interface PortalMenuRow {
  label: string;
  /** Below the organisation's address; empty for the organisation's own page. */
  path: string;
  icon?: string;
  customIcon?: string;
}

export interface PortalMenuSection {
  title: string;
  rows: PortalMenuRow[];
  /** The button that switches the organisation stands beside its title. */
  offersSwitch?: boolean;
}

/**
 * Gives a list of one or none, so that spreading it adds the entry or nothing at all; a bare
 * condition would leave a false among the rows.
 */
const when = <Entry>(isShown: boolean, entry: Entry): Entry[] => (isShown ? [entry] : []);

/** The portal's menu. While the organisation is unknown, only what every organisation has. */
export function portalMenu(org: Organization | undefined, assignmentsAllowed: boolean): PortalMenuSection[] {
  return [
    {
      title: translate('REPORTS'),
      rows: [
        { label: translate('DASHBOARD'), icon: 'pie-chart', path: '/dashboard' },
        ...when(isOrgReportVisible(org, 'showGroups'), {
          label: translate('GROUP_REPORTS'),
          icon: 'bar-chart',
          path: '/groups',
        }),
        ...when(isOrgReportVisible(org, 'showAllMembersReport'), {
          label: translate('MEMBER_REPORTS'),
          customIcon: 'people-trending',
          path: '/members-report',
        }),
      ],
    },
    ...when(org?.orgType === 'education', {
      title: translate('GRADES'),
      rows: [
        { label: translate('CURRICULUM'), icon: 'school', path: '/curriculum' },
        ...when(assignmentsAllowed, {
          label: translate('ASSIGNMENT_S', { smart_count: 2 }),
          icon: 'document-text',
          path: '/assignments',
        }),
      ],
    }),
    {
      title: translate('MY_ORGANIZATION'),
      offersSwitch: true,
      rows: [
        ...when(isOrgReportVisible(org, 'hideAllMemberData'), {
          label: translate('MANAGE_MEMBERS'),
          icon: 'people',
          path: '/manage-members',
        }),
        { label: translate('ORGANIZATION_DETAILS'), icon: 'options', path: '' },
        { label: translate('CHALLENGE', { smart_count: 2 }), customIcon: 'challenges-icon', path: '/challenges' },
        { label: translate('INTEGRATIONS'), icon: 'extension-puzzle', path: '/integrations' },
      ],
    },
  ];
}

/** Whether a row stands for the address, or for a page above it. */
export function isActive(path: string, address: string | null): boolean {
  // '/organization/a/groups/dashboard' splits into '', 'organization', 'a', 'groups' and
  // 'dashboard': the id is skipped, and 'groups' is compared with '/groups' less its slash. An
  // address that ends after the id gives an empty page, which matches the organisation's own row;
  // null gives no area and so no match.
  const [, area, , page = ''] = address?.split(/[/?#]/) ?? [];
  return area === 'organization' && page === path.slice(1);
}
