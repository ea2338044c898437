import { type FunctionalComponent, h } from '@stencil/core';
import { EQUIPMENT_ICONS } from '../../../../global/catalogue/equipment';
import { difficultyLabel, equipmentLabel } from '../../../../global/translations/labels';
import { translate } from '../../../../global/translations/translate';
import { presentPopover } from '../../../../global/ui/popover';

interface CardLook {
  class?: string;
  /** For pages on which a dark tooltip would be lost. */
  lightTooltip?: boolean;
}

interface DetailCardProps extends CardLook {
  heading: string;
  /** Says in words what the card shows as icons; a tap brings it up. */
  tooltip?: string;
}

/** One fact, inside `kv-detail-cards`. */
export const DetailCard: FunctionalComponent<DetailCardProps> = (props, children) => {
  const { heading, tooltip, lightTooltip } = props;
  const classes = `detail-card ${props.class ?? ''}`;
  const content = [<span class="heading">{heading}</span>, <span class="value">{children}</span>];
  if (!tooltip) return <div class={classes}>{content}</div>;

  const cssClass = lightTooltip ? 'kv-tooltip kv-tooltip-light' : 'kv-tooltip';
  const explain = (event: MouseEvent) =>
    presentPopover('kv-tooltip', { text: tooltip }, { cssClass, alignment: 'center', event });
  return (
    <button type="button" class={classes} onClick={explain}>
      {content}
    </button>
  );
};

/** As many of three flames as the difficulty; all are faint while it is unknown. */
export const DifficultyCard: FunctionalComponent<CardLook & { difficulty?: number }> = ({ difficulty, ...look }) => (
  <DetailCard heading={translate('DIFFICULTY')} tooltip={difficultyLabel(difficulty)} {...look}>
    {[1, 2, 3].map((level) => (
      <ion-icon
        name="flame"
        class={{ flame: true, unknown: difficulty === undefined, unlit: level > (difficulty ?? 3) }}
        aria-hidden="true"
      />
    ))}
    <span class="kv-visually-hidden">{difficultyLabel(difficulty)}</span>
  </DetailCard>
);

const ICONS: Record<string, string | undefined> = EQUIPMENT_ICONS;

/** What has to be at hand: one's own body always is. */
export const toFetch = (equipment: (string | undefined)[]) =>
  equipment.filter((piece): piece is string => !!piece && piece !== 'bodyweight');

export const renderEquipmentIcons = (equipment: string[]) =>
  equipment.length
    ? equipment.map((piece) => {
        const label = equipmentLabel(piece) ?? piece;
        return ICONS[piece] ? <ion-icon src={ICONS[piece]} aria-label={label} /> : label;
      })
    : translate('NONE');
