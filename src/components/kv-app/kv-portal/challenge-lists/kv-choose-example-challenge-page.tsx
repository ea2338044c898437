/*
 * Starts a new challenge and passes it on to the next page of the surrounding `ion-nav`.
 * `startFrom` wraps a challenge in a `ChallengeEdit` and follows it, so `challenge` mirrors what
 * later pages change. The two links push the current edit, while choosing an example first
 * replaces it with one made from that example. Both ways go through `push`, which lets one
 * navigation run at a time.
 */
import { Component, Element, Host, h, State } from '@stencil/core';
import type { Challenge, StoredChallenge } from '../../../../global/challenges/challenge';
import { ChallengeEdit } from '../../../../global/challenges/challenge-edit';
import { listenExampleChallenges } from '../../../../global/challenges/challenge-lists';
import { getChallengeDefaults, getChallengeFromExample } from '../../../../global/challenges/new-challenge';
import { PageReads } from '../../../../global/pages/page-reads';
import { translate } from '../../../../global/translations/translate';
import { closeModal } from '../../../../global/ui/modals';
import { appStore } from '../../../../stores/app-store';
import { FormSection, LinkRow } from '../../../shared/inputs/form/form';
import { renderExample, STOCK_PICTURE } from './challenge-choice';

/**
 * A function, so that the organisation is read when a challenge is made and not when the module
 * loads.
 */
const portalOrg = () => appStore.getState()?.portal.org;

/** The first page of a new challenge: step by step, the advanced editor, or a popular example. */
@Component({
  tag: 'kv-choose-example-challenge-page',
  styleUrl: 'kv-choose-example-challenge-page.css',
})
export class KvChooseExampleChallengePage {
  @Element() element!: HTMLElement;

  @State() challenge!: Challenge;
  @State() examples: StoredChallenge[] = [];

  /** Who comes back here and goes on again works on the same challenge. */
  private edit!: ChallengeEdit;
  private stopFollowing?: () => void;
  /**
   * Not a state, since nothing drawn depends on it.
   */
  private isPushing = false;
  private reads = new PageReads(this);

  connectedCallback() {
    // When the page is attached again, `challenge` still holds the last edited version, and a new
    // edit goes on from there. The defaults serve the first time.
    this.startFrom(this.challenge ?? getChallengeDefaults(portalOrg()));
    this.reads.live<StoredChallenge[]>('examples', listenExampleChallenges, (examples) => (this.examples = examples));
  }

  disconnectedCallback() {
    this.stopFollowing?.();
    this.reads.end();
  }

  /**
   * The old edit must be let go before the new one is followed; otherwise its later changes would
   * overwrite `challenge` with the abandoned version.
   */
  private startFrom(challenge: Challenge) {
    this.stopFollowing?.();
    this.edit = new ChallengeEdit(challenge);
    this.challenge = this.edit.challenge;
    this.stopFollowing = this.edit.follow((edited) => (this.challenge = edited));
  }

  private async push(page: string, props?: object) {
    if (this.isPushing) return;
    this.isPushing = true;
    // `props` is spread last, so it could override `challenge` or `edit`. Without a surrounding
    // `ion-nav` nothing is pushed.
    await this.element.closest('ion-nav')?.push(page, { challenge: this.challenge, edit: this.edit, ...props });
    this.isPushing = false;
  }

  /**
   * The flag is set for the plain link too, not just for a chosen example, so the editor shows its
   * simple goals view either way.
   */
  private openEditor = () => this.push('kv-edit-challenge-modal', { exampleChallenge: true });

  private chooseExample(example: Challenge) {
    // `push` has the same check, but it would come too late here: a second tap would already have
    // swapped the edit while the page for the first one is opening.
    if (this.isPushing) return;
    this.startFrom(getChallengeFromExample(example, portalOrg()));
    void this.openEditor();
  }

  render() {
    return (
      <Host>
        <ion-content>
          <kv-page-header
            showLogo
            showOverlay
            background={this.challenge.backgroundImageUrl || STOCK_PICTURE}
            headerTitle={translate('CREATE_A_CHALLENGE')}
            headerSubTitle={translate('CHOOSE_EXAMPLE_CHALLENGE_DESC')}
          >
            <ion-button slot="buttons-end" onClick={() => closeModal(this.element)}>
              {this.challenge.id ? translate('DONE') : translate('CANCEL')}
            </ion-button>
          </kv-page-header>
          <div class="kv-form">
            <FormSection title={translate('BUILD_CHALLENGE')}>
              <LinkRow
                icon="help-circle"
                label={translate('STEP_BY_STEP_CHALLENGE_BUILDER')}
                onClick={() => this.push('kv-edit-challenge-type-page')}
              />
              <LinkRow icon="build" label={translate('ADVANCED_EDITOR')} onClick={this.openEditor} />
            </FormSection>
            <section class="kv-form-section">
              <h2>{translate('POPULAR_CHALLENGES')}</h2>
              {this.reads.hasFailed() && <kv-load-failed onRetry={this.reads.retry} />}
              <div class="examples">
                {this.examples.map((example) => renderExample(example, () => this.chooseExample(example)))}
              </div>
            </section>
          </div>
        </ion-content>
      </Host>
    );
  }
}
