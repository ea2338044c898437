/*
 * Connects a ContentEditor for super categories to the shared category page and adds a Preview
 * button. The editor is opened before the first render and ended on removal, and the preview reads
 * from its current document.
 */
import { Component, Element, h, Prop } from '@stencil/core';
import type { CollectionCategoryDoc } from '../../../../../global/content-administration/collection-doc';
import { getSuperCategoryDocBySlug } from '../../../../../global/content-administration/docs-by-type';
import { presentModal } from '../../../../../global/ui/modals';
import { ContentEditor } from '../../kit/content-editor';
import { renderCategoryEditor } from './category-editor';

/** A super category: collections and categories in an order. */
@Component({ tag: 'kv-edit-super-category', styleUrl: '../collection-editor.css' })
export class KvEditSuperCategory {
  @Element() el!: HTMLElement;

  /** A list's row, or a new record. */
  @Prop() superCategory?: CollectionCategoryDoc;

  /** From the address. */
  @Prop() slug?: string;

  private editor = new ContentEditor<CollectionCategoryDoc>(this, 'superCategories', {
    find: getSuperCategoryDocBySlug,
  });

  componentWillLoad() {
    this.editor.open({ record: this.superCategory, slug: this.slug });
  }

  disconnectedCallback() {
    this.editor.end();
  }

  private preview = () => {
    // Without a document both values are undefined and the modal still opens. Only the name and
    // slug go along, so edited members do not reach the preview.
    const { name, slug } = this.editor.doc ?? {};
    return presentModal('kv-preview-super-category', { name, slug }, { cssClass: 'kv-large-modal' });
  };

  render() {
    return renderCategoryEditor(this.editor, <ion-button onClick={this.preview}>Preview</ion-button>);
  }
}
