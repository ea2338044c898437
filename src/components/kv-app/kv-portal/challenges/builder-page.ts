import { forceUpdate, getElement } from '@stencil/core';
import { confirmPublishPastChallenge } from '../../../../global/challenges/admin-steps';
import { type Challenge, challengeHasEnded, type StoredChallenge } from '../../../../global/challenges/challenge';
import { ChallengeEdit, type EditOutcome, isSafe } from '../../../../global/challenges/challenge-edit';
import { segmentOf } from '../../../../global/challenges/challenge-lists';
import { type ChallengeOwner, getChallengeDefaults } from '../../../../global/challenges/new-challenge';
import type { Failed } from '../../../../global/cloud/listen-to';
import { leavePage } from '../../../../global/pages/leave-page';
import { goTo, pushPage } from '../../../../global/routing/go-to';
import { translate } from '../../../../global/translations/translate';
import { keepTyping } from '../../../../global/ui/ask-before-discarding';
import { anyTag } from '../../../../global/ui/component-call';
import { whileLoading } from '../../../../global/ui/loading';
import { closeModal } from '../../../../global/ui/modals';
import { challengeSegmentState } from '../../../../stores/challenge-segment';
import { finishTyping } from '../../../shared/inputs/form/finish-typing';
import { PortalPage } from '../portal-page/portal-page';
import { requireName } from './fields/challenge-name';
import { type ChallengeChange, madeFrom } from './fields/field-parts';

interface Page {
  /** The run that the page before has begun. */
  edit?: ChallengeEdit;
  /** What a run begins with: a whole record, or fields of a new one, whose other fields wait for the organisation. */
  challenge?: Partial<Challenge>;
}

interface Options {
  /** How long typing must pause before it is saved. */
  pauseMs?: number;
  /** The stored challenge can't be followed any more. */
  onLost?: Failed;
  /** What is typed waits for the page's button. */
  keepsByButton?: boolean;
}

const TYPING_PAUSE_MS = 300;

/**
 * What the wizard's pages and the advanced editor stand on. The first page of a run begins a `ChallengeEdit` and hands
 * it to the next, so all of them show and save the same challenge, whichever way the administrator moves.
 */
export class BuilderPage {
  /** Waits for the organisation, where the page was opened by its address. */
  readonly portal: PortalPage;

  private run?: ChallengeEdit;
  private stopFollowing?: () => void;
  private isFinishing = false;

  constructor(
    private readonly page: Page,
    private readonly options: Options = {},
  ) {
    this.portal = new PortalPage(page);
  }

  open() {
    if (!this.options.keepsByButton) keepTyping(this.element);
    const { edit, challenge } = this.page;
    const run = this.run ?? edit;
    if (run) this.follow(run);
    else if (challenge?.state) this.begin();
    else this.portal.open((org) => this.run?.challenge.orgId === org.id || this.begin(org));
  }

  /** Leaving is a save. */
  close() {
    this.portal.close();
    this.stopFollowing?.();
    void this.run?.save();
  }

  /** The page, or the portal's waiting page until the run has begun. */
  render(content: (challenge: Challenge) => unknown) {
    return this.run
      ? content(this.run.challenge)
      : this.portal.render({ title: translate('CHALLENGE_BUILDER') }, () => null);
  }

  /** Whether a colleague has ended the challenge since this run began. */
  get isOvertaken(): boolean {
    return this.edit.isOvertaken;
  }

  /** The address of a page of the challenge's organisation. */
  path(below: string): string {
    const { orgId } = this.edit.challenge;
    return orgId ? `/organization/${orgId}${below}` : '/';
  }

  change = (fields: ChallengeChange, madeFrom?: Challenge) => {
    if (this.edit.change(fields, madeFrom)) this.edit.saveSoon(this.options.pauseMs ?? TYPING_PAUSE_MS);
  };

  /** For a field's `onChallengeChanged`. */
  take = (event: CustomEvent<Challenge>) => this.change(event.detail, madeFrom(event));

  /** Opens another page of the same run. */
  push = (tag: string) => pushPage(this.element, anyTag(tag), { edit: this.edit });

  /** Goes on only when what was edited is safe. Without a name there is nothing to save yet. */
  async saveAndPush(tag: string) {
    if ((await whileLoading(() => this.edit.save())) !== 'failed') await this.push(tag);
  }

  /** Asks for a name unless there is one, and answers whether there is one now. */
  requireName = () => requireName(this.edit.challenge, this.change);

  /** Names and saves the challenge. Nothing when it has no name or could not be saved. */
  async store(): Promise<StoredChallenge | undefined> {
    await this.requireName();
    return isSafe(await this.edit.save()) ? (this.edit.challenge as StoredChallenge) : undefined;
  }

  /** Saves or publishes, and only then goes where `leave` leads. The portal turns to the list that holds the challenge. */
  async finish(
    step: 'save' | 'publish',
    leave: (challenge: StoredChallenge, outcome: EditOutcome) => unknown = () => this.leaveRun(),
  ) {
    if (this.isFinishing || !this.finishTyping()) return;
    this.isFinishing = true;
    try {
      await this.requireName();
      const { challenge: draft } = this.edit;
      const isPast = draft.state === 'draft' && challengeHasEnded(draft);
      if (step === 'publish' && isPast && !(await confirmPublishPastChallenge())) return;
      const outcome = await whileLoading(() => this.edit[step]());
      if (!isSafe(outcome)) return;
      const challenge = this.edit.challenge as StoredChallenge;
      challengeSegmentState.activeSegment = segmentOf(challenge) ?? challengeSegmentState.activeSegment;
      await leave(challenge, outcome);
    } finally {
      this.isFinishing = false;
    }
  }

  /** Closes the builder's modal; the routed builder gives way to the organisation's challenges. */
  leaveRun = () =>
    this.element.closest('ion-modal') ? closeModal(this.element) : goTo(this.path('/challenges'), 'root');

  /** Closes the builder's modal; in the routed builder the page before returns. */
  dismiss = () => {
    this.finishTyping();
    return this.element.closest('ion-modal')
      ? closeModal(this.element)
      : leavePage(this.element, this.path('/challenges'));
  };

  /** Some fields report when they are left. False while one holds what can't be taken. */
  finishTyping = () => finishTyping(this.element);

  /** Whatever asks for it stands in `render`'s content, where the run has begun. */
  private get edit(): ChallengeEdit {
    return this.run as ChallengeEdit;
  }

  private get element(): HTMLElement {
    return getElement(this.page);
  }

  private begin(org?: ChallengeOwner) {
    const given = this.page.challenge;
    this.follow(new ChallengeEdit(given?.id ? (given as Challenge) : { ...getChallengeDefaults(org), ...given }));
  }

  private follow(run: ChallengeEdit) {
    this.stopFollowing?.();
    this.run = run;
    this.stopFollowing = run.follow(() => forceUpdate(this.page), this.options.onLost);
  }
}
