/*
 * Lists blog posts in a modal and saves a chosen one to the library as an article. The posts come
 * in from outside, while the blog's categories are read when the component is attached. Each
 * render narrows the posts by the last search, then hands them to a virtual scroller that draws
 * them one by one. A successful import marks the post in the list, which turns its button into a
 * check mark.
 */
import { Component, Element, h, Prop, State } from '@stencil/core';
import { matchSubsequence } from '../../../../../global/catalogue/match-subsequence';
import { saveDocMerged } from '../../../../../global/cloud/firestore-documents';
import { openInAppBrowser } from '../../../../../global/environment/environment';
import { sanitizeHtml } from '../../../../../global/html/sanitize';
import {
  type BlogCategory,
  type BlogPost,
  getAllWordPressCategories,
  readingTimeOf,
} from '../../../../../global/learning-library/blog';
import { wordPressPostToArticle } from '../../../../../global/learning-library/blog-articles';
import { forOwnCustomer } from '../../../../../global/learning-library/library-doc';
import { PageReads } from '../../../../../global/pages/page-reads';
import { isWebAddress } from '../../../../../global/routing/address';
import { closeModal } from '../../../../../global/ui/modals';
import { THEME_COLOR_NAMES } from '../../../../../global/ui/theme-colors';
import type { TypedSearch } from '../../../../shared/lists/search-list/kv-search-field/kv-search-field';

/**
 * The flag travels with the post, so that a row can be drawn without asking the library again.
 */
export type ListedPost = BlogPost & { imported: boolean };

/** Pixels, as in the styles. */
const ROW_HEIGHT = 250;

/** The blog's posts, each with a button that makes an article of it. */
@Component({ tag: 'wordpress-posts', styleUrl: 'wordpress-posts.css' })
export class WordpressPosts {
  @Element() el!: HTMLElement;

  /** Each says whether the library holds it; an import here replaces the list. */
  @Prop({ mutable: true }) posts: ListedPost[] = [];

  /**
   * Empty until the read answers. Until then posts show no categories, and a search by category
   * name matches nothing.
   */
  @State() wordpressCategories: BlogCategory[] = [];

  /**
   * Undefined until the search field sends its first event, which counts as no search.
   */
  @State() search?: TypedSearch;

  private reads = new PageReads();

  /**
   * Not awaited, so the posts are shown at once and the category buttons follow when the state
   * changes.
   */
  connectedCallback() {
    void this.reads.once('categories', getAllWordPressCategories, (found) => (this.wordpressCategories = found));
  }

  /**
   * Ends what connectedCallback began, so the two belong together.
   */
  disconnectedCallback() {
    this.reads.end();
  }

  /**
   * The customer fields are spread last and so win over fields of the same name from the article.
   * If the save reports failure, the list stays as it was and the import button remains for
   * another try. On success a new array with a new object is assigned, because Stencil notices a
   * changed reference, not a change inside the array.
   */
  private async exportData(post: BlogPost) {
    if (!(await saveDocMerged('learningLibrary', { ...wordPressPostToArticle(post), ...forOwnCustomer() }))) return;
    this.posts = this.posts.map((listed) => (listed.id === post.id ? { ...listed, imported: true } : listed));
  }

  /**
   * The result follows the order of the loaded categories, not the post's own: ids [7, 3] against
   * loaded 3, 5, 7 give 3, then 7. Ids that were not loaded are dropped, and a post without
   * categories gets an empty list.
   */
  private categoriesOf({ categories }: BlogPost): BlogCategory[] {
    return this.wordpressCategories.filter(({ id }) => categories?.includes(id));
  }

  /** What is found stands newest first. */
  private searchPosts(): ListedPost[] {
    // Without a search key the posts are returned untouched, in the order they were given.
    const { posts, search } = this;
    if (!search?.key) return posts;
    const texts = posts.map((post) => ({
      post,
      id: String(post.id),
      slug: post.slug,
      title: post.title.rendered,
      excerpt: post.excerpt.rendered,
      categoryNames: this.categoriesOf(post)
        .map(({ name }) => name)
        .join(','),
    }));
    // The extra fields exist only for matching and are dropped again by the map. That map also
    // makes a new array, so the sort can't reorder the posts property. Dates are compared as text,
    // so "2024-03-01" stands before "2023-12-31".
    const found = matchSubsequence(texts, ['id', 'slug', 'title', 'excerpt', 'categoryNames'], search.key, search.text);
    return found.map(({ post }) => post).sort((a, b) => b.date.localeCompare(a.date));
  }

  /**
   * An arrow function, because it is passed bare to map and still needs "this". The colour follows
   * the category's place among all loaded ones, so it is the same on each post; past the last
   * colour the count starts over at the first. A link that isn't a web address makes the click do
   * nothing.
   */
  private renderCategory = (category: BlogCategory) => (
    <ion-button
      size="small"
      shape="round"
      color={THEME_COLOR_NAMES[this.wordpressCategories.indexOf(category) % THEME_COLOR_NAMES.length]}
      onClick={() => isWebAddress(category.link) && openInAppBrowser(category.link)}
    >
      {category.name}
    </ion-button>
  );

  /**
   * Title and excerpt arrive as HTML and are set through innerHTML, so both must pass through
   * sanitizeHtml first.
   */
  private renderPost(post: ListedPost) {
    return (
      <article key={post.id}>
        <div>
          <h2>
            <span innerHTML={sanitizeHtml(post.title.rendered)} />
          </h2>
          {post.imported ? (
            <ion-icon class="imported" name="checkmark-circle" color="success" role="img" aria-label="Imported" />
          ) : (
            <ion-button aria-label={`Import ${post.slug}`} onClick={() => this.exportData(post)}>
              <ion-icon slot="icon-only" name="add" aria-hidden="true" />
            </ion-button>
          )}
        </div>
        <div class="excerpt" innerHTML={sanitizeHtml(post.excerpt.rendered)} />
        <div class="kv-quiet">Publish Date: {post.date}</div>
        <div class="kv-quiet">Written By: {post.yoast_head_json?.author}</div>
        <div class="kv-quiet">Categories: {this.categoriesOf(post).map(this.renderCategory)}</div>
        <div class="kv-quiet">Estmated Reading Time: {readingTimeOf(post)}</div>
      </article>
    );
  }

  /**
   * The search is run anew here, so a new search, an import or the arrival of the categories each
   * refreshes the result.
   */
  render() {
    const posts = this.searchPosts();
    return [
      <ion-header>
        <ion-toolbar>
          <ion-title>Wordpress Articles</ion-title>
          <ion-buttons slot="end">
            <ion-button onClick={() => closeModal(this.el)}>Done</ion-button>
          </ion-buttons>
        </ion-toolbar>
        <ion-toolbar>
          <kv-search-field placeholder="Search Wordpress Content" onKvSearch={({ detail }) => (this.search = detail)} />
        </ion-toolbar>
      </ion-header>,
      <ion-content>
        {posts.length ? (
          <kv-virtual-scroll items={posts} approxItemHeight={ROW_HEIGHT} renderItem={(post) => this.renderPost(post)} />
        ) : (
          <kv-zero-state labelText="No posts" />
        )}
      </ion-content>,
    ];
  }
}
