import { Component, Host, h, Prop } from '@stencil/core';
import { memberName } from '../../../../global/organizations/member-lists';
import type { Person } from '../../../../global/organizations/org-members';

/** A person's name in the order of the list, with the address or the customer's id beneath it. */
@Component({ tag: 'kv-member-name', styleUrl: 'kv-member-name.css' })
export class KvMemberName {
  /** A member, an invite or a line of an eligibility file. */
  @Prop() member?: Person;

  /** What the list is sorted by. Under any other key than "firstName" the last name leads. */
  @Prop() nameSort = 'firstName';

  render() {
    const name = memberName(this.member ?? {}, this.nameSort);
    const address = this.member?.email || this.member?.uniqueId;
    return (
      <Host>
        <span class={{ 'only-address': address === name }}>{name}</span>
        {address && address !== name && <span class="address">{address}</span>}
      </Host>
    );
  }
}
