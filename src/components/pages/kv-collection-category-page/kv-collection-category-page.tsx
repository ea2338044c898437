import { Component, h, Listen, Prop, State, Watch } from '@stencil/core';
import { getCategoryOrSuperCategory } from '../../../global/catalogue/selectors';
import { kvApi } from '../../../global/content/content-client';
import type { ReleaseData } from '../../../global/user-doc/user-doc';
import { categoryIconUrl, contentImageUrl } from '../../../global/workouts/images';
import type { ContentCategory } from '../../../packages/kv-api';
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

  @State() category?: ContentCategory;
  @State() releaseData: ReleaseData | undefined;

  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ user }) => ({ releaseData: user.meta?.releaseData }));
  }

  componentWillLoad() {
    this.open();
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  @Watch('slug')
  open() {
    this.category = getCategoryOrSuperCategory(this.slug);
    trackCollectionsViewed(this.category?.collectionSlugs);
  }

  @Listen('kvApiDataRefresh', { target: 'window' })
  refresh() {
    this.category = getCategoryOrSuperCategory(this.slug) ?? this.category;
  }

  render() {
    const { slug, category } = this;
    return (
      <PicturePage
        title={category?.name}
        image={category && contentImageUrl(slug, 'collections')}
        showDonut={false}
        buttons={renderShareCollection(`/discover/${slug}`, category?.name)}
        onPicture={[
          renderHeaderBadge(slug),
          category && <CollectionCorner slot="bottom" icon={categoryIconUrl(slug)} color="secondary" />,
        ]}
      >
        <main>
          {category?.description && <p>{category.description}</p>}
          {category || !kvApi.collections ? (
            <kv-display-collection-combined slug={slug} releaseData={this.releaseData} />
          ) : (
            renderNoCollection(undefined, 'collectionCategories')
          )}
        </main>
      </PicturePage>
    );
  }
}
