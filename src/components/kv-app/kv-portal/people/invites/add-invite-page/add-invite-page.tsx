/*
 * Shows a form for one invite and sends it. The fields write into a single draft, and the heading,
 * the marks on wrong fields and the complaint are worked out from that draft whenever the form
 * renders. Nothing is marked as wrong before the first try to send. A send that gets through
 * closes the modal with true and Cancel closes it with false, while a refused invite leaves the
 * form open with what was typed.
 */
import { Component, Element, Host, h, Prop, State } from '@stencil/core';
import { hasSeatsForMembers, showLimitAlert } from '../../../../../../global/organizations/admin-seats';
import { type Group, getOrgGroups } from '../../../../../../global/organizations/groups';
import { MIN_TEMPORARY_PASSWORD_LENGTH } from '../../../../../../global/organizations/invite-checks';
import type { EditedInvite } from '../../../../../../global/organizations/org-invites';
import { PageReads } from '../../../../../../global/pages/page-reads';
import { translate } from '../../../../../../global/translations/translate';
import { closeModal } from '../../../../../../global/ui/modals';
import { appStore } from '../../../../../../stores/app-store';
import {
  ChoicesRow,
  FormError,
  FormSection,
  SelectField,
  submitting,
  TextArea,
  TextField,
} from '../../../../../shared/inputs/form/form';
import { renderCancelToolbar } from '../../people-parts';
import { blankInvite, isFieldValid, languageOptions, passwordFields } from '../invite-drafts';
import { sendInvites } from '../send-invites';

/** Invites one person. Closes with whether the invite was sent. */
@Component({
  tag: 'add-invite-page',
  styleUrls: ['../../../../../shared/inputs/form/form.css', '../../people-parts.css'],
})
export class AddInvitePage {
  @Element() el!: HTMLElement;

  /** The inviting organisation. */
  @Prop() orgId!: string;

  /** What the invite starts with, such as a role. */
  @Prop() inviteDoc?: Partial<EditedInvite>;

  /** Staff may make the account at once, with a password. */
  @Prop() kavoraAdmin = false;

  /**
   * Set in componentWillLoad, so render, the heading and the checks can rely on it being there.
   */
  @State() invite!: EditedInvite;
  /** Until they are known their row keeps its place. */
  @State() groups?: Group[];
  @State() wasTried = false;

  /**
   * connectedCallback starts the read of the groups, disconnectedCallback ends it, and
   * renderGroups asks here whether it failed and takes the retry from here.
   */
  private reads = new PageReads(this);

  componentWillLoad() {
    // The later spread wins, so a role or address in inviteDoc replaces the blank value, and
    // fields that it leaves out keep their defaults.
    this.invite = { ...blankInvite(this.orgId), ...this.inviteDoc };
  }

  connectedCallback() {
    void this.reads.once(
      'groups',
      () => getOrgGroups(this.orgId),
      (groups) => (this.groups = groups),
    );
  }

  disconnectedCallback() {
    this.reads.end();
  }

  private change(fields: Partial<EditedInvite>) {
    // A new object is needed: Stencil renders again when a state field gets another reference, not
    // when the object in it is altered.
    this.invite = { ...this.invite, ...fields };
  }

  /**
   * Stays false until wasTried is set, so that nobody sees an empty address marked as wrong on
   * opening the form.
   */
  private isWrong = (field: keyof EditedInvite) => this.wasTried && !isFieldValid(this.invite, field);

  /**
   * Gives one complaint at a time, the address before the password. Only these two fields can hold
   * a send back here; isFieldValid knows rules for names and language too, but they are not asked
   * for in this form.
   */
  private get complaint() {
    if (this.isWrong('email')) return translate('INVITE_NEEDS_EMAIL');
    if (this.isWrong('temporaryPassword'))
      return `A password has at least ${MIN_TEMPORARY_PASSWORD_LENGTH} characters.`;
    return undefined;
  }

  private send = submitting(async () => {
    // Must come before the complaint is read: until wasTried is true the complaint is undefined,
    // and a first press would send a form with an empty address.
    this.wasTried = true;
    if (this.complaint) return;
    // A colleague may have given the last seat away while the form was open.
    const { org } = appStore.getState()!.portal;
    // The seats are counted on the organisation open in the portal, so the check applies only when
    // that is the inviting one. Just the editor role takes an admin seat here; other roles go
    // straight on to sending.
    if (this.invite.role === 'editor' && org.id === this.orgId && !hasSeatsForMembers(org, 1)) return showLimitAlert();
    const unsent = await sendInvites([this.invite]);
    // sendInvites answers with the invites that were not sent. For this list of one, an empty
    // answer means success.
    if (!unsent.length) await closeModal(this.el, true);
  });

  /**
   * An invite without a role gets the same heading as a member's, since only owner and editor are
   * told apart.
   */
  private get heading() {
    if (this.invite.role === 'owner') return 'Assign owner';
    return this.invite.role === 'editor' ? translate('INVITE_ADMIN') : translate('INVITE_MEMBER', 1);
  }

  private renderGroups() {
    if (this.reads.hasFailed()) return <kv-load-failed onRetry={this.reads.retry} />;
    const { groups } = this;
    // An undefined list is not equal to 0 here, so while loading the row is drawn disabled. Only a
    // list known to be empty removes it.
    if (groups?.length === 0) return null;
    return (
      <ChoicesRow
        label={translate('GROUP', 2)}
        disabled={!groups}
        value={this.invite.groups}
        options={(groups ?? []).map(({ id, name }) => [id, name] as const)}
        onChange={(groups) => this.change({ groups })}
      />
    );
  }

  render() {
    const { invite } = this;
    return (
      <Host>
        <ion-header>{renderCancelToolbar(this.heading, () => closeModal(this.el, false))}</ion-header>
        <ion-content>
          <div class="kv-form">
            <FormSection>
              <TextField
                label={translate('FIRST_NAME')}
                value={invite.firstName}
                onInput={(firstName) => this.change({ firstName })}
              />
              <TextField
                label={translate('LAST_NAME')}
                value={invite.lastName}
                onInput={(lastName) => this.change({ lastName })}
              />
              <TextField
                label={translate('EMAIL')}
                type="email"
                value={invite.email}
                invalid={this.isWrong('email')}
                onInput={(email) => this.change({ email })}
              />
              {this.renderGroups()}
              {this.kavoraAdmin && (
                <TextField
                  label="Password"
                  type="password"
                  autocomplete="new-password"
                  placeholder="Only Kavora Admins see this field. Creates an account without an invite."
                  value={invite.temporaryPassword}
                  invalid={this.isWrong('temporaryPassword')}
                  onInput={(password) => this.change(passwordFields(password))}
                />
              )}
              <SelectField
                label={translate('LANGUAGE')}
                value={invite.locale}
                options={languageOptions()}
                onChange={(locale) => this.change({ locale })}
              />
            </FormSection>
            <FormSection>
              <TextArea
                label={translate('MESSAGE')}
                rows={4}
                value={invite.message}
                onInput={(text) => this.change({ message: text || null })}
              />
            </FormSection>
          </div>
        </ion-content>
        <ion-footer>
          <ion-toolbar>
            <div class="kv-people-footer">
              <FormError text={this.complaint} />
              <ion-button expand="block" onClick={this.send}>
                {translate('SEND_INVITE', 1)}
              </ion-button>
            </div>
          </ion-toolbar>
        </ion-footer>
      </Host>
    );
  }
}
