import { Component, h, Prop } from '@stencil/core';

const ROWS = Array.from({ length: 10 }, (_, row) => row);

/** Between half and three quarters of the line, as names are. */
const titleWidth = () => `${50 + Math.floor(Math.random() * 26)}%`;

/** Stands where a list will be. */
@Component({ tag: 'kv-loading-items', styleUrl: 'kv-loading-items.css' })
export class KvLoadingItems {
  /** "square" or "circle" holds the place of a picture in each row. */
  @Prop() image?: 'square' | 'circle';

  /** A second line in each row. */
  @Prop() showLabel = false;

  render() {
    return (
      <ion-list aria-busy="true">
        {ROWS.map(() => (
          <ion-item lines="none">
            {this.image === 'square' && (
              <div slot="start" class="kv-image-wrapper">
                <div class="kv-skeleton image" />
              </div>
            )}
            {this.image === 'circle' && (
              <ion-avatar slot="start" class="kv-image-wrapper">
                <div class="kv-skeleton image circle" />
              </ion-avatar>
            )}
            <ion-label>
              <div class="kv-skeleton text" style={{ width: titleWidth() }} />
              {this.showLabel && <div class="kv-skeleton text" style={{ width: '100px' }} />}
            </ion-label>
          </ion-item>
        ))}
      </ion-list>
    );
  }
}
