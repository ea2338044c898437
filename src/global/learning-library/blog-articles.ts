/** A post becomes an article when staff import it, and the blog stays the source of its fields. */
import { htmlText } from '../html/html-text';
import { NUTRITION_DEFAULTS } from '../nutrition/nutrition';
import { removeUndefinedDeep } from '../utils/records';
import { type BlogPost, readingTimeOf } from './blog';
import type { LibraryDoc } from './library-doc';

/** No two clocks on earth are further apart. */
const ZONES_APART_MS = 26 * 60 * 60 * 1000;

/** The blog writes every letter beyond ASCII as a code, and an address is decoded before its slug is looked up. */
function slugOf({ slug }: BlogPost): string {
  try {
    return decodeURIComponent(slug);
  } catch {
    return slug;
  }
}

export const wordPressPostToArticle = (post: BlogPost): LibraryDoc & { id: string } =>
  removeUndefinedDeep({
    ...NUTRITION_DEFAULTS,
    id: String(post.id),
    dataType: 'learningLibrary',
    mediaType: 'article',
    slug: slugOf(post),
    // Every apostrophe, dash and "&" of a title comes as a code.
    name: htmlText(post.title.rendered),
    shortDescription: post.excerpt.rendered,
    writtenBy: post.yoast_head_json?.author,
    duration: readingTimeOf(post)?.split(' ')[0],
    releaseTimestamp: new Date(post.date).getTime(),
    modifiedTimestamp: post.modified_gmt,
  });

/**
 * The fields in which an article is behind its post. Several staff may have the list open, and each hears the others'
 * writes: so neither a post fetched earlier nor its date read in another time zone counts as a difference.
 */
export function articleChanges(post: BlogPost, article: LibraryDoc): LibraryDoc {
  if ((article.modifiedTimestamp ?? '') > post.modified_gmt) return {};
  const wanted = wordPressPostToArticle(post);
  const releasesApart = Math.abs(Number(wanted.releaseTimestamp) - Number(article.releaseTimestamp));
  if (article.modifiedTimestamp === post.modified_gmt && releasesApart <= ZONES_APART_MS)
    delete wanted.releaseTimestamp;
  return Object.fromEntries(
    Object.entries(wanted).filter(([field, value]) => value !== article[field as keyof LibraryDoc]),
  );
}
