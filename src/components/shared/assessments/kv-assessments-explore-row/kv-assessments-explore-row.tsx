/*
 * Shows assessments as a scrollable row of cards under a heading that links to the full list. The
 * cards come from the shared assessment content, while the member's release data comes from the
 * store and is passed on to each card. The store is followed from connecting to disconnecting.
 */
import { Component, h, State } from '@stencil/core';
import { navigationHistory } from '../../../../global/routing/navigation-history';
import { translate } from '../../../../global/translations/translate';
import type { ReleaseData } from '../../../../global/user-doc/user-doc';
import { appStore } from '../../../../stores/app-store';
import { CardRow } from '../../lists/kv-scrollable-row/card-row';
import { renderAssessmentCards } from '../assessment-parts/assessment-parts';

/** A row with a card for every assessment. */
@Component({ tag: 'kv-assessments-explore-row', styleUrl: 'kv-assessments-explore-row.css' })
export class KvAssessmentsExploreRow {
  /**
   * May be undefined, as when the user has no `meta`; the cards are drawn all the same.
   */
  @State() releaseData: Partial<ReleaseData> | undefined;

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({ releaseData: user.meta?.releaseData }));
  }

  componentDidLoad() {
    // Runs once for each element, after its first render, so neither a redraw nor a reconnection
    // adds the path again.
    navigationHistory.push(location.pathname);
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  render() {
    // Serves as both the visible heading and the name of the card row.
    const name = translate('EXPLORE_FITNESS_ASSESSMENTS');
    return [
      <header>
        <h2 class="kv-section-title">{name}</h2>
        <ion-button fill="clear" size="small" href="/assessments">
          {translate('VIEW_ALL')}
        </ion-button>
      </header>,
      <CardRow name={name}>{renderAssessmentCards(this.releaseData)}</CardRow>,
    ];
  }
}
