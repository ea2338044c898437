import { Component, Element, Host, h, Prop, State } from '@stencil/core';
import { type Person, renameMember } from '../../../../../global/organizations/org-members';
import { translate } from '../../../../../global/translations/translate';
import { whileLoading } from '../../../../../global/ui/loading';
import { closeModal } from '../../../../../global/ui/modals';
import { FormSection, renderEditorHeader, TextField } from '../../../../shared/inputs/form/form';

export interface MemberNames {
  firstName: string;
  lastName: string;
}

/** A name that only has a blank around it, as phones set one after a word, wasn't corrected: it stays the member's. */
const corrected = (typed: string, stored?: string | null): string =>
  typed.trim() === stored?.trim() ? stored : typed.trim();

/** Corrects a member's name. Closes with the saved `MemberNames`. */
@Component({ tag: 'kv-edit-member-details', styleUrl: '../../../../shared/inputs/form/form.css' })
export class KvEditMemberDetails {
  @Element() el!: HTMLElement;

  /** The member's account. */
  @Prop() uid!: string;

  /** The name in the member's row: the member's own document is closed to administrators. */
  @Prop() member?: Person;

  @State() firstName = '';
  @State() lastName = '';

  componentWillLoad() {
    this.firstName = this.member?.firstName ?? '';
    this.lastName = this.member?.lastName ?? '';
  }

  private save = async () => {
    const names = {
      firstName: corrected(this.firstName, this.member?.firstName),
      lastName: corrected(this.lastName, this.member?.lastName),
    };
    const outcome = await whileLoading(() => renameMember(this.uid, this.member, names));
    if (outcome !== 'failed') await closeModal(this.el, names);
  };

  render() {
    return (
      <Host>
        {renderEditorHeader(translate('EDIT_MEMBER_DETAILS'), () => closeModal(this.el), this.save)}
        <ion-content>
          <div class="kv-form">
            <FormSection>
              <TextField
                label={translate('FIRST_NAME')}
                value={this.firstName}
                onInput={(name) => (this.firstName = name)}
              />
              <TextField
                label={translate('LAST_NAME')}
                value={this.lastName}
                onInput={(name) => (this.lastName = name)}
              />
            </FormSection>
          </div>
        </ion-content>
      </Host>
    );
  }
}
