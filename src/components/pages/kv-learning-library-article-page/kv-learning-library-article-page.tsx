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
      <article class="ion-margin" innerHTML={sanitizeHtml(this.learningLibrary?.content)} />,
      <div class="ion-padding" />,
    ];
  }
}
