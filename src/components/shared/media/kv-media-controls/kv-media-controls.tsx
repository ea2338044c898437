import type { RangeCustomEvent } from '@ionic/core';
import { Component, Event, type EventEmitter, Host, h, Prop } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';

/**
 * What lies over a meditation's picture or a lesson's video: toolbar, title card and, on a large window, a footer with
 * the volume. The events of its `kv-transport` rise through it.
 */
@Component({ tag: 'kv-media-controls', styleUrl: 'kv-media-controls.css' })
export class KvMediaControls {
  /** Of what is played. */
  @Prop() name?: string;

  /** The toolbar's title. */
  @Prop() timeString = '0:00';

  /** From 0 to 1. */
  @Prop() progress = 0;

  @Prop() canPlay = false;

  @Prop() isPlaying = false;

  /** From 0 to 100. */
  @Prop() volume = 100;

  @Prop() muted = false;

  /** The id by which a page knows its footer. */
  @Prop() footerId?: string;

  /** The member wants to end. */
  @Event() kvEnd!: EventEmitter<void>;

  /** The slider was moved, to a value from 0 to 100. */
  @Event() kvVolume!: EventEmitter<number>;

  @Event() kvToggleMute!: EventEmitter<void>;

  private renderTransport = () => <kv-transport isPlaying={this.isPlaying} disabled={!this.canPlay} />;

  private renderVolume() {
    const label = this.muted ? translate('UNMUTE') : translate('MUTE');
    return (
      <div class="volume">
        <ion-button fill="clear" onClick={() => this.kvToggleMute.emit()}>
          <ion-icon key={label} slot="icon-only" name={this.muted ? 'volume-mute' : 'volume-high'} aria-label={label} />
        </ion-button>
        <ion-range
          aria-label={translate('VOLUME')}
          pin
          debounce={250}
          value={this.volume}
          disabled={this.muted}
          onIonInput={({ detail }: RangeCustomEvent) => this.kvVolume.emit(Number(detail.value))}
        />
      </div>
    );
  }

  render() {
    return (
      <Host>
        <header>
          <ion-toolbar>
            <ion-buttons slot="start">
              <ion-button class="end" onClick={() => this.kvEnd.emit()}>
                {translate('END_WORKOUT_SM')}
              </ion-button>
            </ion-buttons>
            <ion-title class="kv-figure" role="timer">
              {this.timeString}
            </ion-title>
          </ion-toolbar>
          <ion-progress-bar value={Math.min(this.progress, 1)} aria-label={translate('PLAYED_SO_FAR')} />
        </header>
        <section class="card">
          <h1>{this.name}</h1>
          {this.renderTransport()}
        </section>
        <footer id={this.footerId}>
          {this.renderVolume()}
          {this.renderTransport()}
        </footer>
      </Host>
    );
  }
}
