import { h } from '@stencil/core';
import { translate } from '../../../../global/translations/translate';
import type { PortalPage } from '../portal-page/portal-page';
import { type RewardPlatformId, rewardPlatforms } from './reward-platforms';

/** The page of any reward platform. */
export const renderCredentialPage = (portal: PortalPage, platform: RewardPlatformId) =>
  portal.render({ title: rewardPlatforms()[platform].texts.title, backTo: '/integrations' }, (org) => [
    <h2 class="kv-section-title">{translate('INTEGRATION_SETUP')}</h2>,
    <portal-integration-credentials orgId={org.id} platform={platform} />,
  ]);
