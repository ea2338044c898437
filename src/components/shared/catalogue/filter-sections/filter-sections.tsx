import { h } from '@stencil/core';
import { EQUIPMENT_ICONS } from '../../../../global/catalogue/equipment';
import { equipmentLabel } from '../../../../global/translations/labels';
import { translate } from '../../../../global/translations/translate';

interface FilterOption {
  key: string;
  label: string;
  /** An address; it makes the button a tile. */
  icon?: string;
  /** What a tap flips, where one button stands for several options. */
  toggles?: string[];
}

/** A heading with a button for each option of a filter group. */
export interface FilterSection<Group extends string> {
  title: string;
  group: Group;
  options: FilterOption[];
}

export const optionsOf = (labels: Record<string, string>): FilterOption[] =>
  Object.entries(labels).map(([key, label]) => ({ key, label }));

/** The content may bring values that have no label yet; they show as they are. */
export const labelledOptions = (keys: string[], labelOf: (key: string) => string | undefined): FilterOption[] =>
  keys.map((key) => ({ key, label: labelOf(key) ?? key }));

export const ageSection = (): FilterSection<'classification'> => ({
  title: translate('AGE_LEVEL'),
  group: 'classification',
  options: optionsOf({ standard: translate('ADULT'), kids: translate('KIDS') }),
});

export function equipmentSection(keys: string[]): FilterSection<'equipment'> {
  const icons: Record<string, string | undefined> = EQUIPMENT_ICONS;
  const options = labelledOptions(keys, equipmentLabel).map((option) => ({ ...option, icon: icons[option.key] }));
  return { title: translate('EQUIPMENT'), group: 'equipment', options };
}

export function renderFilterSections<Group extends string>(
  sections: FilterSection<Group>[],
  filters: Record<Group, Record<string, boolean>>,
  toggle: (group: Group, option: string) => void,
) {
  const renderOption = (group: Group, { key, label, icon, toggles = [key] }: FilterOption) => (
    <button
      key={key}
      type="button"
      class="option"
      aria-pressed={filters[group][key] ? 'true' : 'false'}
      onClick={() => {
        for (const option of toggles) toggle(group, option);
      }}
    >
      {icon && <ion-icon src={icon} aria-hidden="true" />}
      {label}
    </button>
  );
  return sections
    .filter(({ options }) => options.length)
    .map(({ title, group, options }) => (
      <section key={group} aria-label={title}>
        <h2>{title}</h2>
        <div class="options">{options.map((option) => renderOption(group, option))}</div>
      </section>
    ));
}

/** Says the result of each choice to whoever can't see the title count. */
export const renderResultStatus = (textKey: string, count: number) => (
  <p key="count" class="kv-visually-hidden" role="status">
    {translate(textKey, count)}
  </p>
);

/** A filter page's title: a counted text that runs to each new number. */
export const renderResultCount = (textKey: string, count: number) => (
  <kv-animate-number number={count} translateString={textKey} translateFunction={translate} />
);
