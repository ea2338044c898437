/*
 * Connects the modal for a category's collections to a CategoryPicker, which loads, renders and
 * answers.
 */
import { Component, Element, Listen, Prop } from '@stencil/core';
import type { CollectionCategoryDoc } from '../../../../../global/content-administration/collection-doc';
import { CategoryPicker } from './category-picker';

/** Picks the collections of a category. */
@Component({ tag: 'kv-add-collection-category', styleUrl: 'picker.css' })
export class KvAddCollectionCategory {
  @Element() el!: HTMLElement;

  @Prop() collectionCategory?: CollectionCategoryDoc;

  /**
   * The picker keeps this component as its page: it renders it again, and uses `el` to scroll and
   * to close the modal.
   */
  private picker = new CategoryPicker(this, 'collectionCategories');

  componentWillLoad() {
    this.picker.open(this.collectionCategory);
  }

  @Listen('kvApiDataRefresh', { target: 'window' })
  showNewContent() {
    this.picker.loadData();
  }

  render() {
    return this.picker.render();
  }
}
