/*
 * Follows a blog post through its import as an article, its comparison with the stored document,
 * and the rows that staff see. One post, the article made from it and one French video serve
 * nearly all tests, which lay changed fields over copies. Only the HTML conversion and, for
 * paging, the network are replaced.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { type BlogPost, getAllWordPressPosts } from './blog';
import { articleChanges, wordPressPostToArticle } from './blog-articles';
import type { LibraryDoc } from './library-doc';
import {
  filterLibraryRows,
  type LibraryFilters,
  needsDeployment,
  toLibraryRows,
  withLanguageHeadings,
} from './library-rows';

// It needs a browser.
vi.mock('../html/html-text', () => ({ htmlText: (html: string) => html }));

const HOUR = 3_600_000;

const post: BlogPost = {
  id: 123,
  slug: 'soup',
  date: '2025-03-14T09:30:00',
  modified_gmt: '2025-03-15T08:00:00',
  title: { rendered: 'Soup' },
  excerpt: { rendered: '<p>Hot</p>' },
  yoast_head_json: { author: 'Tavi', twitter_misc: { 'Est. reading time': '4 minutes' } },
};
const article = wordPressPostToArticle(post);
/**
 * Months count from 0, so 2 is March. Both this and the post's date without a zone are read as
 * local time, so the test holds in every time zone.
 */
const released = new Date(2025, 2, 14, 9, 30).getTime();
const video: LibraryDoc = { slug: 'plate', mediaType: 'video', language: 'fr', isKids: true, isProd: true };

afterEach(() => vi.unstubAllGlobals());

it('makes an English article of a post', () => {
  expect(article).toMatchObject({
    id: '123',
    mediaType: 'article',
    language: 'en',
    duration: '4',
    releaseTimestamp: released,
  });
  expect(wordPressPostToArticle({ ...post, yoast_head_json: undefined })).not.toHaveProperty('duration');
});

it('takes a slug as its address is read, and repairs one that was stored in codes', () => {
  const slug = '%f0%9f%a5%a3-suppe';
  // Both sides start with the coded slug, but the post's is decoded before comparing, so the slug
  // alone differs.
  expect(articleChanges({ ...post, slug }, { ...article, slug })).toEqual({ slug: '🥣-suppe' });
  // A lone percent sign is no valid code: decoding throws, and the slug stays as it was.
  expect(wordPressPostToArticle({ ...post, slug: '100%' }).slug).toBe('100%');
});

it('rewrites only what differs from the blog, so that two open lists come to rest', () => {
  const earlier = '2025-03-14T00:00:00';
  // Each case holds a name, the fields laid over the stored article, and the expected rewrite.
  // With equal modification stamps, 9 hours apart is within the 26 allowed and 48 is not. A
  // missing date gives NaN, which fails that comparison, so the date is written. In the last case
  // the stamps differ, so even one hour counts.
  const cases: [string, LibraryDoc, LibraryDoc][] = [
    ['fields of its own', { presentedBy: 'Bram', isProd: true }, {}],
    ['changed by somebody', { name: 'Stew', language: 'de' }, { name: 'Soup', language: 'en' }],
    ['written in another time zone', { releaseTimestamp: released + 9 * HOUR }, {}],
    ['written from a later state of the post', { name: 'Stew', modifiedTimestamp: '2025-04-01T00:00:00' }, {}],
    ['moved by days', { releaseTimestamp: released + 48 * HOUR }, { releaseTimestamp: released }],
    ['without a date', { releaseTimestamp: undefined }, { releaseTimestamp: released }],
    [
      'moved in the blog',
      { releaseTimestamp: released + HOUR, modifiedTimestamp: earlier },
      { releaseTimestamp: released, modifiedTimestamp: post.modified_gmt },
    ],
  ];
  for (const [name, stored, changes] of cases)
    expect(articleChanges(post, { ...article, ...stored }), name).toEqual(changes);
});

it('joins the pages of posts in order, without those that are errors', async () => {
  // A full first page of 100 makes the code ask for pages 2 to 10. Only page 3 has a post, the
  // others answer with an error record: 100 + 1 = 101.
  const pages: Record<string, object> = { 1: Array(100).fill({ id: 1 }), 3: [{ id: 3 }] };
  vi.stubGlobal('fetch', async (url: string) => Response.json(pages[url.split('&page=')[1]] ?? { code: 'no' }));
  const posts = await getAllWordPressPosts();
  expect(posts).toHaveLength(101);
  expect(posts.at(-1)).toEqual({ id: 3 });
});

it('lists an article in every language and a video in its own', () => {
  const list = (filters: Partial<LibraryFilters>) =>
    withLanguageHeadings(
      filterLibraryRows(toLibraryRows([article, video]), {
        environment: 'all',
        mediaType: 'all',
        language: 'all',
        ...filters,
      }),
    ).map((item) => (typeof item === 'string' ? item : item.slug));
  // 15 language headings, the article once under each, and the video, which shares the French
  // heading.
  expect(list({})).toHaveLength(15 + 15 + 1);
  expect(list({ language: 'fr' })).toEqual(['fr', 'soup', 'plate']);
  expect(list({ language: 'fr', mediaType: 'article' })).toEqual(['fr', 'soup']);
  expect(list({ environment: 'kids' })).toEqual(['fr', 'plate']);
});

it('warns of a video that members hold in another state', () => {
  const client = { env: 'prod', language: 'fr', learningLibrary: { data: [video] } } as const;
  // Metadata is levelled on both sides before comparing, so it can't warn. An unknown slug finds
  // no deployed video and therefore differs. The last three rows have a new name too, but
  // language, environment or media type rules them out before any comparison.
  const cases: [LibraryDoc, boolean][] = [
    [{ metadata: { size: 1 } }, false],
    [{ name: 'New' }, true],
    [{ slug: 'unknown' }, true],
    [{ name: 'New', language: 'de' }, false],
    [{ name: 'New', isProd: false }, false],
    [{ name: 'New', mediaType: 'article' }, false],
  ];
  for (const [fields, warns] of cases)
    expect(needsDeployment({ ...video, ...fields }, client), JSON.stringify(fields)).toBe(warns);
});
