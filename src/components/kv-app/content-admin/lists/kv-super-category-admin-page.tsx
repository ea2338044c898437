/*
 * Draws the super category list under a staff header and, unlike the plain list pages, hands that
 * header a help button.
 */
import { Component } from '@stencil/core';
import { renderCollectionsHelpButton, SUPER_CATEGORY_LIST } from './collection-lists';
import { renderListPage } from './list-page';

/** Staff's list of super categories. */
@Component({ tag: 'kv-super-category-admin-page' })
export class KvSuperCategoryAdminPage {
  render() {
    return renderListPage('Super Category Admin', '/data-admin', SUPER_CATEGORY_LIST, renderCollectionsHelpButton());
  }
}
