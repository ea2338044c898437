/** The application's own components, and the stack that holds several of them. */
type Tag =
  Exclude<Extract<keyof HTMLElementTagNameMap, `${string}-${string}`>, `${'ion' | 'media'}-${string}`> | 'ion-nav';

type PropsOf<Name extends Tag> = Partial<Omit<HTMLElementTagNameMap[Name], keyof HTMLElement>>;

/** The tags of tests begin so, and what `anyTag` lets through passes for one. */
type UncheckedTag = `x-${string}`;

/** A component by its tag and, if it takes any, its properties: both are checked against what its class declares. */
export type ComponentCall =
  { [Name in Tag]: [tag: Name, props?: PropsOf<Name>] }[Tag] | [tag: UncheckedTag, props?: object];

/** For a tag that is put together or handed on. Whoever writes it down answers for its properties. */
export const anyTag = (tag: string) => tag as UncheckedTag;
