import { Component, Element, h, Prop } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { closeModal } from '../../../../global/ui/modals';
import { categoryIconUrl } from '../../../../global/workouts/images';
import type { ContentCategory } from '../../../../packages/kv-api';

/** All categories at a glance. Its sheet answers with the slug of the one that was tapped. */
@Component({ tag: 'kv-collection-categories-modal', styleUrl: 'kv-collection-categories-modal.css' })
export class KvCollectionCategoriesModal {
  @Element() el!: HTMLKvCollectionCategoriesModalElement;

  /** What can be chosen. */
  @Prop() collectionCategories: ContentCategory[] = [];

  /** The slug of the one that is chosen now. */
  @Prop() collectionCategoryClicked?: string;

  render() {
    return (
      <ion-content>
        <h2>{translate('COLLECTION_CATEGORIES')}</h2>
        <ul>
          {this.collectionCategories.map(({ slug, name }) => (
            <li key={slug}>
              <button
                type="button"
                aria-label={translate('SELECT_CATEGORY_NAMED', { name })}
                aria-pressed={String(slug === this.collectionCategoryClicked)}
                onClick={() => closeModal(this.el, slug)}
              >
                <ion-icon src={categoryIconUrl(slug)} aria-hidden="true" />
                <span>{name}</span>
              </button>
            </li>
          ))}
        </ul>
      </ion-content>
    );
  }
}
