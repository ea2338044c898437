/*
 * Finishes the connection to Fitbit after its sign-in page has sent the member back with a code
 * and a state. The exchange needs both the loaded page and a loaded sign-in, which may come in
 * either order, so connect is called for each and runs once. It then leads on to the success or
 * the error page.
 */
import { Component, Host, h, State, Watch } from '@stencil/core';
import { closeServicePages, completeFitbitConnection } from '../../../global/integrations/service-return';
import { takeQueryParam } from '../../../global/partners/link-secrets';
import { goTo } from '../../../global/routing/go-to';
import { appStore } from '../../../stores/app-store';
import { renderIntegrationPair, renderPairHeader } from '../../shared/integrations/integration-pair/integration-pair';

/** Where Fitbit sends the member back to: completes the connection and goes on to its result. */
@Component({
  tag: 'kv-fitbit-redirect-page',
  styleUrl: '../../shared/integrations/integration-pair/integration-pair.css',
})
export class KvFitbitRedirectPage {
  @State() authLoaded = false;

  /**
   * Taken while the component is created and kept, since the exchange may have to wait for the
   * sign-in.
   */
  private readonly answer = { code: takeQueryParam('code'), state: takeQueryParam('state') };
  private hasAsked = false;
  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, ({ auth }) => ({ authLoaded: auth.authLoaded }));
  }

  componentDidLoad() {
    closeServicePages();
    // Does nothing if the sign-in isn't loaded yet; the watcher calls again when it is.
    void this.connect();
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  @Watch('authLoaded')
  async connect() {
    // A code is good for one exchange.
    if (!this.authLoaded || this.hasAsked) return;
    // Set before the await, so a second call during the exchange can't spend the code again. It
    // stays set after a failure too.
    this.hasAsked = true;
    const isConnected = await completeFitbitConnection(this.answer, appStore.getState()?.auth.user.uid ?? null);
    // The exchange takes time. Whoever has left the page by then is not pulled away to the result.
    const isStillHere = location.pathname === '/auth/fitbit';
    if (isStillHere) await goTo(`/settings/integrations/fitbit/${isConnected ? 'success' : 'error'}`, 'back');
  }

  render() {
    return (
      <Host>
        {renderPairHeader('fitbit')}
        <ion-content>
          <div class="integration-outcome">
            <kv-loading />
            {renderIntegrationPair('fitbit')}
          </div>
        </ion-content>
      </Host>
    );
  }
}
