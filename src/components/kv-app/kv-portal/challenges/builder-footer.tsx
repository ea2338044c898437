import { h } from '@stencil/core';
import type { Challenge } from '../../../../global/challenges/challenge';
import { translate } from '../../../../global/translations/translate';
import type { BuilderPage } from './builder-page';

/** A page's main buttons, under its column. Whoever shows it adds builder.css to their styles. */
export const renderFooter = (...content: unknown[]) => (
  <ion-footer class="kv-builder-footer">
    <ion-toolbar>
      <div class="row">{content}</div>
    </ion-toolbar>
  </ion-footer>
);

/** The two ends of a run. A challenge that a colleague has ended or deleted meanwhile can't be published again here. */
export const renderFinishFooter = (
  { state }: Challenge,
  builder: BuilderPage,
  publish: () => unknown = () => builder.finish('publish'),
) => {
  const saveForLater = () => builder.finish('save');
  if (builder.isOvertaken) {
    return renderFooter(
      <p key="ended" role="status">
        {translate(state === 'deleted' ? 'CHALLENGE_WAS_DELETED' : 'CHALLENGE_WAS_ENDED')}
      </p>,
      <ion-button key="later" onClick={saveForLater}>
        {translate('DONE')}
      </ion-button>,
    );
  }
  return renderFooter(
    state !== 'published' && (
      <ion-button key="later" fill="outline" onClick={saveForLater}>
        {translate('SAVE_AND_FINISH_LATER')}
      </ion-button>
    ),
    <ion-button key="publish" onClick={publish}>
      {translate('PUBLISH_CHALLENGE')}
    </ion-button>,
  );
};
