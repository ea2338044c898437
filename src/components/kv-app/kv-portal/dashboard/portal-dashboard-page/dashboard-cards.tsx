/*
 * Turns an organisation, a period and, once they are there, its figures into the grid of dashboard
 * cards. The cards of the period are described as data, and one loop gives them the same section
 * and header. Their bodies are functions, called only when figures exist; until then each visible
 * card shows a loading sign. The card of activations stands apart, because its two counts come
 * from the organisation itself and need no figures.
 */
import { h } from '@stencil/core';
import type { ReportDateRange } from '../../../../../global/date-range/date-range';
import {
  type MemberStatsTotals,
  minutesPerActiveMember,
} from '../../../../../global/member-reports/member-stats-totals';
import type { ReportMember } from '../../../../../global/member-reports/report-rows';
import type { TopWorkout } from '../../../../../global/member-reports/top-workouts';
import { isOrgReportVisible } from '../../../../../global/organizations/org-access';
import type { Organization } from '../../../../../global/organizations/organization';
import { translate } from '../../../../../global/translations/translate';
import { percentOf } from '../../../../../global/utils/numbers';

/** All that the dashboard shows of one period. */
export interface DashboardFigures {
  /**
   * The number of entries is also the whole against which engagement is measured.
   */
  members: ReportMember[];
  totals: MemberStatsTotals;
  topTenWorkouts: TopWorkout[];
}

/**
 * The title also serves as the key of the rendered section, so two cards must not share one.
 * Without `info` the header gets no info button.
 */
interface PeriodCard {
  title: string;
  info?: string;
  isWide?: boolean;
  isHidden?: boolean;
  body: (figures: DashboardFigures) => unknown;
}

/**
 * With a part of 30 and a whole of 120 the first tile reads "30 / 120", and the second shows the
 * percentage of the two. With a whole of 0 the first tile shows the part alone. The share is
 * passed as a text because of its percent sign, so it does not count up.
 */
const renderShare = (partTitle: string, shareTitle: string, part: number, whole: number) => (
  <div class="tiles">
    <dashboard-numbers-card cardTitle={partTitle} valueOne={part} valueTwo={whole} />
    <dashboard-numbers-card cardTitle={shareTitle} valueOne={`${percentOf(part, whole)}%`} />
  </div>
);

/**
 * Built anew at each render, so a change in what the organisation shows, or in the language, takes
 * effect with the next one. The order here is the order on the page.
 */
const periodCards = (org: Organization, dateRange: ReportDateRange): PeriodCard[] => [
  {
    title: translate('ENGAGEMENT'),
    info: translate('ENGAGEMENT_INFO_MESSAGE'),
    body: ({ members, totals }) =>
      renderShare(
        translate('ENGAGED_MEMBERS'),
        translate('ACTIVE_ENGAGEMENT'),
        totals.activeMemberCount,
        members.length,
      ),
  },
  {
    title: translate('DAILY_USAGE'),
    info: translate('DAILY_USAGE_INFO_MESSAGE'),
    isWide: true,
    body: ({ members }) => <kv-daily-usage-chart members={members} dateRange={dateRange} />,
  },
  {
    title: translate('TOP_CATEGORIES'),
    info: translate('TOP_CATEGORIES_INFO_MESSAGE'),
    isWide: true,
    body: ({ totals }) => <kv-top-categories-chart workoutTypeCount={totals.workoutTypeCount} />,
  },
  {
    title: translate('MOST_POPULAR_WORKOUTS'),
    isWide: true,
    isHidden: !isOrgReportVisible(org, 'showTopTenWorkouts'),
    body: ({ topTenWorkouts }) => <portal-top-workouts-list topTenWorkouts={topTenWorkouts} />,
  },
  {
    title: translate('AVERAGE_MINUTES'),
    info: translate('AVERAGE_MINUTES_INFO_MESSAGE'),
    isWide: true,
    isHidden: !isOrgReportVisible(org, 'showMemberReport'),
    body: ({ totals }) => (
      <dashboard-numbers-card
        cardTitle={translate('MINS_PER_ACTIVE_MEMBER')}
        valueOne={minutesPerActiveMember(totals)}
      />
    ),
  },
];

/**
 * The defaults of 0 step in when a count is undefined, but not when it is null. The subtitle takes
 * the place of the period, since these counts do not depend on the chosen dates.
 */
const renderActivations = ({
  totalActivatedRedemptions: taken = 0,
  totalAvailableRedemptions: seats = 0,
}: Organization) => (
  <section class="kv-report-card">
    <dashboard-card-header
      cardTitle={translate('ACTIVATIONS')}
      cardSubtitle={translate('ACTIVATIONS_NOTE')}
      cardInfoMessage={translate('ACTIVATIONS_INFO_MESSAGE')}
      cardInfoMessageSubtitle={translate('ACTIVATIONS_INFO_MESSAGE_SUBTITLE')}
      infoButton
      exportButton
    />
    {renderShare(translate('ACCOUNTS_CREATED'), translate('SIGN_UP_COMPLETION'), taken, seats)}
  </section>
);

/** Without figures, the cards of the period show that they are coming. */
export const renderDashboardCards = (org: Organization, dateRange: ReportDateRange, figures?: DashboardFigures) => (
  <div class="cards">
    {renderActivations(org)}
    {periodCards(org, dateRange)
      .filter(({ isHidden }) => !isHidden)
      .map(({ title, info, isWide = false, body }) => (
        <section key={title} class={{ 'kv-report-card': true, wide: isWide }}>
          <dashboard-card-header
            cardTitle={title}
            dateRange={dateRange}
            cardInfoMessage={info}
            infoButton={Boolean(info)}
            exportButton
          />
          {figures ? body(figures) : <kv-loading />}
        </section>
      ))}
  </div>
);
