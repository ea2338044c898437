import { Component, h, Prop, Watch } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { prefersReducedMotion } from '../../../../global/ui/reduced-motion';

const BOUNCE = [
  { transform: 'none' },
  { transform: 'translateY(-10px) scale(1.2)', offset: 0.1 },
  { transform: 'none' },
];

/** The repetitions that the camera has counted, large enough to be read across the room. */
@Component({ tag: 'kv-rep-panel', styleUrl: 'kv-rep-panel.css' })
export class KvRepPanel {
  @Prop() count = 0;

  /** A bar for each: how far the movement has come, from 0 to 100. */
  @Prop() meters: number[] = [];

  private figure?: HTMLElement;

  @Watch('count')
  bounce() {
    if (!prefersReducedMotion()) this.figure?.animate(BOUNCE, 500);
  }

  render() {
    return [
      <div role="status">
        <div class="count" ref={(figure) => (this.figure = figure)}>
          {this.count}
        </div>
        <span class="kv-visually-hidden">{translate('REP', this.count)}</span>
      </div>,
      <div class="meters">
        {this.meters.map((meter) => (
          <div class="meter">
            <div style={{ height: `${meter}%` }} />
          </div>
        ))}
      </div>,
    ];
  }
}
