/*
 * Puts a title and an icon button side by side; a tap opens the shared `kv-popover` at that
 * button, filled with the explaining messages.
 */
import { h } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import { presentPopover } from '../../../../global/ui/popover';

/** A heading's text with a button that explains it, a paragraph for each message. */
export function renderWithInfo(title: string, messages: string[]) {
  // The popover takes objects, so ['A', 'B'] becomes [{ message: 'A' }, { message: 'B' }].
  const kvPopoverOptions = messages.map((message) => ({ message }));
  return (
    <span class="kv-with-info">
      {title}
      <ion-button
        fill="clear"
        size="small"
        aria-label={`${translate('INFO')}: ${title}`}
        onClick={(event) => presentPopover('kv-popover', { kvPopoverOptions }, { event, translucent: true })}
      >
        <ion-icon slot="icon-only" name="information-circle-outline" aria-hidden="true" />
      </ion-button>
    </span>
  );
}
