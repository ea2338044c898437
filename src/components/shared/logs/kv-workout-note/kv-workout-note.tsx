import { Component, Element, h, Listen, Prop } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { askBeforeDiscarding } from '../../../../global/ui/ask-before-discarding';
import { closeModal } from '../../../../global/ui/modals';

/** Edits a log's note. It closes with the new text, or with nothing when that is the old one. */
@Component({ tag: 'kv-workout-note', styleUrl: 'kv-workout-note.css' })
export class KvWorkoutNote {
  @Element() host!: HTMLElement;

  /** As it is stored. */
  @Prop() note?: string | null;

  /** What the member wrote before and could not be saved. */
  @Prop() draft?: string;

  private field?: HTMLTextAreaElement;

  componentWillLoad() {
    // What couldn't be saved was typed into an earlier field.
    askBeforeDiscarding(this.host, () => !!this.field && this.field.value !== (this.note ?? ''));
  }

  @Listen('ionViewDidEnter')
  focusField() {
    this.field?.focus();
  }

  private save() {
    const text = this.field?.value;
    void closeModal(this.host, text === (this.note ?? '') ? undefined : text);
  }

  render() {
    const title = this.note ? translate('EDIT_NOTE') : translate('ADD_NOTE');
    return [
      <ion-header>
        <ion-toolbar>
          <ion-buttons slot="secondary">
            <ion-button onClick={() => closeModal(this.host)}>{translate('CANCEL')}</ion-button>
          </ion-buttons>
          <ion-title>{title}</ion-title>
          <ion-buttons slot="primary">
            <ion-button color="primary" strong onClick={() => this.save()}>
              {translate('SAVE')}
            </ion-button>
          </ion-buttons>
        </ion-toolbar>
      </ion-header>,
      <ion-content scrollY={false}>
        <textarea
          ref={(field) => {
            this.field = field;
          }}
          aria-label={title}
          autocapitalize="sentences"
          spellcheck
          value={this.draft ?? this.note ?? ''}
        />
      </ion-content>,
    ];
  }
}
