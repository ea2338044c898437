/*
 * Builds the promotional panels, store links and footers that pages place in their own render.
 * Panels are wrapped in kv-marketing-panel, whose class picks the styles, and all wording goes
 * through translate. A tap leads on in one of two ways: a store badge opens a product page in the
 * in-app browser, and a video button hands an address to showPromoVideo.
 */
import { h } from '@stencil/core';
import { assetsBaseUrl, deployment } from '../../../global/deployment/deployment';
import { openInAppBrowser } from '../../../global/environment/environment';
import { translate } from '../../../global/translations/translate';
import { showPromoVideo } from '../../../global/ui/modals';

/**
 * Read once, when the module loads. The two names also serve as keys in renderStoreLink, so
 * 'playStore' there opens productPages.playStore.
 */
const { appStore, playStore } = deployment.productPages;

/** A picture that leads to the application's page in a store. */
export const renderStoreLink = (store: 'appStore' | 'playStore', image: string, alt: string) => (
  <button type="button" onClick={() => openInAppBrowser({ appStore, playStore }[store])}>
    <img src={image} alt={alt} />
  </button>
);

/**
 * A bare array, so that both badges become direct children of whichever panel draws them.
 */
const renderStoreBadges = () => [
  renderStoreLink('playStore', '/assets/img/play-store.svg', translate('GET_IT_ON_GOOGLE_PLAY')),
  renderStoreLink('appStore', '/assets/img/app-store.svg', translate('DOWNLOAD_ON_APP_STORE')),
];

/** What a membership brings, as the items of a list. */
export const renderFeatureItems = () =>
  ['GUIDED_PLANS', 'BUILD_WORKOUTS', 'TARGETED_WORKOUTS', 'TALK_TO_TRAINERS', 'KAVORA_ANY_DEVICE'].map((feature) => (
    <li>
      <ion-icon name="checkmark-circle" aria-hidden="true" />
      {translate(feature)}
    </li>
  ));

export const renderIphoneFeaturePanel = () => (
  <kv-marketing-panel class="features">
    <img src="/assets/img/total-wellbeing-stacked-lg.png" alt={translate('WORKOUT_OPTIONS_FIT_DAY')} />
    <div>
      <h2>{translate('MOVE_YOUR_WAY')}</h2>
      <p>{translate('MOVE_YOUR_WAY_DESC')}</p>
      <ul>{renderFeatureItems()}</ul>
    </div>
  </kv-marketing-panel>
);

/**
 * The poster and the icon say nothing to a screen reader, as the button's aria-label already names
 * the action. The video is fetched from assetsBaseUrl, while the poster is a path on the page's
 * own host.
 */
export const renderMarketingVideoButton = () => (
  <kv-marketing-panel class="video">
    <button
      type="button"
      aria-label={translate('WATCH_VIDEO')}
      onClick={() => showPromoVideo(`${assetsBaseUrl}/video/marketing/2018-kavora-video.mp4`)}
    >
      <img src="/assets/img/2019-video-poster.jpg" alt="" />
      <ion-icon name="play-circle" aria-hidden="true" />
    </button>
  </kv-marketing-panel>
);

export const renderStoreBadgeFooter = () => (
  <ion-footer class="footer-cta ion-no-border">
    <kv-marketing-panel class="badges">
      <img src="/assets/img/pwa.svg" alt={translate('WEB_APP_AVAILABLE')} />
      {renderStoreBadges()}
    </kv-marketing-panel>
  </ion-footer>
);

/**
 * Two panels, because each class brings its own styles: one for the icon with its words, one for
 * the badges. renderStoreBadgeFooter instead puts its picture into the badges panel itself.
 */
export const renderAppStorePromoFooter = () => (
  <ion-footer class="footer-cta ion-no-border">
    <kv-marketing-panel class="app">
      <img src="/assets/img/apps/kavora-icon.svg" alt={translate('KAVORA_LOGO')} />
      <div>
        <h2>{translate('READY_SET_GET')}</h2>
        <ion-note>{translate('KAVORA_APP')}</ion-note>
      </div>
    </kv-marketing-panel>
    <kv-marketing-panel class="badges">{renderStoreBadges()}</kv-marketing-panel>
  </ion-footer>
);

/** Tells of the free workouts for children, and plays the video about them where there is one. */
export const renderYouthButton = (videoUrl?: string) => (
  <kv-marketing-panel class="youth">
    <button type="button" disabled={!videoUrl} onClick={() => videoUrl && showPromoVideo(videoUrl)}>
      <ion-icon name="play-circle" aria-hidden="true" />
      <span>
        <strong>{translate('KAVORA_YOUTH_INITIATIVE')}</strong>
        {translate('KYI_DESC')} {videoUrl && <u>{translate('WATCH_VIDEO')}</u>}
      </span>
    </button>
  </kv-marketing-panel>
);
