import { type FunctionalComponent, h } from '@stencil/core';
import { goTo } from '../../../../global/routing/go-to';
import { translate } from '../../../../global/translations/translate';

interface NoticeProps {
  color: 'primary' | 'success' | 'danger';
  icon: string;
  title: string;
  text: string;
  /** The label of a button, and what it does. */
  action?: [string, () => unknown];
}

/** Says where the member stands with a challenge. Whoever shows one adds notice.css to their styles. */
export const Notice: FunctionalComponent<NoticeProps> = ({ color, icon, title, text, action }) => (
  <section key={icon} class={`kv-challenge-notice ${color}`}>
    <ion-icon name={icon} aria-hidden="true" />
    <div>
      <h2>{title}</h2>
      <p>{text}</p>
    </div>
    {action && (
      <ion-button color={color} onClick={action[1]}>
        {action[0]}
      </ion-button>
    )}
  </section>
);

export const PrivateChallengeNotice: FunctionalComponent = () => (
  <Notice
    color="danger"
    icon="warning"
    title={translate('PRIVATE_CHALLENGE')}
    text={translate('PRIVATE_CHALLENGE_DESC')}
    action={[translate('TO_THE_START'), () => goTo('/', 'back')]}
  />
);
