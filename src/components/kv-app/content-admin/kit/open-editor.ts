import { type AdminDataTypeName, adminListPath } from '../../../../global/content-administration/admin-data-types';
import { showAddress } from '../../../../global/routing/go-to';
import { anyTag } from '../../../../global/ui/component-call';
import { presentStackModal } from '../../../../global/ui/modals';

/** The address of a document's editor, or of a page below it such as "translations"; none without a slug. */
export const editorPath = (dataType: AdminDataTypeName, slug: string | undefined, ...below: string[]) =>
  slug ? [adminListPath(dataType), encodeURIComponent(slug), ...below].join('/') : undefined;

export interface EditorLook {
  /** Stands in the address bar while the editor is open. */
  address?: string;
  /** A tap beside the editor closes it. */
  backdropDismiss?: boolean;
}

/** Opens a page in a large modal with a stack of its own. Resolves when that has closed, to what `closeModal` was given. */
export async function openEditor<Answer = void>(
  tag: string,
  props?: object,
  { address, backdropDismiss = false }: EditorLook = {},
): Promise<Answer | undefined> {
  const restoreAddress = address ? showAddress(address) : undefined;
  try {
    return await presentStackModal<Answer>(anyTag(tag), props, { cssClass: 'kv-large-modal', backdropDismiss });
  } finally {
    restoreAddress?.();
  }
}
