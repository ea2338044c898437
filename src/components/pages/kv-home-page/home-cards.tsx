/*
 * Draws sections of the home page: the tiles of the workout kinds, the youth and assessment cards,
 * and the studio card. These are plain functions without state, so what can vary comes in as an
 * argument, and the rest is fixed here. The larger cards share CollectionCard, while the small
 * tiles build their own markup from the same cover and link helpers.
 */
import { type FunctionalComponent, h } from '@stencil/core';
import { categoryLabel } from '../../../global/translations/labels';
import { translate } from '../../../global/translations/translate';
import { contentImageUrl } from '../../../global/workouts/images';
import type { ContentCollection } from '../../../packages/kv-api';
import { CollectionCorner } from '../../shared/catalogue/collection-corner/collection-corner';
import { renderCardLink, renderCover } from '../../shared/catalogue/picture-card/picture-card';

/** Each is also the slug of a collection. */
const workoutCategories = ['strength', 'cardio', 'yoga', 'stretching'];

/** The four tiles of the kinds of workout. */
export const renderEssentials = (hasNewRelease: (collectionSlug: string) => boolean) => (
  <section class="essentials">
    <h2 class="kv-section-title">{translate('ESSENTIALS')}</h2>
    <h3 class="kv-visually-hidden">{translate('HOME_ESSENTIALS_LABEL')}</h3>
    <ul>
      {workoutCategories.map((slug) => (
        <li class="kv-picture-card">
          {renderCover(`/assets/img/category-${slug}.jpg`)}
          {hasNewRelease(slug) && <span class="kv-new-badge">{translate('NEW')}</span>}
          <p aria-hidden="true">{categoryLabel(slug)}</p>
          {renderCardLink(`/collections/${slug}`, categoryLabel(slug) ?? slug)}
        </li>
      ))}
    </ul>
  </section>
);

/**
 * What the larger cards differ in. All but the badge are required, so a card can't be left without
 * a link or a picture.
 */
interface CollectionCardProps {
  /**
   * Serves twice: as the visible heading and as the label of the card's link.
   */
  label: string;
  description: string;
  href: string;
  backgroundImage: string;
  /**
   * Becomes a class on the card as it stands, so each value needs its counterpart in the styles.
   */
  color: 'primary' | 'secondary' | 'assessment';
  /**
   * Either the name of an icon, such as 'school-outline', or the path of an SVG file, as the
   * assessment card has it.
   */
  icon: string;
  /**
   * Without a text, or with an empty one, no badge is drawn.
   */
  badgeText?: string;
}

/**
 * The whole card is no link itself: the link is a part of its own from renderCardLink, beside the
 * cover and the texts.
 */
const CollectionCard: FunctionalComponent<CollectionCardProps> = (card) => (
  <div class={`kv-picture-card banner collection-card ${card.color}`}>
    {renderCover(card.backgroundImage)}
    {card.badgeText && <span class="kv-new-badge">{card.badgeText}</span>}
    <h3>{card.label}</h3>
    <p>{card.description}</p>
    <CollectionCorner icon={card.icon} />
    {renderCardLink(card.href, card.label)}
  </div>
);

/**
 * The youth collection comes from the content and may be missing. Then its whole section is left
 * out, heading included, and the assessment card stands alone. Its name and slug are taken from
 * the content, whereas the assessment card is written out here and is there in any case.
 */
export const renderYouthAndAssessments = (youth?: ContentCollection) => (
  <div class="pair">
    {youth && (
      <section aria-label={translate('YOUTH_WORKOUTS')}>
        <h2 class="kv-visually-hidden">{translate('YOUTH_WORKOUTS')}</h2>
        <CollectionCard
          icon="school-outline"
          color="primary"
          label={youth.name}
          description={translate('ALWAYS_FREE')}
          href={`/collections/${youth.slug}`}
          backgroundImage={contentImageUrl(youth.slug, 'collections')}
        />
      </section>
    )}
    <CollectionCard
      icon="/assets/icons/doc-magic.svg"
      color="assessment"
      label={translate('FITNESS_ASSESSMENT')}
      description={translate('FITNESS_ASSESSMENT_DESC')}
      href="/assessments"
      backgroundImage={contentImageUrl('assessments', 'collections')}
    />
  </div>
);

/**
 * Takes no arguments: the card and its badge are the same on each render, unlike the badges of the
 * tiles above, which depend on hasNewRelease.
 */
export const renderStudio = () => (
  <section aria-label={translate('HOME_STUDIO_LABEL')}>
    <h2 class="kv-section-title">{translate('STUDIO_ON_DEMAND')}</h2>
    <CollectionCard
      icon="videocam-outline"
      color="secondary"
      label={translate('STUDIO_WORKOUT_S', 2)}
      description={translate('STUDIO_WORKOUTS_DESC')}
      href="/studio-workouts"
      backgroundImage={contentImageUrl('studio', 'collections')}
      badgeText={translate('NEW')}
    />
  </section>
);
