/*
 * Lists the activities that can be logged by hand, narrows them down by name as the member
 * searches, and leads on to the details page. The search field reports a text, which is trimmed
 * into `searchTerm`; that state renders the rows again. A tap pushes the next page with the
 * activity's key, the search term and the day.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import { sortedExternalActivityTypes } from '../../../../global/outside-activities/external-activities';
import { pushPage } from '../../../../global/routing/go-to';
import { translate } from '../../../../global/translations/translate';
import { closeModal } from '../../../../global/ui/modals';
import { containsText } from '../../../../global/utils/texts';
import { renderActivityIcon } from '../log-picture/log-picture';

/**
 * Also the place where the unsearched list is split in two.
 */
const ROWS_WITH_ICON = 12;

/**
 * The key goes to the details page; a row without an icon is drawn without the picture's slot.
 */
interface Row {
  key: string;
  name: string;
  icon?: string;
}

/** The first step of logging an activity by hand: which one was it? */
@Component({ tag: 'kv-log-external-activity-choose', styleUrl: 'kv-log-external-activity-choose.css' })
export class KvLogExternalActivityChoose {
  @Element() host!: HTMLElement;

  /** The day that was picked in the calendar. */
  @Prop() date?: Date | string | null;

  @State() searchTerm = '';

  /**
   * The term goes along because the details page names an unknown activity by it.
   */
  private choose(activityKey: string) {
    const { searchTerm, date } = this;
    void pushPage(this.host, 'kv-log-external-activity-details', { activityKey, searchTerm, date });
  }

  private renderRows(rows: Row[]) {
    return (
      <ion-list>
        {rows.map(({ key, name, icon }, index) => (
          <ion-item
            key={key}
            button
            detail={false}
            lines={index === rows.length - 1 ? 'full' : 'inset'}
            onClick={() => this.choose(key)}
          >
            {icon && (
              <div slot="start" class="picture">
                {renderActivityIcon(icon)}
              </div>
            )}
            <ion-label class="ion-text-wrap">{name}</ion-label>
            <ion-icon slot="end" name="add" color="primary" aria-hidden="true" />
          </ion-item>
        ))}
      </ion-list>
    );
  }

  private renderActivities() {
    const term = this.searchTerm;
    // Names are translated before the filter, so members search in the words they see. Icons are
    // dropped after it, so the index counts found rows: of 15 matches, the last 3 have none.
    const rows = sortedExternalActivityTypes()
      .map(({ key, icon }) => ({ key, icon, name: translate(key) }))
      .filter(({ name }) => containsText(name, term))
      .map((row, index): Row => (index < ROWS_WITH_ICON ? row : { ...row, icon: undefined }));
    // A search in vain still leads on: this row opens the details page with the key "unknown".
    if (!rows.length) return this.renderRows([{ key: 'unknown', name: translate('ACTIVITY_NOT_FOUND'), icon: 'star' }]);
    if (term) return this.renderRows(rows);
    return [
      this.renderRows(rows.slice(0, ROWS_WITH_ICON)),
      <h2 class="kv-section-title">{translate('OTHER_ACTIVITES')}</h2>,
      this.renderRows(rows.slice(ROWS_WITH_ICON)),
    ];
  }

  render() {
    return [
      <ion-header>
        <ion-toolbar>
          <ion-buttons slot="secondary">
            <ion-button onClick={() => closeModal(this.host)}>{translate('CANCEL')}</ion-button>
          </ion-buttons>
          <ion-title>{translate('CHOOSE_ACTIVITY')}</ion-title>
        </ion-toolbar>
        <ion-toolbar>
          <kv-search-field
            placeholder={translate('SEARCH')}
            onKvSearch={({ detail }) => (this.searchTerm = detail.text.trim())}
          />
        </ion-toolbar>
      </ion-header>,
      <ion-content>{this.renderActivities()}</ion-content>,
    ];
  }
}
