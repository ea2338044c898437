import { h } from '@stencil/core';
import type { StoredChallenge } from '../../../../global/challenges/challenge';

/** An example has no days of its own. */
export const renderExample = (example: StoredChallenge, choose: () => unknown) => (
  <kv-challenge-card key={example.id} challenge={example} hideDate hideProgress onClick={choose} />
);

export const STOCK_PICTURE = '/assets/img/onboarding/activity-male.jpg';
