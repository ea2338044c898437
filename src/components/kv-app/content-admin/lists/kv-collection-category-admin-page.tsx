/*
 * Shows the shared list page set up for collection categories. Its extra buttons are passed as an
 * array: the help popover shared with the collections page, and a preview of the categories.
 */
import { Component, h } from '@stencil/core';
import { openCollectionCategoriesPreview } from '../collections/open-collection-editors';
import { COLLECTION_CATEGORY_LIST, renderCollectionsHelpButton } from './collection-lists';
import { renderListPage } from './list-page';

/** Staff's list of collection categories. */
@Component({ tag: 'kv-collection-category-admin-page' })
export class KvCollectionCategoryAdminPage {
  render() {
    return renderListPage('Collection Category Admin', '/data-admin', COLLECTION_CATEGORY_LIST, [
      renderCollectionsHelpButton(),
      <ion-button onClick={openCollectionCategoriesPreview}>
        <ion-icon slot="start" name="eye-outline" aria-hidden="true" />
        Preview
      </ion-button>,
    ]);
  }
}
