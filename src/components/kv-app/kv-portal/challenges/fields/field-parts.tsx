/**
 * What the builder's fields share. A field shows the `challenge` that its page hands down. An edit makes a new one of it,
 * which the field announces with `challengeChanged`; the page takes over what differs, so that no field undoes what
 * another one or a colleague has changed.
 */
import { type EventEmitter, type FunctionalComponent, h } from '@stencil/core';
import type { Challenge } from '../../../../../global/challenges/challenge';
import { kvApi } from '../../../../../global/content/content-client';
import { isSupportedLanguage, type Language } from '../../../../../global/translations/languages';
import { LinkRow, type LinkRowProps } from '../../../../shared/inputs/form/form';
import { renderSettingSwitch } from '../../../../shared/inputs/setting-switch/setting-switch';

export type ChallengeChange = Partial<Challenge>;

interface ChallengeField {
  challenge: Challenge;
  challengeChanged: EventEmitter<Challenge>;
}

/**
 * Announces the challenge with the edited fields. While the event runs, the field has the one that it was made from: an
 * older one where a page was open for a while.
 */
export function announce(field: ChallengeField, fields: ChallengeChange, madeFrom = field.challenge) {
  const { challenge } = field;
  field.challenge = madeFrom;
  field.challengeChanged.emit({ ...madeFrom, ...fields });
  field.challenge = { ...challenge, ...fields };
}

/** The challenge that an event's was made from. */
export const madeFrom = ({ target }: Event) => (target as EventTarget & Pick<ChallengeField, 'challenge'>).challenge;

/** The language in which the administrator writes. */
export const editingLanguage = (): Language => (isSupportedLanguage(kvApi.language) ? kvApi.language : 'en');

interface Choice<Value> {
  value: Value;
  label: string;
  note?: string;
}

interface ChoiceRowsProps<Value> {
  /** What a screen reader calls the group. */
  label: string;
  value?: Value;
  choices: Choice<Value>[];
  onChange: (value: Value, group: HTMLIonRadioGroupElement) => void;
}

/** One of a few values, all in sight. */
export const ChoiceRows = <Value extends string>({ label, value, choices, onChange }: ChoiceRowsProps<Value>) => (
  <ion-radio-group
    aria-label={label}
    value={value}
    onIonChange={({ detail, target }) => onChange(detail.value, target)}
  >
    {choices.map((choice) => (
      <ion-item key={choice.value}>
        <ion-radio value={choice.value} labelPlacement="end" justify="start">
          {choice.label}
          {choice.note && <div class="kv-quiet">{choice.note}</div>}
        </ion-radio>
      </ion-item>
    ))}
  </ion-radio-group>
);

/** A row that opens the editor of a list, with the list's length. */
export const CountRow: FunctionalComponent<LinkRowProps & { count: number }> = ({ count, ...row }) => (
  <LinkRow icon="create-outline" {...row}>
    <ion-badge slot="end" color={count ? 'primary' : 'medium'}>
      {count}
    </ion-badge>
  </LinkRow>
);

type Flag = {
  [Field in keyof Challenge]-?: NonNullable<Challenge[Field]> extends boolean ? Field : never;
}[keyof Challenge];

interface FlagRow {
  flag: Flag;
  label: string;
  note: string;
  disabled?: boolean;
}

/** A switch for one of the challenge's yes-or-no fields. */
export const renderFlag = (
  challenge: Challenge,
  { flag, ...row }: FlagRow,
  change: (fields: ChallengeChange) => void,
) => renderSettingSwitch({ ...row, checked: Boolean(challenge[flag]), onChange: (isOn) => change({ [flag]: isOn }) });
