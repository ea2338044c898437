import { Capacitor } from '@capacitor/core';
import { type FunctionalComponent, h } from '@stencil/core';
import { chooseSignInMethod } from '../../../../actions/auth';
import { deployment } from '../../../../global/deployment/deployment';
import { sanitizeHtml } from '../../../../global/html/sanitize';
import { translate } from '../../../../global/translations/translate';
import { appStore } from '../../../../stores/app-store';
import { renderFeatureItems } from '../../marketing/marketing-panels';

/** The body of the sign-in pages: what Kavora offers, beside the ways in. Whoever shows it adds sign-in-columns.css. */
export const SignInColumns: FunctionalComponent<{ partnerLogo?: unknown }> = ({ partnerLogo }, ways) => (
  <ion-content>
    <div class="sign-in-columns">
      <div class="features">
        <kv-logo color="#FFF" />
        <ul>{renderFeatureItems()}</ul>
      </div>
      <main>
        {partnerLogo}
        <kv-logo />
        <h1 class="kv-visually-hidden">{translate('SIGN_IN')}</h1>
        <h2>{translate('JOIN_25_MIL')}</h2>
        {ways}
        {!Capacitor.isNativePlatform() && (
          <a
            class="learn-more"
            href={deployment.productSiteUrl}
            target="_blank"
            rel="noopener"
            innerHTML={sanitizeHtml(translate('LEARN_MORE_KAVORA'))}
          />
        )}
      </main>
    </div>
  </ion-content>
);

/** The header of a partner's page, with the way to all the other ways in. */
export const renderSignInMethodHeader = () => (
  <ion-header class="ion-no-border">
    <ion-toolbar class="sign-in-toolbar">
      <ion-buttons slot="end">
        <ion-button onClick={() => appStore.getStore()?.dispatch(chooseSignInMethod())}>
          {translate('SIGN_IN_METHOD')}
        </ion-button>
      </ion-buttons>
    </ion-toolbar>
  </ion-header>
);
