import { appStore } from '../../stores/app-store';

type Stop = () => void;

/**
 * What a page reads of the cloud while it is shown: reads begin when the member is known, only the newest answer to a
 * question counts, and nothing arrives after the page has left.
 *
 *     private reads = new PageReads(() => (this.failed = true));
 *     connectedCallback()    { this.reads.forMember(() => this.reads.live('logs', listenLogs, (logs) => (this.logs = logs))); }
 *     disconnectedCallback() { this.reads.end(); }
 */
export class PageReads {
  private running = new Map<string, Stop>();
  private stopWatchingMember?: Stop;

  /** `onRefused` hears of every read that failed: the page stays usable and says so. */
  constructor(private readonly onRefused: (error: unknown) => void) {}

  /** Begins as soon as somebody is signed in, and anew when it is somebody else. */
  forMember(begin: (uid: string) => void) {
    let member: string | null = null;
    const look = () => {
      const uid = appStore.getState()?.auth.user.uid ?? null;
      if (uid === member) return;
      member = uid;
      this.stopReads();
      if (uid) begin(uid);
    };
    this.stopWatchingMember?.();
    this.stopWatchingMember = appStore.getStore()?.subscribe(look);
    look();
  }

  /** Asks once. Asking again under the same name makes the earlier answer worthless. */
  async once<Answer>(name: string, ask: () => Promise<Answer>, answered: (answer: Answer) => void) {
    const isCurrent = this.begin(name);
    try {
      const answer = await ask();
      if (isCurrent()) answered(answer);
    } catch (error) {
      if (isCurrent()) this.onRefused(error);
    }
  }

  /** Keeps listening. `listen` is given where to report and returns the function that ends it. */
  live<Answer>(
    name: string,
    listen: (report: (answer: Answer) => void) => Stop | undefined,
    answered: (answer: Answer) => void,
  ) {
    const isCurrent = this.begin(name);
    try {
      const stop = listen((answer) => {
        if (isCurrent()) answered(answer);
      });
      if (!stop) return;
      const forget = this.running.get(name);
      this.running.set(name, () => {
        forget?.();
        stop();
      });
    } catch (error) {
      this.onRefused(error);
    }
  }

  /** The page leaves. */
  end() {
    this.stopWatchingMember?.();
    this.stopWatchingMember = undefined;
    this.stopReads();
  }

  private begin(name: string): () => boolean {
    this.running.get(name)?.();
    let current = true;
    this.running.set(name, () => {
      current = false;
    });
    return () => current;
  }

  private stopReads() {
    for (const stop of this.running.values()) stop();
    this.running.clear();
  }
}
