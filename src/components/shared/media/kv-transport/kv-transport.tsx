import { Component, Event, type EventEmitter, Host, h, Prop } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';

const JUMP_SECONDS = 10;

/** Ten seconds back, play or pause, ten seconds on: the buttons of every player of one video or track. */
@Component({ tag: 'kv-transport', styleUrl: 'kv-transport.css' })
export class KvTransport {
  @Prop() isPlaying = false;

  /** There is nothing to play yet. */
  @Prop() disabled = false;

  /** Play or pause was pressed. */
  @Event() kvTogglePlay!: EventEmitter<void>;

  /** The seconds to jump; backwards below zero. */
  @Event() kvJump!: EventEmitter<number>;

  private renderJump(seconds: number, label: string, icon: string) {
    return (
      <button type="button" aria-label={label} disabled={this.disabled} onClick={() => this.kvJump.emit(seconds)}>
        <ion-icon src={icon} aria-hidden="true" />
      </button>
    );
  }

  render() {
    const { isPlaying } = this;
    return (
      <Host>
        {this.renderJump(-JUMP_SECONDS, translate('BACK_TEN_SECONDS'), '/assets/icons/backward-10.svg')}
        <button
          type="button"
          class="play"
          aria-label={isPlaying ? translate('PAUSE') : translate('PLAY')}
          disabled={this.disabled}
          onClick={() => this.kvTogglePlay.emit()}
        >
          <ion-icon name={isPlaying ? 'pause-circle-sharp' : 'play-circle-sharp'} aria-hidden="true" />
        </button>
        {this.renderJump(JUMP_SECONDS, translate('FORWARD_TEN_SECONDS'), '/assets/icons/forward-10.svg')}
      </Host>
    );
  }
}
