import { appStore } from '../../stores/app-store';

type Stop = () => void;

interface Read {
  /** Only a listener has something to stop. */
  stop?: Stop;
}

/**
 * What a page reads of the cloud while it is shown: reads begin when the member is known, only the newest answer to a
 * question counts, and nothing arrives after the page has left.
 *
 *     private reads = new PageReads(() => (this.failed = true));
 *     connectedCallback()    { this.reads.forMember(() => this.reads.live('logs', listenLogs, (logs) => (this.logs = logs))); }
 *     disconnectedCallback() { this.reads.end(); }
 */
export class PageReads {
  private running = new Map<string, Read>();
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
    const { report, refuse } = this.begin(name, answered);
    try {
      report(await ask());
    } catch (error) {
      refuse(error);
    }
  }

  /** Keeps listening. `listen` is told where answers and a refusal go, and returns the function that ends it. */
  live<Answer>(
    name: string,
    listen: (report: (answer: Answer) => void, refuse: (error: unknown) => void) => Stop | undefined,
    answered: (answer: Answer) => void,
  ) {
    const { read, report, refuse } = this.begin(name, answered);
    try {
      read.stop = listen(report, refuse);
    } catch (error) {
      refuse(error);
    }
  }

  /** The page leaves. */
  end() {
    this.stopWatchingMember?.();
    this.stopWatchingMember = undefined;
    this.stopReads();
  }

  private begin<Answer>(name: string, answered: (answer: Answer) => void) {
    this.running.get(name)?.stop?.();
    const read: Read = {};
    this.running.set(name, read);
    const whileCurrent =
      <Value>(tell: (value: Value) => void) =>
      (value: Value) => {
        if (this.running.get(name) === read) tell(value);
      };
    return { read, report: whileCurrent(answered), refuse: whileCurrent(this.onRefused) };
  }

  private stopReads() {
    for (const read of this.running.values()) read.stop?.();
    this.running.clear();
  }
}
