import { type FunctionalComponent, h } from '@stencil/core';
import { signOut } from '../../../../actions/auth';
import { kvApi } from '../../../../global/content/content-client';
import { translate } from '../../../../global/translations/translate';
import { presentModal } from '../../../../global/ui/modals';
import { appStore } from '../../../../stores/app-store';
import { FormSection, TextField, type TextFieldProps } from '../../inputs/form/form';

/** One view of a landing page: a heading, sentences, and its buttons as children. */
export const Step: FunctionalComponent<{ title?: string; texts?: string[] }> = ({ title, texts = [] }, buttons) => (
  <div class="landing-step" key={title ?? texts[0]}>
    {title && <h1>{title}</h1>}
    {texts.map((text) => (
      <p>{text}</p>
    ))}
    {buttons}
  </div>
);

export const renderAction = (label: string, onClick: () => unknown, fill?: 'outline' | 'clear') => (
  <ion-button key={label} expand="block" fill={fill} onClick={() => onClick()}>
    {label}
  </ion-button>
);

const renderLink = (label: string, href: string) => (
  <ion-button key={label} expand="block" href={href} routerDirection="root">
    {label}
  </ion-button>
);

export const renderSignOut = () =>
  renderAction(translate('SIGN_OUT'), () => appStore.getStore()?.dispatch(signOut()), 'clear');

/** The modal closes by itself once somebody is signed in. */
export const openSignIn = (signUp = false, email?: string, name?: string) =>
  presentModal('kv-sign-in-modal', { signUp, email, name });

export const accessProvidedBy = (name?: string): string =>
  name ? translate('KAVORA_ACCESS_PROVIDED_BY', { name }) : translate('KAVORA_ACCESS_PROVIDED_BY_YOUR_EMPLOYER');

export const renderSponsorWelcome = (text: string, activate: () => void) => (
  <Step title={text}>{renderAction(translate('ACTIVATE_NOW'), activate)}</Step>
);

/** The first view of a personal link, whose button waits while the link is looked up. */
export const renderLinkWelcome = (isWaiting: boolean, activate: () => void, smallPrint?: string) => (
  <div class="landing-step" key="welcome">
    <h1 class="slogan">
      {kvApi.language === 'en' ? ['Fitness ', <span>Your Way</span>] : translate('FITNESS_YOUR_WAY')}
    </h1>
    <p>{translate('JOIN_MILLIONS')}</p>
    <ion-button expand="block" disabled={isWaiting} onClick={activate}>
      {isWaiting && <ion-spinner slot="start" name="crescent" aria-hidden="true" />}
      {translate('ACTIVATE_NOW')}
    </ion-button>
    {smallPrint && <small>{smallPrint}</small>}
  </div>
);

/** Asks for what the sponsor knows its member by. */
export const renderVerification = (fields: TextFieldProps[], onSubmit: (event: Event) => void) => (
  <form class="landing-step" key="verification" onSubmit={onSubmit}>
    <h1>{translate('VERIFY_YOUR_INFORMATION')}</h1>
    <FormSection>
      {fields.map((field) => (
        <TextField {...field} />
      ))}
    </FormSection>
    <ion-button type="submit" expand="block">
      {translate('CONTINUE')}
    </ion-button>
  </form>
);

const renderRefusal = (reason: string, wayOn: unknown) => (
  <Step title={translate('THERE_WAS_AN_ERROR')} texts={[reason]}>
    {wayOn}
  </Step>
);

export const renderInvalidLink = (reason: string) => renderRefusal(reason, renderLink(translate('SIGN_IN'), '/'));

export const renderSignedIn = (texts: string[], wayOn: unknown, title = translate('SIGNED_IN')) => (
  <Step title={title} texts={texts}>
    {wayOn}
    {renderSignOut()}
  </Step>
);

export const renderGoToWorkouts = () => renderLink(translate('GO_TO_WORKOUTS'), '/');

/** An address that the visitor typed may be a slip: `tryAnother` leads back to the form. */
export const renderExistingAccount = (email: string, tryAnother?: () => void) => (
  <Step texts={[translate('SIGN_INTO_EXISTING_ACCOUNT', { email })]}>
    {renderAction(translate('SIGN_IN'), () => openSignIn(false, email))}
    {tryAnother && renderAction(translate('USE_ANOTHER_EMAIL'), tryAnother, 'clear')}
  </Step>
);

/** The verification found nobody. */
export const renderNoMatch = (text: string, tryAgain: () => void) =>
  renderRefusal(text, renderAction(translate('TRY_AGAIN'), tryAgain));

/** Somebody has used this access already, most likely the same person. */
export const renderAlreadyActive = (wayOn = renderLink(translate('SIGN_IN'), '/login')) =>
  renderRefusal(translate('ACCOUNT_ALREADY_ACTIVE'), wayOn);
