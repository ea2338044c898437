import { accessesOf, portalHomePath } from '../../../global/organizations/org-access';
import { planRoute } from '../../../global/plans/plan-slugs';
import { translate } from '../../../global/translations/translate';
import type { AuthState } from '../../../reducers/auth';
import type { SubscriptionState } from '../../../reducers/subscription';
import { accessOf } from '../../../reducers/subscription-rules';

export interface MenuItem {
  label: string;
  /** The name of an icon of the UI kit, or the address of one of ours. */
  icon: string;
  /** Where it leads. An item without a path opens the support chat. */
  path?: string;
  /** Compared with the current path, see `isActive`. */
  activeKey?: string;
  /** How many things wait there. */
  badge?: number;
  /** Something about the account needs the member. */
  hasWarning?: boolean;
}

/** What the menu depends on. */
export interface MenuInputs {
  /** The menu stands beside the content and takes the place of the tab bar. */
  isWide: boolean;
  isPhoneApp: boolean;
  activePlanSlug: string | null;
  subscription: Pick<SubscriptionState, 'status' | 'isAuthenticated' | 'source' | 'showExpiringSoon'>;
  auth: Pick<
    AuthState,
    | 'orgId'
    | 'orgPermission'
    | 'orgAdmin'
    | 'orgOwner'
    | 'curriculumOnly'
    | 'kavoraAdmin'
    | 'signInProvider'
    | 'shouldShowVerifyEmail'
  >;
  /** The organisation of the member's account. */
  userOrgId: string | null;
  assignmentsAllowed: boolean;
  dueAssignments: number;
}

/** Their members get access from their organisation and would pay twice. */
const PROVIDERS_WITHOUT_PRICING = ['oidc.personify-pilot', 'oidc.personify-health', 'oidc.virgin-pulse'];

/** The menu from top to bottom, in groups with a line between them. */
export function menuItems(menu: MenuInputs): MenuItem[][] {
  const { isWide, subscription, auth } = menu;
  const hasWarning = subscription.showExpiringSoon || auth.shouldShowVerifyEmail;
  const access = accessOf(menu);
  const isSupported = access === 'has' && subscription.source !== 'kavora-youth';
  const paysElsewhere = PROVIDERS_WITHOUT_PRICING.includes(auth.signInProvider ?? '') && !menu.userOrgId;
  // Who has signed in may well have paid, until their record says otherwise.
  const isOpenToOffers = access === 'none' || (access === 'unknown' && !subscription.isAuthenticated);
  const mayBuy = isOpenToOffers && !paysElsewhere;
  const when = (shown: boolean, ...items: MenuItem[]) => (shown ? items : []);

  return [
    [
      isWide
        ? { label: translate('WORKOUTS'), icon: '/assets/icons/workouts.svg', path: '/', activeKey: 'workouts' }
        : { label: translate('HOME_MENU'), icon: '/assets/icons/workouts.svg', path: '/', activeKey: 'home' },
      ...when(mayBuy, {
        label: translate('PRICING'),
        icon: 'pricetag-outline',
        path: '/subscribe',
        activeKey: '/subscribe',
      }),
      ...when(
        isWide,
        {
          label: translate('MY_PLAN'),
          icon: '/assets/icons/plan.svg',
          path: planRoute(menu.activePlanSlug),
          activeKey: 'plan',
        },
        { label: translate('CUSTOM_WORKOUTS'), icon: 'star-outline', path: '/custom', activeKey: 'custom' },
        {
          label: translate('MY_KAVORA'),
          icon: '/assets/icons/my-kavora.svg',
          path: '/my-kavora',
          activeKey: 'my-kavora',
        },
      ),
      ...when(isSupported && menu.assignmentsAllowed, {
        label: translate('ASSIGNMENTS'),
        icon: 'clipboard-outline',
        path: '/my-assignments',
        activeKey: 'my-assignments',
        badge: menu.dueAssignments,
        hasWarning,
      }),
      ...when(isSupported, { label: translate('ASK_A_TRAINER'), icon: 'chatbubbles-outline' }),
      ...when(menu.isPhoneApp, {
        label: translate('REMINDERS'),
        icon: 'alarm-outline',
        path: '/reminders',
        activeKey: 'reminders',
      }),
      {
        label: translate('EXERCISE_LIBRARY'),
        icon: 'body-outline',
        path: '/exercise-library',
        activeKey: 'exercise-library',
      },
      {
        label: translate('MY_ACCOUNT'),
        icon: 'person-circle-outline',
        path: '/account',
        activeKey: 'account',
        hasWarning,
      },
    ],
    [
      { label: translate('HELP_CENTER'), icon: 'help-circle-outline', path: '/help', activeKey: 'help' },
      { label: translate('SETTINGS'), icon: 'settings-outline', path: '/settings', activeKey: 'settings' },
    ],
    when(accessesOf(auth).length > 0 || auth.kavoraAdmin, {
      label: translate('ADMIN_PORTAL'),
      icon: 'business-outline',
      // Staff may have no organisation of their own; the portal then lets them choose one.
      path: (auth.orgId && portalHomePath(auth, auth.orgId)) || '/organization',
    }),
  ];
}

/** Whether an item stands for the page that is shown. More than one can. */
export function isActive(key: string | undefined, path: string | null): boolean {
  if (!key || !path) return false;
  const pathHas = (...parts: string[]) => parts.some((part) => path.includes(part));
  // As a whole word: a plank is no plan.
  const isPlan = /\b(goals|plans?)\b/.test(path);
  switch (key) {
    case 'workouts':
      return !pathHas('custom') && (path === '/' || pathHas('/workouts/', 'collections'));
    case 'home':
      return path === '/' || isPlan || pathHas('custom', 'my-kavora');
    case 'plan':
      return isPlan;
    default:
      return pathHas(key);
  }
}
