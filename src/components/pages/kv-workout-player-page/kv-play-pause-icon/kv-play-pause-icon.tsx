import { Component, Host, h, Prop } from '@stencil/core';

/** A play triangle that folds into two pause bars. It is as large as its font. */
@Component({ tag: 'kv-play-pause-icon', styleUrl: 'kv-play-pause-icon.css' })
export class KvPlayPauseIcon {
  /** Draws the triangle. */
  @Prop() play = true;

  /** Of the triangle; the bars have the text's colour. */
  @Prop() color?: string;

  render() {
    return <Host class={{ 'is-play': this.play }} style={{ '--play-color': this.color }} aria-hidden="true" />;
  }
}
