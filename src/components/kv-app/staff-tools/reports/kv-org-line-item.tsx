/*
 * Shows one organisation as a list row, with its activations, the age of its figures and its
 * activity counts. It keeps no state and reads nothing itself: everything comes from the entry
 * passed in and the clock, and the org-figures helpers judge what is expired or stale.
 */
import { Component, h, Prop } from '@stencil/core';
import { format } from 'date-fns';
import { now } from '../../../../global/clock/clock';
import {
  activityChange,
  hasExpired,
  hasStaleFigures,
  type OrgEntry,
} from '../../../../global/staff-reports/org-figures';
import { renderActivityCounts, renderCount } from './report-parts';

/**
 * The keys name fields of the entry, and their order is that of the columns. The first label
 * carries the wording that the shorter ones continue.
 */
const MONTHS = { month_1: 'Members active 1 month', month_3: '3 months', month_6: '6 months', month_12: '1 year' };

/** One organisation in the list of the reports. */
@Component({ tag: 'kv-org-line-item', styleUrl: 'kv-org-line-item.css' })
export class KvOrgLineItem {
  @Prop() org!: OrgEntry;

  private renderChange() {
    const { text, color, icon } = activityChange(this.org);
    return (
      <ion-chip color={color} outline>
        <ion-icon name={icon} aria-hidden="true" />
        {text}
      </ion-chip>
    );
  }

  /**
   * An empty name falls back to the id, and missing redemption counts show as 0. If orgId is
   * undefined no change is worked out, and renderCount puts a dash.
   */
  render() {
    const { org } = this;
    const isExpired = hasExpired(org, now());
    return (
      <ion-item button detail lines="none">
        <div class="columns">
          <div class="about">
            <strong class={{ danger: isExpired }} title={isExpired ? 'Expired' : undefined}>
              {org.name || org.id}
            </strong>
            <span class="kv-quiet">
              {org.totalActivatedRedemptions ?? 0}/{org.totalAvailableRedemptions ?? 0} activations
            </span>
            <small class={{ 'last-updated': true, 'kv-quiet': true, danger: hasStaleFigures(org, now()) }}>
              {org.lastStatRefresh ? `Updated ${format(org.lastStatRefresh, 'PPp')}` : ''}
            </small>
          </div>
          <dl class="counts">
            {renderActivityCounts(org, MONTHS)}
            {renderCount('change', org.orgId && this.renderChange())}
          </dl>
        </div>
      </ion-item>
    );
  }
}
