import { Component, Host, h, Prop } from '@stencil/core';
import { openTranslationEditor } from './open-translation-editor';

/** The row of an editor that leads to its document's translations. It looks best inside a `FormSection`. */
@Component({ tag: 'translate-edit-item' })
export class TranslateEditItem {
  /** The document's collection. */
  @Prop() dataType!: string;

  @Prop() docId?: string | null;

  @Prop() slug?: string;

  /** Awaited before they open, where the document may be about to become another. */
  @Prop() settled?: () => Promise<unknown> | undefined;

  private openTranslationsModal = async () => {
    await this.settled?.();
    const { dataType, docId, slug } = this;
    return openTranslationEditor({ dataType, docId, slug });
  };

  render() {
    return (
      <Host style={{ display: 'block' }}>
        <ion-item button detail lines="full" onClick={this.openTranslationsModal}>
          <ion-icon slot="start" name="language" color="danger" aria-hidden="true" />
          <ion-label>Edit Translations</ion-label>
        </ion-item>
      </Host>
    );
  }
}
