import { h } from '@stencil/core';
import { focusShownPage } from '../../../../global/routing/shown-page';
import { translate } from '../../../../global/translations/translate';

/**
 * Before a menu that stands beside the page: a keyboard needn't go through all of it on each page anew. No real link,
 * since its fragment would become one more step back.
 */
export const renderSkipLink = () => (
  <button type="button" class="skip-link" onClick={focusShownPage}>
    {translate('SKIP_MENU')}
  </button>
);
