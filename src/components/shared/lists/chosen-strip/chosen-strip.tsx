import { type FunctionalComponent, h } from '@stencil/core';
import { pushPage } from '../../../../global/routing/go-to';
import { translate } from '../../../../global/translations/translate';
import { integerRange } from '../../../../global/utils/lists';
import { exerciseImageUrl } from '../../../../global/workouts/images';

interface ChosenStripProps {
  /** The page that shows the strip, over which a preview opens. */
  page: HTMLElement;
  slugs: readonly string[];
  /** No card is drawn before the names are known. */
  nameOf?: (slug: string) => string;
  onRemove: (index: number) => void;
}

/** Empty places after the last entry, which show that more can follow. */
const EMPTY_PLACES = integerRange(1, 5);

/** The exercises picked so far, in their order. A button among its children stands beside their count. */
export const ChosenStrip: FunctionalComponent<ChosenStripProps> = ({ page, slugs, nameOf, onRemove }, button) => {
  const last = slugs.length - 1;
  const showLastEntry = () => page.querySelector('kv-scrollable-row')?.scrollToSelectorIndex('.card-wrapper', last);

  const renderEntry = (slug: string, name: string, index: number) => (
    <div key={index} class="card-wrapper">
      <button
        type="button"
        class="preview"
        onClick={() => pushPage(page, 'kv-exercise-preview-page', { exerciseSlug: slug })}
      >
        <kv-workout-card
          lowerLabel={name}
          image={exerciseImageUrl(slug)}
          componentReady={index === last ? showLastEntry : undefined}
        />
      </button>
      <button
        type="button"
        class="remove"
        aria-label={translate('REMOVE_ITEM', { name })}
        onClick={() => onRemove(index)}
      >
        <ion-icon name="close" aria-hidden="true" />
      </button>
    </div>
  );

  return (
    <section class="chosen kv-chosen-strip">
      <p role="status">{translate('SMART_EXERCISE_COUNT', slugs.length)}</p>
      <kv-scrollable-row>
        <div class="strip">
          {nameOf && slugs.map((slug, index) => renderEntry(slug, nameOf(slug), index))}
          {!slugs.length && (
            <div key="hint" class="place">
              {translate('EDIT_EXERCISE_ZERO_STATE')}
            </div>
          )}
          {EMPTY_PLACES.map((place) => (
            <div key={`place-${place}`} class="place" />
          ))}
        </div>
      </kv-scrollable-row>
      {button}
    </section>
  );
};
