import { Component, h, Prop } from '@stencil/core';
import { sanitizeHtml } from '../../../global/html/sanitize';
import type { LearningLibraryItem } from '../../../packages/kv-api';

/** The text of an article, as it was imported from the blog. */
@Component({ tag: 'kv-learning-library-article-page', styleUrl: 'kv-learning-library-article-page.css' })
export class KvLearningLibraryArticlePage {
  /** The article. */
  @Prop() learningLibrary?: LearningLibraryItem;

  render() {
    return [
      // biome-ignore lint/a11y/noNoninteractiveTabindex: keys scroll a page only from within, and a text may have no link
      <article class="ion-margin" tabIndex={0} innerHTML={sanitizeHtml(this.learningLibrary?.content)} />,
      <div class="ion-padding" />,
    ];
  }
}
