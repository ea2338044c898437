/** The paths that pages have shown, oldest first. Pages push their own and work out from it where back leads. */
export class NavigationHistory {
  readonly history: string[] = [];

  push(path: string) {
    this.history.push(path);
  }

  /** The path `steps` places before the last one. */
  getPreviousUrl(steps = 1): string | undefined {
    return this.history[this.history.length - 1 - steps];
  }
}

export const navigationHistory = new NavigationHistory();
