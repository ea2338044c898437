import { Component, h, Prop } from '@stencil/core';

/** The heading above a row of cards; with a slug it leads to the row's own page. */
@Component({ tag: 'kv-collection-divider', styleUrl: 'kv-collection-divider.css' })
export class KvCollectionDivider {
  /** The heading's text. */
  @Prop() seriesName?: string;

  /** The last part of the page's address. */
  @Prop() slug?: string;

  /** The first part of the page's address. */
  @Prop() href = 'collections';

  render() {
    return (
      <h2>
        {this.slug ? (
          <a href={`/${this.href}/${this.slug}`}>
            {this.seriesName}
            <ion-icon name="chevron-forward" aria-hidden="true" />
          </a>
        ) : (
          <span>{this.seriesName}</span>
        )}
      </h2>
    );
  }
}
