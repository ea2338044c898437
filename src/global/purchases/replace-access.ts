import { appStore } from '../../stores/app-store';
import { memberOf, memberWithin } from '../../stores/member';
import { translate } from '../translations/translate';
import { confirmAction, showAlert } from '../ui/alert';
import { whileStaying } from '../ui/while-staying';
import type { UserDoc } from '../user-doc/user-doc';
import { givesAccess, isCharged } from './account-status';

/** What is known beforehand of access that a member is about to get. */
export interface NewAccess {
  /** The code that gives it. */
  code?: string;
  /** The organisation that they join by it. */
  orgId?: string | null;
  /** Who sells or gives it, as in the member's record. */
  source?: string;
}

type Member = Pick<UserDoc, 'account' | 'currentAccountStatus' | 'entitlements'>;

function isTheirsAlready({ account, currentAccountStatus, entitlements }: Member, { code, orgId, source }: NewAccess) {
  if (!givesAccess(currentAccountStatus.subscription_status)) return false;
  if (code) return code.trim().toUpperCase() === entitlements.allowPremium?.code;
  if (orgId) return orgId === account.orgId && currentAccountStatus.source === 'organization';
  return source === currentAccountStatus.source;
}

/** What the member gives up for it or goes on paying for, in sentences. */
export function whatItReplaces(member: Member, access: NewAccess): string[] {
  if (isTheirsAlready(member, access)) return [];
  const { account, currentAccountStatus: present } = member;
  const texts: string[] = [];
  if (account.orgId && access.code) texts.push(translate('ATTENTION_DESC'));
  else if (account.orgId && access.orgId && access.orgId !== account.orgId) texts.push(translate('INVITE_LEAVES_ORG'));
  if (isCharged(present)) texts.push(translate('ATTENTION_PAYING'));
  else if (givesAccess(present.subscription_status) && !texts.length) {
    texts.push(translate('ATTENTION_ACCESS', { source: present.display_source }));
  }
  return texts;
}

const RECORD_PATIENCE_MS = 10_000;

/** To be asked before a member gets other access: whoever has something to lose decides. */
export async function mayReplaceAccess(access: NewAccess): Promise<boolean> {
  const member = memberOf(appStore.getState());
  const answer = member
    ? { member }
    : await whileStaying(async () => ({ member: await memberWithin(RECORD_PATIENCE_MS) }));
  if (!answer) return false;
  if (!answer.member) {
    await showAlert(translate('APP_NOT_WORKING'), translate('PLEASE_TRY_AGAIN_LATER'));
    return false;
  }
  const texts = whatItReplaces(answer.member, access);
  if (!texts.length) return true;
  const message = [...texts, translate('GO_ON_QUESTION')].join(' ');
  return confirmAction({ header: translate('ATTENTION'), message, confirm: translate('YES') });
}
