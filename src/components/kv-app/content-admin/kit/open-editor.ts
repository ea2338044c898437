import { type AdminDataTypeName, adminListPath } from '../../../../global/content-administration/admin-data-types';
import { showAddress } from '../../../../global/routing/go-to';
import { anyTag } from '../../../../global/ui/component-call';
import { presentStackModal } from '../../../../global/ui/modals';

/** The address of a document's editor, or of a page below it such as "translations"; none without a slug. */
export const editorPath = (dataType: AdminDataTypeName, slug: string | undefined, ...below: string[]) =>
  slug ? [adminListPath(dataType), encodeURIComponent(slug), ...below].join('/') : undefined;

interface EditorLook {
  /** Stands in the address bar while the editor is open. */
  address?: string;
  /** A tap beside the editor closes it. */
  backdropDismiss?: boolean;
}

/** Each brings back the address from before an open editor, the topmost last. */
const shownAddresses: { restore: () => void }[] = [];

const followers = new Set<() => void>();

/** Calls back when a page over an editor has given its address back. Returns the function that ends it. */
export function onAddressBack(follow: () => void): () => void {
  followers.add(follow);
  return () => void followers.delete(follow);
}

/**
 * The document of the editor that is shown has another slug: its address would name none after a reload. False where the
 * address bar names something else.
 */
export function followSlug(dataType: string, former?: string, slug?: string): boolean {
  const address = editorPath(dataType as AdminDataTypeName, slug);
  if (!address || !former || location.pathname !== editorPath(dataType as AdminDataTypeName, former)) {
    return false;
  }
  const shown = shownAddresses.at(-1);
  shown?.restore();
  const restore = showAddress(address);
  if (shown) shown.restore = restore;
  return true;
}

/** Opens a page in a large modal with a stack of its own. Resolves when that has closed, to what `closeModal` was given. */
export async function openEditor<Answer = void>(
  tag: string,
  props?: object,
  { address, backdropDismiss = false }: EditorLook = {},
): Promise<Answer | undefined> {
  const shown = address && { restore: showAddress(address) };
  if (shown) shownAddresses.push(shown);
  try {
    return await presentStackModal<Answer>(anyTag(tag), props, { cssClass: 'kv-large-modal', backdropDismiss });
  } finally {
    if (shown) {
      shownAddresses.splice(shownAddresses.indexOf(shown), 1);
      shown.restore();
      for (const follow of followers) follow();
    }
  }
}
