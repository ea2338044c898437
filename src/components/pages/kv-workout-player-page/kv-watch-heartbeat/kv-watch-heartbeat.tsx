/*
 * Draws a heart and the pulse from the shared watch store, and nothing while no watch is
 * connected. One turn of the animation lasts one beat: 60 / 120 = 0.5 s at a pulse of 120. Without
 * a rate it lasts 0 s, which avoids a division by zero, and the number stays empty.
 */
import { Component, h } from '@stencil/core';
import { watchHeartRateStore } from '../../../../global/apple-watch/heart-rate';
import { translate } from '../../../../global/translations/translate';

/** A heart that beats with the member's pulse while a watch measures it. */
@Component({ tag: 'kv-watch-heartbeat', styleUrl: 'kv-watch-heartbeat.css' })
export class KvWatchHeartbeat {
  render() {
    const { heartRate, watchConnected } = watchHeartRateStore;
    if (!watchConnected) return null;
    return (
      <div style={{ animationDuration: `${heartRate ? 60 / heartRate : 0}s` }}>
        <ion-icon name="heart" role="img" aria-label={translate('BPM')} />
        <span>{heartRate || ''}</span>
      </div>
    );
  }
}
