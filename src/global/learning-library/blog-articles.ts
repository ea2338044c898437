/** A post becomes an article when staff import it, and the blog stays the source of its fields. */
import { NUTRITION_DEFAULTS } from '../nutrition/nutrition';
import { removeUndefinedDeep } from '../utils/records';
import { type BlogPost, readingTimeOf } from './blog';
import type { LibraryDoc } from './library-doc';

/** No two clocks on earth are further apart. */
const ZONES_APART_MS = 26 * 60 * 60 * 1000;

const NAMED_CHARACTERS: Partial<Record<string, string>> = {
  amp: '&',
  lt: '<',
  gt: '>',
  quot: '"',
  apos: "'",
  nbsp: '\u00a0',
};

/** The blog writes every apostrophe, dash and "&" of a title as a code. An article's name is plain text. */
const titleOf = ({ title }: BlogPost): string =>
  title.rendered
    .replace(/<[^>]*>/g, '')
    .replace(/&(?:#(\d{1,6})|#x([\da-f]{1,5})|(\w+));/gi, (code, decimal?: string, hex?: string, name = '') =>
      decimal || hex
        ? String.fromCodePoint(decimal ? Number(decimal) : Number.parseInt(hex ?? '', 16))
        : (NAMED_CHARACTERS[name] ?? code),
    );

export const wordPressPostToArticle = (post: BlogPost): LibraryDoc & { id: string } =>
  removeUndefinedDeep({
    ...NUTRITION_DEFAULTS,
    id: String(post.id),
    dataType: 'learningLibrary',
    mediaType: 'article',
    slug: post.slug,
    name: titleOf(post),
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
