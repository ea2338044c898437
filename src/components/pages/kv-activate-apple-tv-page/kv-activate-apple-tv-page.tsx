import { Component, Element, h, State } from '@stencil/core';
import type { AuthUser } from '../../../global/auth/auth-user';
import { linkTv, TV_CODE_LENGTH } from '../../../global/partners/tv-link';
import { translate } from '../../../global/translations/translate';
import { whileLoading } from '../../../global/ui/loading';
import { appStore } from '../../../stores/app-store';
import { signedInAs } from '../../shared/buying/signed-in-as';
import { renderBackToolbar } from '../../shared/page-frames/back-header/back-header';
import { memberOf } from '../../shared/sponsored/landing/activation';
import { renderGoToWorkouts, renderSignOut } from '../../shared/sponsored/landing/landing-steps';

/** Links the member's account to the TV that shows a code. */
@Component({ tag: 'kv-activate-apple-tv-page', styleUrl: 'kv-activate-apple-tv-page.css' })
export class KvActivateAppleTvPage {
  @Element() el!: HTMLElement;

  @State() codeError = false;
  @State() isLinked = false;
  @State() member: AuthUser | undefined;

  private isSending = false;
  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, (state) => ({ member: memberOf(state) }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  private inputs = () => [...this.el.querySelectorAll('input')];

  private typed(position: number) {
    this.codeError = false;
    const inputs = this.inputs();
    if (inputs[position].value) inputs[position + 1]?.focus();
    if (inputs.every(({ value }) => value)) void this.send(inputs.map(({ value }) => value).join(''));
  }

  private keyPressed(position: number, { key }: KeyboardEvent) {
    const inputs = this.inputs();
    if (key === 'Backspace' && !inputs[position].value) inputs[position - 1]?.focus();
  }

  private async send(code: string) {
    if (this.isSending || !this.member) return;
    this.isSending = true;
    try {
      await whileLoading(() => linkTv(code));
      this.isLinked = true;
    } catch (error) {
      console.debug('TV not linked', error);
      this.codeError = true;
    }
    this.isSending = false;
  }

  private renderInput(position: number) {
    const select = ({ target }: Event) => (target as HTMLInputElement).select();
    return (
      <input
        type="tel"
        maxLength={1}
        placeholder="#"
        autocomplete="off"
        aria-label={translate('CODE_CHARACTER', { position: position + 1, total: TV_CODE_LENGTH })}
        aria-invalid={String(this.codeError)}
        onFocus={select}
        onClick={select}
        onInput={() => this.typed(position)}
        onKeyDown={(event) => this.keyPressed(position, event)}
      />
    );
  }

  private renderEntry() {
    return (
      <section key="entry">
        <h1>{translate('LETS_GET_STARTED')}</h1>
        <fieldset>
          <legend>{translate('ENTER_CODE')}</legend>
          {Array.from({ length: TV_CODE_LENGTH }, (_, position) => this.renderInput(position))}
        </fieldset>
        <p role="alert">{this.codeError && translate('TV_CODE_NOT_ACCEPTED')}</p>
        <p class="kv-quiet">{this.member && signedInAs(this.member)}</p>
        {renderSignOut()}
      </section>
    );
  }

  private renderSuccess() {
    return (
      <section key="success">
        <h1>{translate('ACCOUNT_LINKED')}</h1>
        <p>{translate('ENJOY_ALL_DEVICES')}</p>
        <img src="/assets/img/welcome-all-devices.svg" alt="" />
        {renderGoToWorkouts()}
        {renderSignOut()}
      </section>
    );
  }

  render() {
    return [
      <ion-header>{renderBackToolbar(translate('LINK_APPLE_TV'), '/settings')}</ion-header>,
      <ion-content>
        <main>
          <kv-logo color="#FFF" />
          {this.isLinked ? this.renderSuccess() : this.renderEntry()}
        </main>
      </ion-content>,
    ];
  }
}
