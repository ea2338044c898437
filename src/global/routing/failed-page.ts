import { translate } from '../translations/translate';

/** Stands in for a page whose code didn't arrive. It is no component, since its own code might be missing too. */
export const FAILED_PAGE = 'kv-page-failed';

/** The window hears "kvRetryPage" and "kvLeavePage" from it. */
export function makeFailedPage(isInTabs: boolean): HTMLElement {
  const message = make('div', { className: 'kv-page-message', role: 'alert' }, [
    make('ion-icon', { name: 'cloud-offline-outline', ariaHidden: 'true' }),
    make('h1', {}, [translate('LOAD_FAILED')]),
    make('p', {}, [translate('LOAD_FAILED_DESC')]),
    makeButton(translate('TRY_AGAIN'), 'solid', 'kvRetryPage'),
    // The tab bar stays below.
    ...(isInTabs ? [] : [makeButton(translate('GO_BACK'), 'clear', 'kvLeavePage')]),
  ]);
  return make(FAILED_PAGE, {}, [make('ion-content', { className: 'ion-padding' }, [message])]);
}

const makeButton = (label: string, fill: string, event: string) =>
  make('ion-button', { fill, onclick: () => window.dispatchEvent(new Event(event)) }, [label]);

function make(tag: string, props: object, children: (Node | string)[] = []): HTMLElement {
  const element = Object.assign(document.createElement(tag), props);
  element.append(...children);
  return element;
}
