/*
 * Draws the section that leads from an article to its blog post: a row that opens the post's
 * editor in the in-app browser, and two addresses shown as links. The public address is built from
 * the slug, the other two from the document's id, which serves as the post's id. A row whose
 * condition is empty is left out.
 */
import { h } from '@stencil/core';
import { openInAppBrowser } from '../../../../../global/environment/environment';
import { blogArticleUrl, blogPostDataUrl, blogPostEditorUrl } from '../../../../../global/learning-library/blog';
import type { LibraryDoc } from '../../../../../global/learning-library/library-doc';
import { FormSection, LinkRow } from '../../kit/fields';
import { renderOutsideLink } from '../outside-link';

const renderAddress = (label: string, address: string) => (
  <ion-item key={label}>
    <ion-label class="ion-text-wrap">
      {label}
      <div class="kv-quiet">{renderOutsideLink(address)}</div>
    </ion-label>
  </ion-item>
);

/** The ways from an article to its post. */
export const renderBlogLinks = ({ id = '', slug }: LibraryDoc) => (
  <FormSection title="Wordpress Links">
    {slug && (
      <LinkRow
        label="Edit In Wordpress Admin"
        note="Must be signed in"
        onClick={() => openInAppBrowser(blogPostEditorUrl(id))}
      />
    )}
    {id && renderAddress('Wordpress API data', blogPostDataUrl(id))}
    {slug && renderAddress('Wordpress Article Link', blogArticleUrl(slug))}
  </FormSection>
);
