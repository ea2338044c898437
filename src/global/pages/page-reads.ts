import { forceUpdate } from '@stencil/core';
import { appStore } from '../../stores/app-store';
import { followState } from '../../stores/follow-state';
import { type Failed, UnknownOffline } from '../cloud/listen-to';
import { whenBack } from '../cloud/read';

type Stop = () => void;

interface Read {
  again: () => void;
  hasFailed?: boolean;
  /** Only a listener has something to stop. */
  stop?: Stop;
  /** Ends the wait of a failed read for the network. */
  stopWaiting?: Stop;
}

/**
 * What a page reads of the cloud while it is shown: reads begin when the member is known, only the newest answer to a
 * question counts, nothing arrives after the page has left, and what failed can be tried again. A read that failed for
 * want of a network does that by itself when it is back.
 *
 *     private reads = new PageReads(this);
 *     connectedCallback()    { this.reads.forMember(() => this.reads.live('logs', listenLogs, (logs) => (this.logs = logs))); }
 *     disconnectedCallback() { this.reads.end(); }
 *     render()               { if (this.reads.hasFailed()) return <kv-load-failed onRetry={this.reads.retry} />; … }
 */
export class PageReads {
  private running = new Map<string, Read>();
  private stopWatchingMember?: Stop;

  /** The page is drawn again whenever a read fails or recovers. */
  constructor(private readonly page?: object) {}

  /** Begins as soon as somebody is signed in, and anew when it is somebody else. */
  forMember(begin: (uid: string) => void) {
    this.stopWatchingMember?.();
    this.stopWatchingMember = followState(
      ({ auth }) => auth.user.uid,
      (uid, before) => {
        if (before) this.stopReads();
        if (uid) begin(uid);
      },
    );
    const uid = appStore.getState()?.auth.user.uid;
    if (uid) begin(uid);
  }

  /** Asks once. Asking again under the same name makes the earlier answer worthless. */
  async once<Answer>(name: string, ask: () => Promise<Answer>, answered: (answer: Answer) => void) {
    const { report, fail } = this.begin(name, answered, () => void this.once(name, ask, answered));
    try {
      report(await ask());
    } catch (error) {
      fail(error);
    }
  }

  /** Keeps listening. `listen` is told where answers and failures go, and returns the function that ends it. */
  live<Answer>(
    name: string,
    listen: (report: (answer: Answer) => void, failed: Failed) => Stop | undefined,
    answered: (answer: Answer) => void,
  ) {
    const { read, report, fail } = this.begin(name, answered, () => this.live(name, listen, answered));
    try {
      read.stop = listen(report, fail);
    } catch (error) {
      fail(error);
    }
  }

  /** Whether the read of this name, or without one any read, has failed and not answered since. */
  hasFailed(name?: string): boolean {
    return [...this.running].some(([key, read]) => read.hasFailed && key === (name ?? key));
  }

  /** Begins the failed reads anew. */
  retry = () => {
    for (const read of [...this.running.values()]) if (read.hasFailed) read.again();
  };

  /** The page leaves. */
  end() {
    this.stopWatchingMember?.();
    this.stopWatchingMember = undefined;
    this.stopReads();
  }

  private begin<Answer>(name: string, answered: (answer: Answer) => void, again: () => void) {
    const former = this.running.get(name);
    if (former) this.stop(former);
    const read: Read = { again };
    this.running.set(name, read);
    const isCurrent = () => this.running.get(name) === read;

    const report = (answer: Answer) => {
      if (!isCurrent()) return;
      read.stopWaiting?.();
      this.setFailed(read, false);
      answered(answer);
    };
    const fail: Failed = (error) => {
      if (!isCurrent()) return;
      if (!(error instanceof UnknownOffline)) console.error(`${name} not read`, error);
      this.setFailed(read, true);
      read.stopWaiting?.();
      if (error instanceof UnknownOffline) read.stopWaiting = whenBack(error, () => isCurrent() && again());
    };
    return { read, report, fail };
  }

  private setFailed(read: Read, hasFailed: boolean) {
    if (this.page && hasFailed !== Boolean(read.hasFailed)) forceUpdate(this.page);
    read.hasFailed = hasFailed;
  }

  private stop(read: Read) {
    read.stop?.();
    read.stopWaiting?.();
    this.setFailed(read, false);
  }

  private stopReads() {
    for (const read of this.running.values()) this.stop(read);
    this.running.clear();
  }
}
