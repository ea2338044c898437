import type { ScrollDetail } from '@ionic/core';
import { type FunctionalComponent, h, type VNode } from '@stencil/core';
import { deployment } from '../../../../global/deployment/deployment';
import { shareLink } from '../../../../global/share/share-link';
import { translate } from '../../../../global/translations/translate';
import { applyScrollAwayHeader } from '../../../../global/ui/scroll-away-header';
import { renderBackToolbar, renderIconButton } from '../back-header/back-header';

interface PicturePageProps {
  /** The heading on the picture, and the toolbar's title once the picture has been scrolled away. */
  title?: string;
  image?: string;
  /** Where the back button leads when the page was opened by its address. */
  backHref?: string;
  /** In the back button's place. */
  startButton?: VNode;
  /** At the toolbar's end. */
  buttons?: unknown;
  /** On the picture, under the heading. What has the slot "bottom" stands at its lower edge. */
  onPicture?: unknown;
  altText?: string;
  showDonut?: boolean;
  /** Hears of every scroll, with the pixels that lie above and below what can be seen. */
  onScroll?: (above: number, below: number) => void;
}

/** The frame of the catalogue's pages: a picture with a heading that scrolls away under the toolbar. */
export const PicturePage: FunctionalComponent<PicturePageProps> = (props, children) => {
  const scrolled = async ({ target, detail }: CustomEvent<ScrollDetail>) => {
    const content = target as HTMLIonContentElement;
    applyScrollAwayHeader(content, detail.scrollTop);
    if (!props.onScroll) return;
    const { scrollTop, scrollHeight, clientHeight } = await content.getScrollElement();
    props.onScroll(scrollTop, scrollHeight - scrollTop - clientHeight);
  };

  return [
    <kv-scroll-away-header headerBackground={props.image}>
      {renderBackToolbar(props.title, props.backHref ?? '/', props.buttons, props.startButton)}
    </kv-scroll-away-header>,
    <ion-content scrollEvents onIonScroll={scrolled}>
      <kv-scroll-away-content
        headerBackground={props.image}
        altText={props.altText ?? props.title}
        showDonut={props.showDonut ?? true}
      >
        <h1 hidden={!props.title}>{props.title}</h1>
        {props.onPicture}
      </kv-scroll-away-content>
      {children}
    </ion-content>,
  ];
};

/** Shares a page of the application by its public address. */
export const renderShareButton = (path: string, shareText: string, shareTitle = translate('CHECK_OUT_KAVORA')) =>
  renderIconButton('share-social', translate('SHARE'), () =>
    shareLink({ shareTitle, shareText, url: deployment.productionAppUrl + path }),
  );
