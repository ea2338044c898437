/*
 * Imports blog posts into the learning library as articles, each with an English translation
 * beside it, and gives the library's videos a file in the bucket. The articles are gathered in one
 * map and written together; the videos are then looked up in the content catalogue, not among
 * those articles.
 */
import { parseHtmlToDocument } from '@stencil/core/mock-doc';
import { wordPressPostToArticle } from '../../src/global/learning-library/blog-articles';
import { BLOG_POSTS } from '../blog/posts';
import type { Cloud } from '../cloud';
import { writeDocuments } from '../documents';

/** The application reads the titles with the browser's parser. */
globalThis.DOMParser ??= class {
  /**
   * Installed just where the runtime has no parser of its own.
   */
  parseFromString = (html: string) => parseHtmlToDocument(html) as Document;
};

/** All but the two newest posts are imported, for alpha. The sample videos get their files. */
export async function seedLearningLibrary({ firestore, content, bucket }: Cloud): Promise<void> {
  const documents = new Map<string, object>();
  // Skipping by position relies on the posts being listed newest first.
  for (const post of BLOG_POSTS.slice(2)) {
    // The post's rendered HTML replaces whatever content the conversion gave, and the translation
    // below gets the same text.
    const article = { ...wordPressPostToArticle(post), content: post.content.rendered };
    const { id, name, shortDescription } = article;
    documents.set(`learningLibrary/${id}`, {
      ...article,
      subSection: 'practical-healthy-eating',
      isAlpha: true,
      customKeys: ['kavora'],
    });
    documents.set(`learningLibrary/${id}/translations/en`, {
      language: 'en',
      name,
      shortDescription,
      content: article.content,
    });
  }
  await writeDocuments(firestore, documents);

  for (const { document } of content.itemsOf('learningLibrary')) {
    const path = `nutrition/en/${document.slug}.mp4`;
    // Stays false for anything but a video, and a video for which the bucket finds no clip is
    // passed over too.
    const clip = document.mediaType === 'video' && (await bucket.findOrSubstitute(path));
    if (clip) bucket.upload(path, clip);
  }
}
