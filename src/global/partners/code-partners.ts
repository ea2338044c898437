import { PERSONIFY_HEALTH, type SignInProvider, VIRGIN_PULSE } from '../auth/sign-in-providers';
import { cleverRedirectUri, personifyRedirectUri, virginPulseRedirectUri } from '../environment/single-sign-on';

export type CodePartnerId = 'personify' | 'virgin-pulse' | 'clever';

/** A platform that signs its members in and sends them here with a code. */
export interface CodePartner {
  id: CodePartnerId;
  /** The function that takes the code and answers a token of ours. */
  exchange: string;
  redirectUri: string;
  /** A partner that is also a provider has a button for it, and the browser remembers who came by its code. */
  provider?: SignInProvider;
}

export const CODE_PARTNERS: Record<CodePartnerId, CodePartner> = {
  personify: {
    id: 'personify',
    exchange: 'personifyAuth',
    redirectUri: personifyRedirectUri,
    provider: PERSONIFY_HEALTH,
  },
  'virgin-pulse': {
    id: 'virgin-pulse',
    exchange: 'virginPulseAuth',
    redirectUri: virginPulseRedirectUri,
    provider: VIRGIN_PULSE,
  },
  clever: { id: 'clever', exchange: 'cleverAuth', redirectUri: cleverRedirectUri },
};
