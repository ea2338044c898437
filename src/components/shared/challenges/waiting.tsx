import { h } from '@stencil/core';
import type { PageReads } from '../../../global/pages/page-reads';
import { translate } from '../../../global/translations/translate';

/** Stands in place of what the reads haven't answered yet. */
export const renderWaiting = (reads: PageReads) =>
  reads.hasFailed() ? (
    <kv-load-failed key="failed" onRetry={reads.retry} />
  ) : (
    <kv-zero-state key="loading" role="status" labelText={translate('LOADING')}>
      <ion-spinner slot="icon" name="crescent" aria-hidden="true" />
    </kv-zero-state>
  );
