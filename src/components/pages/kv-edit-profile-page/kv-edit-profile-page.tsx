/*
 * Edits the member's profile, goals and recommendation answers in one form. The store's record
 * fills a draft, the sections read and change that draft, and saving splits the changes into a
 * profile and an account part that are written side by side. Interests are saved as soon as they
 * are chosen, the other fields when the member leaves by the save button. Address and password
 * have pages of their own, offered to those who sign in by email.
 */
import { Component, Element, forceUpdate, h, State, Watch } from '@stencil/core';
import { sendEmailVerification } from '../../../actions/auth';
import { updateUserAccount } from '../../../actions/user';
import type { AuthUser } from '../../../global/auth/auth-user';
import { getSignInProvider } from '../../../global/cloud/device-services';
import { showMinutesGoalPrompt } from '../../../global/goals/minutes-goal';
import { FormDraft } from '../../../global/pages/form-draft';
import { leavePage } from '../../../global/pages/leave-page';
import { endOf, saveProfileEdits } from '../../../global/profile/profile-edits';
import { translate } from '../../../global/translations/translate';
import type { UserState } from '../../../reducers/user';
import { appStore, type Dispatched } from '../../../stores/app-store';
import { memberOf } from '../../../stores/member';
import { hasUnconfirmedEmail, renderConfirmRow } from '../../shared/account/confirm-email';
import { openAccountPage } from '../../shared/account/open-account-page';
import { finishTyping } from '../../shared/inputs/form/finish-typing';
import { FormSection, LinkRow, renderEditorHeader } from '../../shared/inputs/form/form';
import { fillProfileForm, type ProfileForm, toRecords } from './profile-form';
import { renderGoalsSection, renderMemberSection, renderRecommendationsSection } from './profile-sections';

/** These partners reward their members for workout minutes. */
const REWARDING_SOURCES = ['virgin-pulse', 'personify-health'];

/** The member's profile, goals and the answers that recommendations rest on, and the way to address and password. */
@Component({
  tag: 'kv-edit-profile-page',
  styleUrls: [
    'kv-edit-profile-page.css',
    '../../shared/inputs/form/form.css',
    '../../shared/account/answer-buttons.css',
  ],
})
export class KvEditProfilePage {
  @Element() el!: HTMLElement;

  /**
   * The whole user slice. Its change triggers fill, so a record that arrives after the page has
   * opened still gets into the form.
   */
  @State() member!: UserState;
  @State() user!: AuthUser;
  @State() verifyEmailSent = true;

  updateUserAccount!: Dispatched<typeof updateUserAccount>;
  sendEmailVerification!: Dispatched<typeof sendEmailVerification>;
  /**
   * The draft lives outside the component's state, so it needs this callback to have the page
   * drawn again.
   */
  private draft = new FormDraft<ProfileForm>(() => forceUpdate(this));
  private releaseStore?: () => void;

  connectedCallback() {
    appStore.mapDispatchToProps(this, { updateUserAccount, sendEmailVerification });
    this.releaseStore = appStore.mapStateToProps(this, ({ auth, user }) => ({
      member: user,
      user: auth.user,
      verifyEmailSent: auth.verifyEmailSent,
    }));
    // Covers a record that the store already holds on connecting; the watcher covers one that
    // comes later.
    this.fill();
  }

  disconnectedCallback() {
    this.releaseStore?.();
  }

  /**
   * Does nothing until the member is known. Later changes in the store, such as the page's own
   * saves, come through here as well, and filling just once keeps them from replacing what is
   * being typed.
   */
  @Watch('member')
  fill() {
    const known = memberOf({ user: this.member });
    if (known) this.draft.fillOnce(fillProfileForm(known.profile, known.account));
  }

  /**
   * Gets the changed fields and the values before them from the draft. The account is written just
   * when it has changed fields; otherwise undefined takes its place among the results. endOf makes
   * one outcome of both for the draft.
   */
  private save = () =>
    this.draft.save(async (changes, before) => {
      const { profile, account } = toRecords(changes, before, this.member.profile);
      return endOf(
        await Promise.all([
          saveProfileEdits(before, profile),
          Object.keys(account).length ? this.updateUserAccount(account) : undefined,
        ]),
      );
    });

  private leave = () => leavePage(this.el, '/account');

  /**
   * Stops if finishTyping says no, and the page stays open. Otherwise the save is started first
   * and the page left without waiting for it, so a slow connection doesn't hold the member up.
   */
  private saveAndLeave = () => {
    if (!finishTyping(this.el)) return;
    void this.save();
    void this.leave();
  };

  /**
   * The draft has to change before the save, which takes its changes from there. Other unsaved
   * fields in the draft may go along with it.
   */
  private chooseInterests = (workoutInterest: string[]) => {
    this.draft.change({ workoutInterest });
    void this.save();
  };

  /**
   * Members of another sign-in provider have no address or password to change here, so they see at
   * most the row for confirming the address.
   */
  private renderLogin() {
    if (getSignInProvider(this.user) !== 'email') {
      return hasUnconfirmedEmail(this.user) && <FormSection>{renderConfirmRow(this)}</FormSection>;
    }
    return (
      <FormSection title={translate('LOGIN_INFORMATION')}>
        <LinkRow
          label={translate('EMAIL')}
          note={this.user.email}
          onClick={() => openAccountPage(this.el, 'kv-edit-email-page')}
        />
        {renderConfirmRow(this)}
        <LinkRow
          label={translate('CHANGE_PASSWORD')}
          onClick={() => openAccountPage(this.el, 'kv-change-password-page')}
        />
      </FormSection>
    );
  }

  private renderForm(form: Readonly<ProfileForm>) {
    // The sections get the form and a way to change it, but not the draft itself, so saving stays
    // with this class.
    const access = { form, change: (fields: Partial<ProfileForm>) => this.draft.change(fields) };
    // 150 stands in for a goal that was never set; a stored 0 is kept, as ?? replaces just null
    // and undefined.
    const minutesGoal = this.member.profile.workoutMinutesGoal ?? 150;
    // Without a premium entitlement there is no source to match, and the prompt is told that
    // minutes aren't rewarded.
    const isRewarded = REWARDING_SOURCES.includes(this.member.entitlements.allowPremium?.source ?? '');
    return (
      <main class="kv-form">
        {renderMemberSection(access)}
        {renderGoalsSection(access, minutesGoal, () => showMinutesGoalPrompt(minutesGoal, isRewarded))}
        {renderRecommendationsSection(access, this.chooseInterests)}
        {this.renderLogin()}
      </main>
    );
  }

  render() {
    // Undefined until the draft has been filled, which is when the loading rows give way to the
    // form.
    const form = this.draft.fields;
    return [
      renderEditorHeader(translate('EDIT_PROFILE_AND_GOALS'), this.leave, this.saveAndLeave),
      <ion-content>{form ? this.renderForm(form) : <kv-loading-items />}</ion-content>,
    ];
  }
}
