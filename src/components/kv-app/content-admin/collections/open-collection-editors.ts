/*
 * Opens the editors of collections and of both kinds of category, and the preview of the
 * categories. The record goes in under the property name that the editor component declares, and
 * its slug makes the address; a new record has no slug yet.
 */
import type { CollectionCategoryDoc, CollectionDoc } from '../../../../global/content-administration/collection-doc';
import { type CustomerFilter, DEFAULT_CUSTOMER } from '../../../../global/content-administration/environments';
import { presentModal } from '../../../../global/ui/modals';
import { editorPath, openEditor } from '../kit/open-editor';

// Without a record an editor begins a new one, for the customer that the list shows.

export const openCollectionEditor = (record?: CollectionDoc, customer: CustomerFilter = DEFAULT_CUSTOMER) =>
  openEditor(
    'kv-edit-collection',
    { collection: record ?? { collectionItems: [], customKeys: [customer] } },
    { address: editorPath('collections', record?.slug) },
  );

/**
 * A missing customer is passed on as undefined, so that the default of newCategory applies.
 */
export const openCollectionCategoryEditor = (record?: CollectionCategoryDoc, customer?: CustomerFilter) =>
  openEditor(
    'kv-edit-collection-category',
    { collectionCategory: record ?? newCategory(customer) },
    { address: editorPath('collectionCategories', record?.slug) },
  );

export const openSuperCategoryEditor = (record?: CollectionCategoryDoc, customer?: CustomerFilter) =>
  openEditor(
    'kv-edit-super-category',
    { superCategory: record ?? newCategory(customer) },
    { address: editorPath('superCategories', record?.slug) },
  );

/**
 * Edits no record, so it is a plain modal without an address, and a tap beside it closes it.
 */
export const openCollectionCategoriesPreview = () =>
  presentModal('kv-preview-collection-categories', undefined, { cssClass: 'kv-large-modal', backdropDismiss: true });

/**
 * Makes new arrays with each call, so that two new records never share one.
 */
const newCategory = (customer: CustomerFilter = DEFAULT_CUSTOMER) => ({ collectionSlugs: [], customKeys: [customer] });
