import { Component, Element, h, Listen, Prop } from '@stencil/core';
import { closeModal } from '../../../../../global/ui/modals';
import { contentImageUrl } from '../../../../../global/workouts/images';
import { showStandInPicture } from '../../../../../global/workouts/local-picture';

/** A super category as members of this environment have it: what was deployed, not what is being edited. */
@Component({ tag: 'kv-preview-super-category', styleUrl: 'kv-preview-super-category.css' })
export class KvPreviewSuperCategory {
  @Element() el!: HTMLElement;

  @Prop() name?: string;

  @Prop() slug?: string;

  /** A card's tap would close the editor with its unsaved changes, and a long press tick the card off for staff. */
  @Listen('click', { capture: true })
  @Listen('pointerdown', { capture: true })
  keepCardsQuiet(event: Event) {
    if (!(event.target as Element).closest('kv-display-collection-combined')) return;
    event.preventDefault();
    event.stopPropagation();
  }

  render() {
    const { name, slug } = this;
    return [
      <ion-header>
        <ion-toolbar>
          <ion-title>Super Category Preview</ion-title>
          <ion-buttons slot="end">
            <ion-button onClick={() => closeModal(this.el)}>Close</ion-button>
          </ion-buttons>
        </ion-toolbar>
      </ion-header>,
      <ion-content>
        <header>
          {name && <h1>{name}</h1>}
          {slug && <img src={contentImageUrl(slug, 'collections')} alt="" onError={showStandInPicture} />}
        </header>
        <kv-display-collection-combined slug={slug} />
      </ion-content>,
    ];
  }
}
