/*
 * Shows the shared list page set up for collections, with a help button in addition and a way back
 * to the data admin page.
 */
import { Component } from '@stencil/core';
import { COLLECTION_LIST, renderCollectionsHelpButton } from './collection-lists';
import { renderListPage } from './list-page';

/** Staff's list of collections. */
@Component({ tag: 'kv-collection-admin-page' })
export class KvCollectionAdminPage {
  render() {
    return renderListPage('Collection Admin', '/data-admin', COLLECTION_LIST, renderCollectionsHelpButton());
  }
}
