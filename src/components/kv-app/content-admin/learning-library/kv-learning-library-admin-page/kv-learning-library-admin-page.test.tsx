/*
 * Renders the admin page against mocks and checks that no article is updated twice. The mocks
 * share one array in memory: an update changes the array and reports it to the page's listener, as
 * a live Firestore listener would. The page thus hears of its own writes while others are still
 * under way.
 */
import { expect, h, it, render } from '@stencil/vitest';
import { vi } from 'vitest';
import {
  type ContentRow,
  listenFirestoreCollection,
  updateFirestoreDoc,
} from '../../../../../global/content-administration/content-docs';
import { type BlogPost, getAllWordPressPosts } from '../../../../../global/learning-library/blog';
import './kv-learning-library-admin-page';

vi.mock('../../../../../global/content-administration/content-docs', async (original) => ({
  ...(await original<object>()),
  listenFirestoreCollection: vi.fn(),
  updateFirestoreDoc: vi.fn(),
}));
vi.mock('../../../../../global/learning-library/blog', async (original) => ({
  ...(await original<object>()),
  getAllWordPressPosts: vi.fn(),
}));

it('writes each article that is behind its post once, though the list hears of every write', async () => {
  const posts = [1, 2, 3].map((id) => ({ id, slug: `${id}`, title: { rendered: 'New' }, excerpt: { rendered: '' } }));
  vi.mocked(getAllWordPressPosts).mockResolvedValue(posts as BlogPost[]);
  let articles = posts.map(({ id }) => ({
    id: `${id}`,
    dataType: 'learningLibrary',
    mediaType: 'article',
    name: 'Old',
  })) as ContentRow[];
  vi.mocked(listenFirestoreCollection).mockImplementation((_, answered) => {
    const report = answered as (rows: ContentRow[]) => void;
    // Comes before the promise of the posts can settle, so the page writes nothing until the
    // update mock below is in place.
    report(articles);
    vi.mocked(updateFirestoreDoc).mockImplementation(async (_collection, id, fields) => {
      await undefined;
      articles = articles.map((article) => (article.id === id ? { ...article, ...fields } : article));
      // After the first report article 1 is "New" while 2 and 3 are still "Old". A page that
      // didn't remember what it had sent would send those two again.
      report(articles);
    });
    return () => {};
  });
  await render(<kv-learning-library-admin-page />, { waitForReady: false });
  await expect.poll(() => articles.map((article) => Reflect.get(article, 'name'))).toEqual(['New', 'New', 'New']);
  // Sorted because the order doesn't matter; a repeated write would show up as a fourth id.
  expect(
    vi
      .mocked(updateFirestoreDoc)
      .mock.calls.map(([, id]) => id)
      .sort(),
  ).toEqual(['1', '2', '3']);
});
