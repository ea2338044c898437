import { Component, Element, Host, h, Listen, Prop } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { closeModal } from '../../../../global/ui/modals';
import { renderLogPicture } from '../log-picture/log-picture';

const SHOWN_MS = 2500;

/** Says that a log was added, and closes by itself. */
@Component({ tag: 'kv-logged-activity-toast', styleUrl: 'kv-logged-activity-toast.css' })
export class KvLoggedActivityToast {
  @Element() host!: HTMLElement;

  @Prop() activityKey?: string;

  @Prop() minutesCompleted = 0;

  /** Without one the activity's name is shown. */
  @Prop() name?: string;

  /** With the type it decides on the picture. */
  @Prop() slug?: string | null;

  @Prop() type?: string;

  private timer?: ReturnType<typeof setTimeout>;

  @Listen('ionViewDidEnter')
  closeSoon() {
    this.timer = setTimeout(() => closeModal(this.host), SHOWN_MS);
  }

  /** To the celebration of a round number. */
  @Listen('ionModalWillPresent', { target: 'document' })
  giveWay({ target }: Event) {
    if (target !== this.host.closest('ion-modal')) void closeModal(this.host);
  }

  disconnectedCallback() {
    clearTimeout(this.timer);
  }

  render() {
    const { activityKey, slug, type } = this;
    const activity = this.name || translate(activityKey);
    return (
      <Host role="status">
        {renderLogPicture({ activityKey, slug, type })}
        <h2>{translate('MINS_ACTIVITY', { smart_count: this.minutesCompleted, activity })}</h2>
        <p class="kv-quiet">{translate('ADDED_TO_KAVORA')}</p>
      </Host>
    );
  }
}
