/** The makers' blog, where the library's articles are written. */
import { serviceAddresses } from '../deployment/deployment';

export interface BlogPost {
  id: number;
  slug: string;
  /** The blog's own time of day, without a zone. */
  date: string;
  modified_gmt: string;
  /** Markup, like the excerpt. */
  title: { rendered: string };
  excerpt: { rendered: string };
  categories?: number[];
  yoast_head_json?: { author?: string; twitter_misc?: { 'Est. reading time'?: string } };
}

export interface BlogCategory {
  id: number;
  name: string;
  link: string;
}

interface BlogRecords {
  posts: BlogPost;
  categories: BlogCategory;
}

const PER_PAGE = 100;
const LAST_PAGE = 10;

const { blog } = serviceAddresses;

export const blogArticleUrl = (slug: string): string => `${blog}/blog/${encodeURIComponent(slug)}`;
export const blogPostDataUrl = (id: string): string => `${blog}/wp-json/wp/v2/posts/${encodeURIComponent(id)}`;
export const blogPostEditorUrl = (id: string): string =>
  `${blog}/wp-admin/post.php?post=${encodeURIComponent(id)}&action=edit`;

/** Such as "4 minutes". */
export const readingTimeOf = (post: BlogPost): string | undefined =>
  post.yoast_head_json?.twitter_misc?.['Est. reading time'];

/** The blog's errors, such as that for a page past the last, are answers too: a record with a `code`. */
export async function fetchWordPressPage<Type extends keyof BlogRecords>(
  type: Type,
  perPage = PER_PAGE,
  page = 1,
): Promise<BlogRecords[Type][] | { code: string }> {
  return (await fetch(`${blog}/wp-json/wp/v2/${type}?per_page=${perPage}&page=${page}`)).json();
}

/** An error drops only its page. Rejects when the blog doesn't answer at all. */
export async function getAllWordPressPosts(): Promise<BlogPost[]> {
  const first = await fetchWordPressPage('posts');
  if (Array.isArray(first) && first.length < PER_PAGE) return first;
  const further = Array.from({ length: LAST_PAGE - 1 }, (_, index) => fetchWordPressPage('posts', PER_PAGE, index + 2));
  return [first, ...(await Promise.all(further))].flatMap((answer) => (Array.isArray(answer) ? answer : []));
}

export async function getAllWordPressCategories(): Promise<BlogCategory[]> {
  const answer = await fetchWordPressPage('categories');
  return Array.isArray(answer) ? answer : [];
}
