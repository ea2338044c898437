/*
 * Supplies sample blog categories and posts as the application's own blog types. Short handwritten
 * entries are expanded once, when the module loads, into full records with ids, dates and rendered
 * HTML. The entries refer to categories by number, so the two lists must be edited together.
 */
import { deployment } from '../../src/global/deployment/deployment';
import type { BlogCategory, BlogPost } from '../../src/global/learning-library/blog';

const blogUrl = `${deployment.emulators.functionsUrl}/blogSite`;

/**
 * Ids follow the position, counted from 1: Habits is 1, Recipes 2, Sport 3. A name inserted before
 * others shifts their ids, and the `categories` of the writings would then point elsewhere.
 */
export const BLOG_CATEGORIES: BlogCategory[] = ['Habits', 'Recipes', 'Sport'].map((name, index) => ({
  id: index + 1,
  name,
  link: `${blogUrl}/category/${name.toLowerCase()}`,
}));

/** Titles come as markup, like everything that the blog renders. */
const WRITINGS = [
  {
    slug: 'reading-a-food-label',
    title: 'Reading a Food Label',
    author: 'Selvy',
    categories: [1],
    excerpt: 'Three lines on the back say more than everything on the front.',
    body: 'Ingredients stand in the order of their weight. Compare by the 100 grams, never by the portion.',
  },
  {
    slug: 'soups-for-cold-days',
    title: 'Soups for Cold Days',
    author: 'Tavi',
    categories: [2],
    excerpt: 'One pot, half an hour, and lunch for <strong>three days</strong>.',
    body: 'Soften an onion, add red lentils, carrots and stock, and let it simmer. Lemon goes in last.',
  },
  {
    slug: 'protein-without-powder',
    title: 'Protein Without Powder',
    author: 'Bram',
    categories: [2, 3],
    excerpt: 'Beans, eggs and yoghurt do the job.',
    body: 'Put something rich in protein on each plate of the day, and the sum takes care of itself.',
  },
  {
    slug: 'breakfast-in-five-minutes',
    title: 'Tomorrow&#8217;s Breakfast in Five Minutes',
    author: 'Tavi',
    categories: [1, 2],
    excerpt: 'What you stir together tonight is ready tomorrow.',
    body: 'Oats, milk and a grated apple soak in the fridge overnight. Add a few nuts in the morning.',
  },
  {
    slug: 'eating-on-rest-days',
    title: 'Eating on Rest Days',
    author: 'Bram',
    categories: [3],
    excerpt: 'Your muscles are busiest when you are not.',
    body: 'Recovery needs building material. Eat as usual, and let your appetite set the portions.',
  },
  {
    slug: 'slowing-down-at-the-table',
    title: 'Slowing Down at the Table',
    author: 'Selvy',
    categories: [1],
    excerpt: 'Feeling full takes a while to arrive.',
    body: 'Sit down, put the screen away, and rest your fork between two bites.',
  },
];

/** Newest first, a month apart. */
export const BLOG_POSTS: (BlogPost & { content: { rendered: string } })[] = WRITINGS.map((writing, index) => {
  // Counts down while the index counts up: of six writings the first gets 6, thus id 106 and the
  // date 2025-06-14, the last gets 1, thus 101 and 2025-01-14. Adding one at the top leaves the
  // others' ids and dates alone. The month is this number after a fixed zero, which makes valid
  // dates up to nine writings.
  const number = WRITINGS.length - index;
  return {
    id: 100 + number,
    slug: writing.slug,
    date: `2025-0${number}-14T09:30:00`,
    modified_gmt: `2025-0${number}-15T08:00:00`,
    title: { rendered: writing.title },
    excerpt: { rendered: `<p>${writing.excerpt}</p>` },
    content: { rendered: `<p>${writing.excerpt}</p><p>${writing.body}</p>` },
    categories: writing.categories,
    yoast_head_json: { author: writing.author, twitter_misc: { 'Est. reading time': '2 minutes' } },
  };
});

/**
 * Compared as text: "106" finds a post, "0106" gives undefined.
 */
export const findBlogPost = (id: string) => BLOG_POSTS.find((post) => String(post.id) === id);
