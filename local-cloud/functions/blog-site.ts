/*
 * Serves sample blog posts in the address scheme of the WordPress REST API, and as plain HTML
 * elsewhere. The path decides: lists go through `pageOf`, a single post is looked up by what
 * follows `posts/`, and other API paths get a 404.
 */
import { BLOG_CATEGORIES, BLOG_POSTS, findBlogPost } from '../blog/posts';
import { type CloudResponse, json } from '../server/http';
import type { CloudFunction } from './cloud-function';

const MOST_PER_PAGE = 100;

function pageOf(records: object[], query: URLSearchParams): CloudResponse {
  const perPage = Number(query.get('per_page') ?? 10);
  const page = Number(query.get('page') ?? 1);
  // Absent parameters mean ten records of page 1, but an empty one becomes 0 and is refused, as
  // are fractions and words.
  const isValid = [perPage, page].every((number) => Number.isInteger(number) && number > 0) && perPage <= MOST_PER_PAGE;
  if (!isValid) return json({ code: 'rest_invalid_param' }, 400);
  // Page 2 of 10 takes the records at 10 to 19. A page past the end is an error, not an empty
  // list.
  const found = records.slice((page - 1) * perPage, page * perPage);
  return found.length ? json(found) : json({ code: 'rest_post_invalid_page_number' }, 400);
}

/** In place of the blog: its posts and categories as data, a page for each post, and all posts at any other address. */
export const blogSite: CloudFunction = async ({ path, query }) => {
  // `/wp-json/wp/v2/posts/7` gives 'posts' and '7'; without the number the id is empty, which asks
  // for the list. Outside the API both stay undefined.
  const [, resource, id] = path.match(/\/wp-json\/wp\/v2\/([^/]*)\/?(.*)$/) ?? [];
  if (resource === 'categories') return pageOf(BLOG_CATEGORIES, query);
  if (resource === 'posts' && !id) return pageOf(BLOG_POSTS, query);
  if (resource !== undefined) {
    const post = resource === 'posts' && findBlogPost(id);
    return post ? json(post) : json({ code: 'rest_no_route' }, 404);
  }
  const named = BLOG_POSTS.find(({ slug }) => path.endsWith(`/blog/${slug}`));
  const articles = (named ? [named] : BLOG_POSTS).map(
    ({ title, content }) => `<h2>${title.rendered}</h2>${content.rendered}`,
  );
  return {
    headers: { 'Content-Type': 'text/html; charset=utf-8' },
    body: `<!doctype html><html lang="en"><title>Blog</title><main><h1>Sample blog</h1>${articles.join('')}</main></html>`,
  };
};
