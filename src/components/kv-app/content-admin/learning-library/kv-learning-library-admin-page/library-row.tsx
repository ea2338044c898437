/*
 * Draws one row of a list of library documents and holds no state of its own. The caller passes
 * the document, whether a video file exists for it, and what a click on the row's text should do.
 * The current environment comes from the shared API object, which also decides whether the row
 * gets a deploy warning. An outside link closes the row where there is something to open.
 */
import { h } from '@stencil/core';
import { kvApi } from '../../../../../global/content/content-client';
import { blogArticleUrl } from '../../../../../global/learning-library/blog';
import type { LibraryDoc } from '../../../../../global/learning-library/library-doc';
import { needsDeployment } from '../../../../../global/learning-library/library-rows';
import { nutritionVideoUrl } from '../../../../../global/nutrition/nutrition';
import { renderOutsideLink } from '../outside-link';
import { alertDeployCurrent } from './deploy-library';

/** Pixels, as in the styles. */
export const ROW_HEIGHT = 84;

/**
 * Each entry holds the flag read from the row, the chip's text and its Ionic colour. Chips appear
 * in this order, and "as const" keeps the flags literal so that row[flag] type-checks.
 */
const CHIPS = [
  ['isAlpha', 'Alpha', 'primary'],
  ['isBeta', 'Beta', 'secondary'],
  ['isProd', 'Prod', 'warning'],
  ['isDev', 'Dev', 'danger'],
  ['isKids', 'Kids', 'success'],
] as const;

/**
 * One text serves as tooltip and accessible name, because the icon itself is hidden from screen
 * readers.
 */
function renderDeployWarning() {
  const warning = `This content needs to be deployed, click to deploy ${kvApi.env}`;
  return (
    <ion-button
      fill="clear"
      color="danger"
      title={warning}
      aria-label={warning}
      onClick={() => alertDeployCurrent(kvApi.env)}
    >
      <ion-icon slot="icon-only" name="information-circle" aria-hidden="true" />
    </ion-button>
  );
}

/**
 * Any media type other than "article" is drawn as a video. A release timestamp of 0 still shows a
 * date, since the check is for a number, not for truth. An article in "de" gets no link; one
 * without a language counts as "en" and does.
 */
export function renderLibraryRow(row: LibraryDoc, hasVideoFile: boolean, edit: () => unknown) {
  const { name, slug = '', language = 'en', releaseTimestamp } = row;
  const isArticle = row.mediaType === 'article';
  return (
    <div class="row">
      <ion-icon
        name={isArticle ? 'document' : 'videocam'}
        color={isArticle ? 'secondary' : 'primary'}
        role="img"
        aria-label={isArticle ? 'Article' : 'Video'}
      />
      <button type="button" onClick={edit}>
        <span>
          <b>{name || slug}</b>
          {typeof releaseTimestamp === 'number' && (
            <small>, released {new Date(releaseTimestamp).toLocaleDateString()}</small>
          )}
        </span>
        <span>
          {CHIPS.filter(([flag]) => row[flag]).map(([, label, color]) => (
            <span class={`chip ion-color-${color}`}>{label}</span>
          ))}
        </span>
      </button>
      {needsDeployment(row, kvApi) && renderDeployWarning()}
      {!isArticle && hasVideoFile && renderOutsideLink(nutritionVideoUrl(language, slug), 'Video')}
      {isArticle && language === 'en' && renderOutsideLink(blogArticleUrl(slug), 'Link')}
    </div>
  );
}
