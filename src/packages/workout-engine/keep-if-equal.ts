/** The old one of two flat records that say the same: screens tell by identity whether to draw again. */
export function keepIfEqual<T extends object>(old: T | undefined, next: T): T {
  return old && (Object.keys(next) as (keyof T)[]).every((field) => old[field] === next[field]) ? old : next;
}
