import { findBlogPost } from '../blog/posts';
import type { Effect } from './effect';

/** Staff import what describes a post; its text is fetched from the blog here. */
export const fetchArticleBodies: Effect = {
  watches: { learningLibrary: ({ ref, after }) => (after?.mediaType === 'article' ? [ref.id] : []) },

  async update({ firestore }, id) {
    const content = findBlogPost(id)?.content.rendered;
    if (!content) return;
    const article = await firestore.doc(`learningLibrary/${id}`).get();
    if (article.exists && article.get('content') !== content) await article.ref.update({ content });
  },
};
