/*
 * Builds the action sheets for challenges and carries out what is picked in them. Each sheet is a
 * list of entries handed to one shared function, which shows them, waits for the choice and then
 * runs the chosen entry, logging a failure and showing a toast. What an entry does to a challenge
 * lives in the admin steps; here it is decided who is offered what. The organisation's sheet has a
 * plain dialog to fall back on when it can't be shown.
 */
import type { ActionSheetOptions } from '@ionic/core';
import { goTo } from '../routing/go-to';
import { copyToClipboard } from '../share/copy-to-clipboard';
import { showErrorToast } from '../toast/toast';
import { translate } from '../translations/translate';
import { presentActionSheet } from '../ui/action-sheet';
import { confirmAction } from '../ui/alert';
import {
  confirmDeleteChallenge,
  confirmEndChallenge,
  confirmPublishChallenge,
  copyAndEditChallenge,
  editChallenge,
  newChallenge,
  saveAndEditChallenge,
} from './admin-steps';
import { type Challenge, challengeTitle, type StoredChallenge } from './challenge';
import { challengeLink } from './challenge-links';
import { downloadChallengeStatsCsv } from './challenge-stats-csv';
import { type ChallengeOwner, getNewExample } from './new-challenge';

interface Entry {
  text: string;
  icon: string;
  role?: 'destructive';
  run?: () => unknown;
  /** In place of `run`, for what browsers allow only during the tap: `run` waits until the sheet has closed. */
  handler?: () => void;
  /** How its failure is logged. */
  failure?: string;
}

/**
 * Each button carries its entry's position as data, and the choice comes back as that number: with
 * three entries, picking the last gives 2 and runs entries[2]. The cancel button carries none.
 */
async function offer(entries: Entry[], look?: Partial<ActionSheetOptions>): Promise<void> {
  const buttons = entries.map(({ text, icon, role, handler }, data) => ({ text, icon, role, handler, data }));
  const chosen = await presentActionSheet<number>({
    cssClass: 'left-align',
    ...look,
    buttons: [...buttons, { text: translate('CANCEL'), icon: 'close', role: 'cancel' }],
  });
  // Compared with undefined because 0 is the first entry.
  if (chosen === undefined) return;
  // An entry without a failure text is logged under its label. One that has a handler and no run
  // has nothing left to do here.
  const { run, text, failure = `${text}:` } = entries[chosen];
  try {
    // Awaited inside the try: a run has to return its promise for a later rejection to be caught
    // here.
    await run?.();
  } catch (error) {
    console.error(failure, error);
    await showErrorToast();
  }
}

const editEntry = (challenge: Challenge, text = translate('EDIT_CHALLENGE')): Entry => ({
  text,
  icon: 'create',
  run: () => editChallenge(challenge),
  failure: 'Error editing challenge:',
});

const copyEntry = (run: Entry['run']): Entry => ({
  text: translate('COPY_AND_EDIT_CHALLENGE'),
  icon: 'duplicate',
  run,
  failure: 'Error copying and editing challenge:',
});

const deleteEntry = (challenge: StoredChallenge): Entry => ({
  text: translate('DELETE'),
  icon: 'trash',
  role: 'destructive',
  run: () => confirmDeleteChallenge(challenge),
  failure: 'Error deleting challenge:',
});

const viewEntry = (text: string, path: string): Entry => ({
  text,
  icon: 'albums',
  run: () => goTo(path),
  failure: 'Error navigating to challenge:',
});

const portalPath = (org: ChallengeOwner, { id }: Challenge) => `/organization/${org.id}/challenges/${id}`;

/** Others' public challenges are listed too: those can be looked at and copied, not changed. */
export function orgChallengeEntries(org: ChallengeOwner, challenge: StoredChallenge): Entry[] {
  const { id, state } = challenge;
  // Ending needs a published challenge, publishing a draft, and editing any state but ended; all
  // three, and deleting, need ownership.
  const isOwn = challenge.orgId === org.id;
  const entries: (Entry | false)[] = [
    viewEntry(translate('VIEW_CHALLENGE'), portalPath(org, challenge)),
    {
      text: translate('COPY_CHALLENGE_LINK'),
      icon: 'link',
      // The link is built and copied within the tap itself; void drops the promise, so a rejection
      // doesn't reach the catch in offer.
      handler: () => void copyToClipboard({ text: challengeLink(id) }),
    },
    !org.hideAllMemberData && {
      text: translate('DOWNLOAD_STATS'),
      icon: 'download',
      run: () => downloadChallengeStatsCsv(id, org.id),
      failure: 'Error downloading stats:',
    },
    copyEntry(() => copyAndEditChallenge(challenge, org)),
    isOwn && state !== 'ended' && editEntry(challenge),
    isOwn &&
      state === 'published' && {
        text: translate('END_CHALLENGE'),
        icon: 'close',
        run: () => confirmEndChallenge(id),
        failure: 'Error ending challenge:',
      },
    isOwn &&
      state === 'draft' && {
        text: translate('PUBLISH_CHALLENGE'),
        icon: 'cloud-upload',
        run: () => confirmPublishChallenge(challenge),
      },
    isOwn && deleteEntry(challenge),
  ];
  // The conditions above leave false in the list. It goes before offer numbers the buttons, so
  // positions match what is shown.
  return entries.filter((entry) => entry !== false);
}

export async function showOrgChallengeActions(org: ChallengeOwner, challenge: StoredChallenge): Promise<void> {
  try {
    // A failing entry is dealt with in offer itself, so what lands in the catch is mainly a sheet
    // that couldn't be built or presented.
    await offer(orgChallengeEntries(org, challenge));
  } catch (error) {
    console.error('Error creating action sheet:', error);
    await showChallengeFallbackAlert(org, challenge);
  }
}

/** Staff work in English. */
export const englishTitle = (challenge: Challenge): string =>
  challenge.title?.en || challengeTitle(challenge) || 'Untitled';

async function showChallengeFallbackAlert(org: ChallengeOwner, challenge: Challenge): Promise<void> {
  const header = translate('CHALLENGE', 1);
  const views = await confirmAction({ header, message: englishTitle(challenge), confirm: translate('VIEW_CHALLENGE') });
  // Leads to the same page as the sheet's first entry.
  if (views) await goTo(portalPath(org, challenge));
}

/** The two guided builders work inside an organisation, and are offered only with one. */
export function viewCreateChallengeOptions(org?: ChallengeOwner, challenge?: Challenge): Promise<void> {
  // Without a challenge the undefined reaches editChallenge, whose default then opens a blank
  // draft.
  const advanced = { text: translate('OPEN_ADVANCED_BUILDER'), icon: 'cog', run: () => editChallenge(challenge) };
  const orgId = org?.id;
  if (!orgId) return offer([advanced]);
  return offer(
    [
      {
        text: translate('CHALLENGE_BUILDER'),
        icon: 'construct',
        run: () => goTo(`/organization/${orgId}/challenge-builder`),
      },
      { text: translate('OPEN_STEP_BY_STEP_BUILDER'), icon: 'footsteps', run: () => newChallenge() },
      advanced,
    ],
    { header: translate('CHOOSE_BUILDER_HINT') },
  );
}

export const exampleChallengeOptions = (example: StoredChallenge): Promise<void> =>
  offer([
    viewEntry('Preview Challenge', `/challenges/${example.id}`),
    copyEntry(() => saveAndEditChallenge(getNewExample(example))),
    editEntry(example),
    deleteEntry(example),
  ]);

export const recentChallengeOptions = (challenge: StoredChallenge): Promise<void> =>
  offer([viewEntry('View Challenge Page', `/challenges/${challenge.id}`), editEntry(challenge, 'Edit Challenge')]);
