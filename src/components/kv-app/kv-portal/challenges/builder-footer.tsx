import { h } from '@stencil/core';
import type { Challenge } from '../../../../global/challenges/challenge';
import { translate } from '../../../../global/translations/translate';

/** A page's main buttons, under its column. Whoever shows it adds builder.css to their styles. */
export const renderFooter = (...content: unknown[]) => (
  <ion-footer class="kv-builder-footer">
    <ion-toolbar>
      <div class="row">{content}</div>
    </ion-toolbar>
  </ion-footer>
);

/** The two ends of a run. */
export const renderFinishFooter = ({ state }: Challenge, saveForLater: () => void, publish: () => void) =>
  renderFooter(
    state !== 'published' && (
      <ion-button key="later" fill="outline" onClick={saveForLater}>
        {translate('SAVE_AND_FINISH_LATER')}
      </ion-button>
    ),
    <ion-button key="publish" onClick={publish}>
      {translate('PUBLISH_CHALLENGE')}
    </ion-button>,
  );
