import { h } from '@stencil/core';
import { trackEvent } from '../../../global/analytics/analytics';
import { trackSupportEventAndTouch } from '../../../global/support-chat/support-chat';
import { translate } from '../../../global/translations/translate';
import { renderShareButton } from '../page-frames/picture-page/picture-page';
import { renderCardPlaceholders } from './card-placeholders/card-placeholders';

export const KIDS_COLLECTION = 'kids-workouts';

const PREGNANCY_COLLECTION = 'pre-and-post-pregnancy-workouts';

/** A page that shows these collections was opened. */
export function trackCollectionsViewed(collectionSlugs: string[] = []) {
  if (collectionSlugs.includes(PREGNANCY_COLLECTION)) void trackSupportEventAndTouch('viewed_pregnancy_workouts');
  void trackEvent('viewed_collection_page');
}

/** Under the heading of a collection or category. */
export function renderHeaderBadge(slug: string, isNew = false) {
  if (!isNew && slug !== KIDS_COLLECTION) return null;
  return <span class="kv-new-badge">{isNew ? translate('NEW') : translate('ALWAYS_FREE')}</span>;
}

/** In place of what an address names: null when the content has no such thing, nothing while that may be on its way. */
export function renderNoCollection(found: null | undefined, text = translate('COLLECTION_NOT_AVAILABLE')) {
  if (found === undefined) return renderCardPlaceholders();
  return (
    <kv-zero-state labelText={text} namesPage>
      <ion-button slot="button" fill="outline" href="/" routerDirection="back">
        {translate('TO_THE_START')}
      </ion-button>
    </kv-zero-state>
  );
}

export const renderShareCollection = (path: string, name?: string) =>
  renderShareButton(path, translate('CHECK_OUT_FROM_KAVORA', { name }));
