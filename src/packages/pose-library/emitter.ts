interface Slot {
  callback: (payload: never) => void;
  owner: object;
}

/**
 * Calls listeners synchronously and in order. Every screen gets its own handle on the same lists and can remove only
 * what it added: a page is taken down after the next one has subscribed.
 */
export class PoseEventEmitter<Events> {
  constructor(private readonly lists = new Map<keyof Events, (Slot | undefined)[]>()) {}

  /** Another handle on the same events. */
  share(): PoseEventEmitter<Events> {
    return new PoseEventEmitter(this.lists);
  }

  /** Returns the index that `off` takes. */
  on<Name extends keyof Events>(event: Name, callback: (payload: Events[Name]) => void): number {
    const slots = this.lists.get(event) ?? [];
    this.lists.set(event, slots);
    return slots.push({ callback, owner: this }) - 1;
  }

  off(event: keyof Events, index: number) {
    const slots = this.lists.get(event);
    if (slots?.[index]?.owner === this) slots[index] = undefined;
  }

  /** Removes this handle's listeners of one event, or of all. */
  unsubscribe(event?: keyof Events) {
    console.debug(event ? `unsubscribed single event: ${String(event)}` : 'unsubscribe all events');
    for (const name of event ? [event] : this.lists.keys()) {
      for (const index of this.lists.get(name)?.keys() ?? []) this.off(name, index);
      if (!event) console.debug(`unsubscribed: ${String(name)}`);
    }
  }

  /** Removes everybody's listeners of these events. */
  clear(events: readonly (keyof Events)[]) {
    for (const event of events) this.lists.delete(event);
  }

  emit<Name extends keyof Events>(event: Name, payload: Events[Name]) {
    for (const slot of this.lists.get(event) ?? []) slot?.callback(payload as never);
  }
}
