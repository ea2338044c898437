export { decodeParams } from './decode-params';
export { applyEligibilityFileAccessToUser, verifyEligibilityFileSignup } from './eligibility';
export { applyZorvanAccessToUser, verifyZorvanSignup } from './insurers';
export { consumeInvite } from './invites';
export { cleverAuth, partnerSignIn, personifyAuth, virginPulseAuth } from './partner-sign-in';
export { applySamlDataToUser, personifyEnhanceUser, virginPulseEnhanceUser } from './provider-access';
export { applySoleraAccessToUser, soleraAuth } from './solera';
