/*
 * Draws a fixed heart and a translated heading, without properties or state; the heart is hidden
 * from screen readers, which get the heading.
 */
import { Component, Host, h } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';

/** Says that something is among the favourites now. */
@Component({ tag: 'kv-favorited-toast', styleUrl: 'kv-favorited-toast.css' })
export class KvFavoritedToast {
  render() {
    return (
      <Host>
        <ion-icon name="heart" aria-hidden="true" />
        <h2>{translate('ADDED_TO_FAVORITES')}</h2>
      </Host>
    );
  }
}
