/*
 * Connects the modal for a super category's members to a CategoryPicker, which does the work.
 */
import { Component, Element, Listen, Prop } from '@stencil/core';
import type { CollectionCategoryDoc } from '../../../../../global/content-administration/collection-doc';
import { CategoryPicker } from './category-picker';

/** Picks the collections and categories of a super category. */
@Component({ tag: 'kv-add-super-category', styleUrl: 'picker.css' })
export class KvAddSuperCategory {
  @Element() el!: HTMLElement;

  @Prop() superCategory?: CollectionCategoryDoc;

  /**
   * This key selects the member types on offer, the search placeholder and the property name under
   * which "Save" returns the record.
   */
  private picker = new CategoryPicker(this, 'superCategories');

  componentWillLoad() {
    this.picker.open(this.superCategory);
  }

  @Listen('kvApiDataRefresh', { target: 'window' })
  showNewContent() {
    this.picker.loadData();
  }

  render() {
    return this.picker.render();
  }
}
