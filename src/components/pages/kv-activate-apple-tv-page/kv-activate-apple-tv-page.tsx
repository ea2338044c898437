/*
 * Turns a row of one-character boxes into a code and sends it to linkTv as soon as the boxes are
 * full, so there is no submit button. Typing, pasting and a correction made during a request all
 * lead to the same send method, which allows one request at a time. The boxes themselves hold the
 * code, and it is read from the DOM when needed; state keeps only the error, the outcome and the
 * member. Success swaps the entry section for another one.
 */
import { Component, Element, h, State } from '@stencil/core';
import type { AuthUser } from '../../../global/auth/auth-user';
import type { RequestFailure } from '../../../global/http/request-json';
import { linkTv, TV_CODE_LENGTH } from '../../../global/partners/tv-link';
import { translate } from '../../../global/translations/translate';
import { whileStaying } from '../../../global/ui/while-staying';
import { appStore } from '../../../stores/app-store';
import { signedInAs, signedInUser } from '../../shared/buying/signed-in-as';
import { renderBackToolbar } from '../../shared/page-frames/back-header/back-header';
import { renderGoToWorkouts, renderSignOut } from '../../shared/sponsored/landing/landing-steps';

/** Links the member's account to the TV that shows a code. */
@Component({ tag: 'kv-activate-apple-tv-page', styleUrl: 'kv-activate-apple-tv-page.css' })
export class KvActivateAppleTvPage {
  @Element() el!: HTMLElement;

  /** Why the last code linked nothing. */
  @State() error = '';
  @State() isLinked = false;
  @State() member: AuthUser | undefined;
  @State() signedInAs = '';

  private isSending = false;
  private releaseStore?: () => void;

  connectedCallback() {
    this.releaseStore = appStore.mapStateToProps(this, (state) => ({
      member: signedInUser(state),
      signedInAs: signedInAs(state.auth.user, state.user.currentAccountStatus),
    }));
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  /**
   * Document order equals the position given to renderInput, so an index in this list is a
   * position in the code.
   */
  private inputs = () => [...this.el.querySelectorAll('input')];

  private typed(position: number) {
    this.error = '';
    const inputs = this.inputs();
    // Emptying a box also fires an input event, and then the focus stays. The last box has no
    // successor, so nothing is focused after it.
    if (inputs[position].value) inputs[position + 1]?.focus();
    void this.send();
  }

  private keyPressed(position: number, { key }: KeyboardEvent) {
    const inputs = this.inputs();
    // Backspace in an empty box changes nothing and fires no input event, so the step back has to
    // happen on keydown. In a full box the value is still there at this moment, and only the
    // character goes.
    if (key === 'Backspace' && !inputs[position].value) inputs[position - 1]?.focus();
  }

  /** Each box takes one character; a code that is pasted fills them all. */
  private pasted(event: ClipboardEvent) {
    // Separators go before the length is tested: "AB-1 2" counts as the four characters "AB12".
    const code = event.clipboardData?.getData('text').replace(/[^\p{L}\p{N}]/gu, '') ?? '';
    // Text of another length is left to the browser's own paste into the one box.
    if (code.length !== TV_CODE_LENGTH) return;
    // Without this the browser would also insert the text into the focused box.
    event.preventDefault();
    const inputs = this.inputs();
    // Setting a value from code fires no input event, which is why typed is called by hand below.
    for (const [position, input] of inputs.entries()) input.value = code[position];
    inputs[inputs.length - 1].focus();
    this.typed(inputs.length - 1);
  }

  private readCode = () =>
    this.inputs()
      .map(({ value }) => value)
      .join('');

  /** As soon as all boxes are full. */
  private async send() {
    const code = this.readCode();
    // An empty box adds nothing to the joined text, so a single gap makes the code too short to
    // send.
    if (this.isSending || !this.member || code.length < TV_CODE_LENGTH) return;
    this.isSending = true;
    try {
      // Otherwise the member has gone back, and corrects no code.
      this.isLinked = Boolean(await whileStaying(() => linkTv(code).then(() => true)));
      // The finally block still runs and frees isSending; only the comparison further down is
      // skipped.
      return;
    } catch (error) {
      console.debug('TV not linked', error);
      // Only an answer can speak of the code.
      const isAnswered = Boolean((error as Partial<RequestFailure>).status);
      this.error = isAnswered ? translate('TV_CODE_NOT_ACCEPTED') : translate('NO_CONNECTION');
    } finally {
      this.isSending = false;
    }
    // An unchanged code keeps its error and is not sent again, which ends the chain of repeats.
    if (this.readCode() === code) return;
    // Corrected before the answer came, which says nothing of what the boxes hold now.
    this.error = '';
    // isSending is false again by now, so this call passes the guard. If a box is empty at the
    // moment, it returns at once and the next input tries again.
    await this.send();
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
        aria-invalid={String(Boolean(this.error))}
        onFocus={select}
        onClick={select}
        // Browsers take the selection away from a second tap, and a full box would refuse the next character.
        onBeforeInput={select}
        onInput={() => this.typed(position)}
        onPaste={(event) => this.pasted(event)}
        onKeyDown={(event) => this.keyPressed(position, event)}
      />
    );
  }

  /**
   * The key differs from that of the success section, so Stencil builds a new section instead of
   * patching one into the other.
   */
  private renderEntry() {
    return (
      <section key="entry">
        <h1>{translate('LETS_GET_STARTED')}</h1>
        <fieldset>
          <legend>{translate('ENTER_CODE')}</legend>
          {Array.from({ length: TV_CODE_LENGTH }, (_, position) => this.renderInput(position))}
        </fieldset>
        <p role="alert">{this.error}</p>
        <p class="kv-quiet">{this.member && this.signedInAs}</p>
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
