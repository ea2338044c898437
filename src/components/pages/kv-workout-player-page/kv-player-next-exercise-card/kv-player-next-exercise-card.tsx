import { Component, Host, h, Prop } from '@stencil/core';

/** Slides in to show what comes next. */
@Component({ tag: 'kv-player-next-exercise-card', styleUrl: 'kv-player-next-exercise-card.css' })
export class KvPlayerNextExerciseCard {
  @Prop() name?: string;
  @Prop() image?: string;

  /** The heading, already translated. */
  @Prop() nextText?: string;

  /** Of the strip at its edge. */
  @Prop() color?: string;

  render() {
    return (
      <Host style={{ borderColor: this.color }}>
        <p>
          <span>{this.nextText}</span> <strong>{this.name}</strong>
        </p>
        <img src={this.image} alt={this.name} />
      </Host>
    );
  }
}
