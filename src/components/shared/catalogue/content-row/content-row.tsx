import { type FunctionalComponent, h } from '@stencil/core';
import { difficultyLabel } from '../../../../global/translations/labels';
import { translate } from '../../../../global/translations/translate';
import { onLogImageError } from '../../../../global/workouts/images';

/** What the page says about a row, whatever it shows. */
interface RowLook {
  showAvatar: boolean;
  href?: string;
  lastItem?: boolean;
  selected?: boolean;
  selectable?: boolean;
  icon?: string;
}

interface ContentRowProps {
  look: RowLook;
  name?: string;
  image?: string;
  /** As members read it. */
  category?: string;
  difficulty?: number;
}

function renderEndIcon({ selectable, selected, icon }: RowLook) {
  if (selectable && selected) {
    return <ion-icon key="on" slot="end" name="checkmark-circle" color="primary" aria-label={translate('SELECTED')} />;
  }
  const name = selectable ? 'radio-button-off' : icon;
  return name && <ion-icon key="off" slot="end" name={name} aria-hidden="true" />;
}

/** A piece of content in a list. Children stand at the row's end. */
export const ContentRow: FunctionalComponent<ContentRowProps> = ({ look, name, image, ...facts }, children) => (
  <ion-item
    class="content-row"
    href={look.href}
    // The page listens for the tap; a button lets the keyboard make one.
    button={!!(look.selectable || look.icon)}
    detail={!!look.href && !look.selectable}
    lines={look.lastItem ? 'full' : 'inset'}
  >
    {look.showAvatar && (
      <ion-avatar slot="start">
        {image && <img key={image} loading="lazy" decoding="async" src={image} alt="" onError={onLogImageError} />}
      </ion-avatar>
    )}
    <ion-label>
      <span class="name">{name}</span>
      <span class="facts">{[facts.category, difficultyLabel(facts.difficulty)].filter(Boolean).join(' - ')}</span>
    </ion-label>
    {children}
    {renderEndIcon(look)}
  </ion-item>
);
