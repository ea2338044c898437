/*
 * Renders one switch for each of the challenge's visibility flags and announces each change.
 * Whether the organisation hides its members' data comes from the app's store, to which the
 * component is bound while it is in the document.
 */
import { Component, Event, type EventEmitter, Host, h, Prop, State } from '@stencil/core';
import type { Challenge } from '../../../../../global/challenges/challenge';
import { translate } from '../../../../../global/translations/translate';
import { appStore } from '../../../../../stores/app-store';
import { FormSection } from '../../../../shared/inputs/form/form';
import { announce, renderFlag } from './field-parts';

/**
 * Each entry holds the challenge's field, then the translation keys of its label and its note. The
 * order here is the order on screen.
 */
const SWITCHES = [
  ['showTotalStats', 'SHOW_TOTAL_STATS', 'SHOW_TOTAL_STATS_DESC'],
  ['showGroupStats', 'SHOW_GROUP_STATS', 'SHOW_GROUP_STATS_DESC'],
  ['showTeamRankings', 'SHOW_TEAM_RANKINGS', 'SHOW_TEAM_RANKINGS_DESC'],
  ['showLastTenWorkouts', 'SHOW_LAST_TEN', 'SHOW_LAST_TEN_DESC'],
] as const;

/** What members see of a challenge's figures. */
@Component({ tag: 'kv-challenge-privacy-select', styleUrl: 'fields.css' })
export class KvChallengePrivacySelect {
  @Prop({ mutable: true }) challenge!: Challenge;

  /**
   * Undefined until the store has delivered it, which counts as not hidden.
   */
  @State() hidesMemberData: boolean | undefined;

  /** The whole challenge, after an edit. */
  @Event() challengeChanged!: EventEmitter<Challenge>;

  private unbind?: () => void;

  /**
   * Runs again whenever the element is put back into the document, so the binding that
   * `disconnectedCallback` ended is made anew.
   */
  connectedCallback() {
    this.unbind = appStore.mapStateToProps(this, ({ portal }) => ({ hidesMemberData: portal.org.hideAllMemberData }));
  }

  disconnectedCallback() {
    this.unbind?.();
  }

  render() {
    return (
      <Host class="kv-challenge-fields">
        <FormSection>
          {SWITCHES.map(([flag, label, note]) => {
            // Only this switch depends on the organisation's setting. Disabling it leaves the
            // stored flag as it is.
            const disabled = flag === 'showLastTenWorkouts' && Boolean(this.hidesMemberData);
            const row = { flag, label: translate(label), note: translate(note), disabled };
            return renderFlag(this.challenge, row, (fields) => announce(this, fields));
          })}
        </FormSection>
      </Host>
    );
  }
}
