import { createStore } from '@stencil/store';
import { dispatchWindowEvent } from './window-event';

export type ChallengeSegment = 'draft' | 'published' | 'ended';

const store = createStore<{ activeSegment: ChallengeSegment }>({ activeSegment: 'draft' });

/** Which of its challenges the portal lists. Whoever publishes or ends one turns the list to where it went. */
export const challengeSegmentState = store.state;

store.onChange('activeSegment', (segment) => dispatchWindowEvent('activeChallengeSegment', segment));
