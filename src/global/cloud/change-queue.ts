/** The changes to one record that are not stored yet, and the writes that carry them away, one after another. */
export class ChangeQueue<Fields extends object> {
  unsaved: Partial<Fields> = {};

  private lastTurn: Promise<unknown> = Promise.resolve();

  add(changes: Partial<Fields>) {
    this.unsaved = { ...this.unsaved, ...changes };
  }

  /** Hands the changes to a write. What `putBack` returns after a refusal lies under whatever was changed since. */
  take(): { changes: Partial<Fields>; putBack: () => void } {
    const changes = this.unsaved;
    this.unsaved = {};
    const putBack = () => {
      this.unsaved = { ...changes, ...this.unsaved };
    };
    return { changes, putBack };
  }

  /** Begins the work when all earlier work has ended, however that went. */
  inTurn<Result>(work: () => Promise<Result>): Promise<Result> {
    const turn = this.lastTurn.then(work);
    this.lastTurn = turn.catch(() => {});
    return turn;
  }
}
