/*
 * Shows a category or super category, looked up by the slug from the address, with its picture,
 * description and collections. The category is looked up again on each render and not kept in
 * state; the release data comes from the store and is passed on to the list. Views are tracked on
 * loading and whenever the slug changes.
 */
import { Component, h, Prop, State, Watch } from '@stencil/core';
import { getCategoryOrSuperCategory } from '../../../global/catalogue/selectors';
import type { ReleaseData } from '../../../global/user-doc/user-doc';
import { categoryIconUrl, contentImageUrl } from '../../../global/workouts/images';
import { appStore } from '../../../stores/app-store';
import { CollectionCorner } from '../../shared/catalogue/collection-corner/collection-corner';
import {
  renderHeaderBadge,
  renderNoCollection,
  renderShareCollection,
  trackCollectionsViewed,
} from '../../shared/catalogue/collection-frame';
import { PicturePage } from '../../shared/page-frames/picture-page/picture-page';

/** A category or super category with a row for each of its members. */
@Component({ tag: 'kv-collection-category-page', styleUrl: 'kv-collection-category-page.css' })
export class KvCollectionCategoryPage {
  /** From the address. */
  @Prop() slug = '';

  @State() releaseData: ReleaseData | undefined;

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({ releaseData: user.meta?.releaseData }));
  }

  componentWillLoad() {
    // A watcher doesn't run for the first value of a prop, so the first slug is tracked from here.
    this.opened();
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  @Watch('slug')
  opened() {
    trackCollectionsViewed(getCategoryOrSuperCategory(this.slug)?.collectionSlugs);
  }

  render() {
    const { slug } = this;
    // An unknown slug gives no category: the title, picture and corner are then left out, and a
    // message takes the place of the list.
    const category = getCategoryOrSuperCategory(slug);
    return (
      <PicturePage
        title={category?.name}
        image={category ? contentImageUrl(slug, 'collections') : undefined}
        showDonut={false}
        buttons={renderShareCollection(`/discover/${slug}`, category?.name)}
        onPicture={[
          renderHeaderBadge(slug),
          category && <CollectionCorner slot="bottom" icon={categoryIconUrl(slug)} color="secondary" />,
        ]}
      >
        <main>
          {category?.description && <p>{category.description}</p>}
          {category ? (
            <kv-display-collection-combined slug={slug} releaseData={this.releaseData} />
          ) : (
            renderNoCollection(category)
          )}
        </main>
      </PicturePage>
    );
  }
}
