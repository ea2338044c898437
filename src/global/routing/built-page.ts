/**
 * What to open for a page: the page itself, or the sentence that stands in for it until somebody has built it. The
 * build registers all of its components when it starts, so a page takes its place by existing.
 */
export function builtPage(
  tag: string,
  props?: Record<string, unknown>,
): { component: string; props?: Record<string, unknown> } {
  return customElements.get(tag)
    ? { component: tag, props }
    : { component: 'kv-placeholder-page', props: { page: tag } };
}

/** The same as an element, for parts of the UI kit that take no properties with a tag. */
export function createBuiltPage(tag: string): HTMLElement {
  const { component, props } = builtPage(tag);
  return Object.assign(document.createElement(component), props);
}
