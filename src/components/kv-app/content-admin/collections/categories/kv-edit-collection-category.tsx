/*
 * Connects a ContentEditor for collection categories to the shared category page. The editor gets
 * the record and the slug before the first render, along with a function to look a category up by
 * slug, and is ended when the element leaves the document. All drawing is left to
 * renderCategoryEditor.
 */
import { Component, Element, Prop } from '@stencil/core';
import type { CollectionCategoryDoc } from '../../../../../global/content-administration/collection-doc';
import { getCollectionCategoryDocBySlug } from '../../../../../global/content-administration/docs-by-type';
import { ContentEditor } from '../../kit/content-editor';
import { renderCategoryEditor } from './category-editor';

/** A category: collections in an order. */
@Component({ tag: 'kv-edit-collection-category', styleUrl: '../collection-editor.css' })
export class KvEditCollectionCategory {
  @Element() el!: HTMLElement;

  /** A list's row, or a new record. */
  @Prop() collectionCategory?: CollectionCategoryDoc;

  /** From the address. */
  @Prop() slug?: string;

  private editor = new ContentEditor<CollectionCategoryDoc>(this, 'collectionCategories', {
    find: getCollectionCategoryDocBySlug,
  });

  componentWillLoad() {
    this.editor.open({ record: this.collectionCategory, slug: this.slug });
  }

  disconnectedCallback() {
    this.editor.end();
  }

  render() {
    return renderCategoryEditor(this.editor);
  }
}
