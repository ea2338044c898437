/** The frame of every page on which somebody else's access is activated. Whoever shows it adds landing.css and form.css. */
import { Capacitor } from '@capacitor/core';
import { type FunctionalComponent, h } from '@stencil/core';
import { kvApi } from '../../../../global/content/content-client';
import { translate } from '../../../../global/translations/translate';
import {
  renderAppStorePromoFooter,
  renderIphoneFeaturePanel,
  renderMarketingVideoButton,
  renderStoreBadgeFooter,
} from '../../marketing/marketing-panels';

interface Landing {
  logoUrl?: string;
  sponsorName?: string;
}

const Frame: FunctionalComponent<Landing & { footer: () => unknown }> = ({ logoUrl, sponsorName, footer }, content) => (
  <ion-content>
    <div class="landing">
      <header>
        <kv-logo />
        {logoUrl && <kv-sponsor-logo key={logoUrl} src={logoUrl} name={sponsorName} />}
      </header>
      {content}
      {renderIphoneFeaturePanel()}
      <kv-donut-element />
      {!Capacitor.isNativePlatform() && footer()}
    </div>
  </ion-content>
);

/** For an employer or an insurer: the steps on top, and our pitch below them until they are begun. */
export const SponsorLanding: FunctionalComponent<Landing & { activate: boolean }> = ({ activate, ...look }, step) => (
  <Frame {...look} footer={renderAppStorePromoFooter}>
    <main class="landing-card">{step}</main>
    {renderSignupHero({ activate, language: kvApi.language })}
  </Frame>
);

/** For a personal link: the steps beside our video. */
export const LinkLanding: FunctionalComponent<Landing> = (look, step) => (
  <Frame {...look} footer={renderStoreBadgeFooter}>
    <div class="landing-row">
      <main class="landing-card">{step}</main>
      {renderMarketingVideoButton()}
    </div>
  </Frame>
);

export const renderSignupHero = ({ activate, language }: { activate: boolean; language: string }) => (
  <section class="landing-row" hidden={activate}>
    <div class="landing-pitch">
      <h2 class="slogan">
        {language === 'en'
          ? [translate('TOTAL_WELLBEING'), ' ', <span>{translate('MADE_FOR_YOU')}</span>]
          : translate('FITNESS_YOUR_WAY')}
      </h2>
      <p>{translate('FITNESS_YOUR_WAY_DESC')}</p>
    </div>
    {renderMarketingVideoButton()}
  </section>
);
