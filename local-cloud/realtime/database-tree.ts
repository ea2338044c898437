/** The JSON tree of the realtime database, in memory. Paths are segments joined by "/". */
export class DatabaseTree {
  private root: unknown = null;
  private readonly listeners = new Set<(path: string) => void>();

  /** Calls back with the path of each write. */
  onWrite(listener: (path: string) => void): () => void {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  }

  read(path: string): unknown {
    return segmentsOf(path).reduce(childOf, this.root) ?? null;
  }

  /** Replaces the value; null removes it, and with it the parents that become empty. */
  write(path: string, value: unknown): void {
    this.root = withValue(this.root, segmentsOf(path), withoutNulls(value));
    for (const listener of this.listeners) listener(segmentsOf(path).join('/'));
  }

  /** Replaces only the named children, which may be paths themselves. */
  merge(path: string, children: unknown): void {
    for (const [child, value] of Object.entries(children ?? {})) this.write(`${path}/${child}`, value);
  }
}

export const segmentsOf = (path: string): string[] => path.split('/').filter((segment) => segment !== '');

const isRecord = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null;

const childOf = (parent: unknown, name: string): unknown =>
  isRecord(parent) && Object.hasOwn(parent, name) ? parent[name] : null;

function withValue(parent: unknown, [name, ...rest]: string[], value: unknown): unknown {
  if (name === undefined) return value;
  const entries = Object.entries(isRecord(parent) ? parent : {}).filter(([key]) => key !== name);
  const child = withValue(childOf(parent, name), rest, value);
  if (child !== null) entries.push([name, child]);
  // fromEntries, since a name such as "__proto__" must stay a plain child.
  return entries.length > 0 ? Object.fromEntries(entries) : null;
}

function withoutNulls(value: unknown): unknown {
  if (!isRecord(value)) return value ?? null;
  if (Array.isArray(value)) return value.length > 0 ? value.map(withoutNulls) : null;
  const entries = Object.entries(value)
    .map(([name, child]) => [name, withoutNulls(child)] as const)
    .filter(([, child]) => child !== null);
  return entries.length > 0 ? Object.fromEntries(entries) : null;
}
