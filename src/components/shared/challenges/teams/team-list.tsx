import { type FunctionalComponent, h } from '@stencil/core';
import type { Challenge } from '../../../../global/challenges/challenge';
import type { ChallengeTeam } from '../../../../global/challenges/challenge-participants';
import { teamSizeText } from '../../../../global/challenges/team-names';
import { translate } from '../../../../global/translations/translate';
import { FormSection } from '../../inputs/form/form';

// What the participant's chooser and the administrator's editor share. Both add teams.css and form.css to their styles.

export const renderTeamSearch = (search: (text: string) => void) => (
  <kv-search-field
    key="search"
    placeholder={translate('SEARCH_TEAMS')}
    onKvSearch={({ detail }) => search(detail.text.trim())}
  />
);

/** Offers to make the first one where `create` is given. */
export const renderNoTeams = (create?: () => void) => (
  <kv-zero-state key="none" labelText={translate('NO_TEAMS_CREATED')} labelSubtext={translate('NO_TEAMS_CREATED_DESC')}>
    <ion-icon slot="icon" name="add-circle-outline" aria-hidden="true" />
    {create && (
      <ion-button slot="button" fill="outline" onClick={create}>
        {translate('CREATE_TEAM')}
      </ion-button>
    )}
  </kv-zero-state>
);

/** The rows that a search has left, under a heading with a count. */
export const TeamRows: FunctionalComponent<{ count: number; search: string; note?: string }> = (
  { count, search, note },
  rows,
) =>
  rows.length ? (
    <FormSection title={`${translate('TEAM', count)}: ${count}`}>{rows}</FormSection>
  ) : (
    <kv-zero-state key="no-match" labelText={translate('NO_TEAMS_SEARCH', { search })} labelSubtext={note}>
      <ion-icon slot="icon" name="search" aria-hidden="true" />
    </kv-zero-state>
  );

export const renderTeamLabel = (challenge: Challenge, team: ChallengeTeam) => (
  <ion-label class="ion-text-wrap">
    <div class="team-name">{team.name}</div>
    <div class="kv-quiet">{teamSizeText(challenge, team)}</div>
  </ion-label>
);
