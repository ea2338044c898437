/** So many small files travel side by side: they take longer to be answered than to arrive. */
const SIDE_BY_SIDE = 6;

/** Milliseconds without a byte, after which the files that are on their way hold nobody up any longer. */
export const PATIENCE = 8000;

/** So long the other clips leave the line to the one that the player has just begun to fetch, in milliseconds. */
const PLAYER_FIRST = 12_000;

const isClip = (url: string) => url.endsWith('.mp4');

/** What is in neither list is needed no more. */
export interface NeededFiles {
  /** Those of the item that plays, or will play first. But for its clip they go ahead of all else on the line. */
  now: string[];
  /** All others, in their order. */
  later: string[];
  /** The clip on the screen. The player fetches it by itself, and would begin it again if it got a copy. */
  played?: string;
}

/** How a file is to be fetched, and when no more. */
export interface Turn {
  signal: AbortSignal;
  priority: RequestPriority;
}

/**
 * Lets the files of a workout travel in the order in which they are needed. Asked for all at once they would share the
 * line, and the first would arrive with the last.
 */
export class LoadQueue {
  /** What is needed at the moment. Until somebody says it, files are loaded in the order in which they are asked for. */
  getNeeded = (): NeededFiles => ({ now: [...this.loading.keys(), ...this.waiting.keys()], later: [] });
  /** Grows with all that arrives for the current item, but for its clip: nobody waits for that. */
  arrivals = 0;

  /** Everything has arrived that was asked for, by whomever. */
  onEmpty = (): void => {};

  private waiting = new Map<string, (turn?: Turn) => void>();
  private loading = new Map<string, AbortController>();
  /** Those among them that may still arrive, but hold nobody up any longer. */
  private silent = new Set<string>();
  private isDue = false;
  private silence?: ReturnType<typeof setTimeout>;
  private played?: string;
  /** Runs while the player has the line to itself. */
  private playerFirst?: ReturnType<typeof setTimeout>;

  /** Loads the file when its turn has come; nothing, once nobody needs it. Work that is aborted gets another turn. */
  async load<Result>(url: string, work: (turn: Turn) => Promise<Result>): Promise<Result | undefined> {
    for (;;) {
      const turn = await new Promise<Turn | undefined>((begin) => {
        this.waiting.set(url, begin);
        this.renewSoon();
      });
      if (!turn) return undefined;
      try {
        return await work(turn);
      } catch (error) {
        if (!turn.signal.aborted) throw error;
      } finally {
        this.loading.delete(url);
        this.silent.delete(url);
        this.noteArrival(turn);
        this.renewSoon();
        // Whoever asked for the last file puts it in its place first.
        if (this.waiting.size + this.loading.size === 0) setTimeout(() => this.onEmpty());
      }
    }
  }

  /** What is asked for in the same breath is put in order first. */
  private renewSoon() {
    if (this.isDue) return;
    this.isDue = true;
    queueMicrotask(() => {
      this.isDue = false;
      this.renew();
    });
  }

  /** Goes by what is needed now: the member may have moved on. */
  renew(): void {
    if (this.waiting.size + this.loading.size === 0) return;
    const { now, later, played } = this.getNeeded();
    const places = new Map([...new Set([...now, ...later])].map((url, place) => [url, place]));
    for (const [url, begin] of this.waiting) {
      if (places.has(url)) continue;
      this.waiting.delete(url);
      begin();
    }
    this.letPlayerBegin(played);
    const mayLoad = (url: string) => url !== played && !(this.playerFirst && isClip(url));
    const next = [...places.keys()].filter((url) => this.waiting.has(url) && mayLoad(url));
    const nextPlace = places.get(next[0]) ?? Infinity;
    for (const [url, controller] of this.loading) {
      const place = places.get(url);
      const isOvertaken = isClip(url) && Number(place) > nextPlace;
      if (place === undefined || !mayLoad(url) || isOvertaken) controller.abort();
    }
    for (const url of next) {
      if (this.isLineTaken) return;
      const begin = this.waiting.get(url);
      const controller = new AbortController();
      this.waiting.delete(url);
      this.loading.set(url, controller);
      this.awaitAnswers();
      // A clip ahead of all else would keep the pictures off the pages that the member still reads.
      begin?.({ signal: controller.signal, priority: now.includes(url) && !isClip(url) ? 'high' : 'low' });
    }
  }

  /** Something of the file has arrived. */
  noteArrival({ priority }: Turn): void {
    if (priority === 'high') this.arrivals += 1;
    this.awaitAnswers();
  }

  private letPlayerBegin(played?: string) {
    if (played === this.played) return;
    this.played = played;
    clearTimeout(this.playerFirst);
    const end = () => {
      this.playerFirst = undefined;
      this.renew();
    };
    const hasCopy = !played || !(this.waiting.has(played) || this.loading.has(played));
    this.playerFirst = hasCopy ? undefined : setTimeout(end, PLAYER_FIRST);
  }

  private awaitAnswers() {
    clearTimeout(this.silence);
    if (this.loading.size === 0) return;
    this.silence = setTimeout(() => {
      this.silent = new Set(this.loading.keys());
      this.renew();
    }, PATIENCE);
  }

  /** A clip has the line to itself. */
  private get isLineTaken(): boolean {
    const urls = [...this.loading.keys()].filter((url) => !this.silent.has(url));
    return urls.length >= SIDE_BY_SIDE || urls.some(isClip);
  }
}
