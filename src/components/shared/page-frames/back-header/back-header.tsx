import { h, type VNode } from '@stencil/core';
import { leavePage } from '../../../../global/pages/leave-page';
import { translate } from '../../../../global/translations/translate';
import { holdsUnsaved, mayDiscard } from '../../../../global/ui/ask-before-discarding';

/**
 * Takes the tap away from the kit's button, which knows the stacks of modals but not that of the routed pages. In a dialog
 * it asks for what would be lost, as the browser's button does.
 */
async function leave(tap: Event, fallback?: string) {
  tap.stopImmediatePropagation();
  const button = tap.currentTarget as Element;
  const dialogPage = button.closest('ion-modal .ion-page');
  if (dialogPage && holdsUnsaved(dialogPage) && !(await mayDiscard())) return;
  await leavePage(button, fallback);
}

/** `fallback` is where it leads when the page was opened by its address. */
export const renderBackButton = (fallback?: string) => (
  <ion-back-button
    defaultHref={fallback}
    text=""
    aria-label={translate('GO_BACK')}
    onClickCapture={(tap) => leave(tap, fallback)}
  />
);

/** A toolbar's button that shows only an icon; the label is what a screen reader says. */
export const renderIconButton = (icon: string, label: string, onClick: (tap: MouseEvent) => void) => (
  <ion-button aria-label={label} onClick={onClick}>
    <ion-icon slot="icon-only" icon={icon} aria-hidden="true" />
  </ion-button>
);

/** Looks like the back button, for where leaving means something else. */
export const renderOwnBackButton = (leave: () => unknown) => (
  <ion-button aria-label={translate('GO_BACK')} onClick={leave}>
    <ion-icon slot="icon-only" ios="chevron-back" md="arrow-back" aria-hidden="true" />
  </ion-button>
);

/** The toolbar of a page that another one leads to. */
export const renderBackToolbar = (
  title: string | VNode | undefined,
  fallback?: string,
  buttons?: unknown,
  startButton = renderBackButton(fallback),
) => (
  <ion-toolbar>
    <ion-buttons slot="start">{startButton}</ion-buttons>
    <ion-title>{title}</ion-title>
    <ion-buttons slot="end">{buttons}</ion-buttons>
  </ion-toolbar>
);
