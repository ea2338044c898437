import { h } from '@stencil/core';
import { kvApi } from '../../../../global/content/content-client';
import { translate } from '../../../../global/translations/translate';

/** Stands in for a workout that could not be loaded. */
export function renderUnplayable(loadAgain: () => unknown, explanation = translate('WORKOUT_UNPLAYABLE')) {
  // Without exercises no workout plays. Their arrival refreshes the content, and the page then loads by itself.
  const tryAgain = () => (kvApi.exercises?.data.length ? loadAgain() : kvApi.updateData());
  return (
    <div class="kv-page-message" role="alert">
      <ion-icon name="alert-circle-outline" aria-hidden="true" />
      <h1>{translate('PRELOADING_ERROR')}</h1>
      <p>{explanation}</p>
      <ion-button onClick={tryAgain}>{translate('TRY_AGAIN')}</ion-button>
    </div>
  );
}
