export { resendInviteEmail } from './resend-invite-email';
export { saveInvites } from './save-invites';
export { uploadEligibilityFileFromApp } from './upload-eligibility-file';
