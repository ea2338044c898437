import { showToast } from '../toast/toast';
import { translate } from '../translations/translate';
import { showAlert } from '../ui/alert';

export interface CopyToClipboardOptions {
  text: string;
  successMessage?: string;
  /** Stands above the text where nothing can be copied, so that it can be copied by hand. */
  fallbackTitle?: string;
  showSuccessToast?: boolean;
}

/** Copies a text and says so; resolves with whether it was copied. */
export async function copyToClipboard({
  text,
  successMessage = translate('CHALLENGE_LINK_COPIED'),
  fallbackTitle = translate('COPY_THIS_TEXT'),
  showSuccessToast = true,
}: CopyToClipboardOptions): Promise<boolean> {
  if (!navigator.clipboard?.writeText) {
    void showAlert(`${fallbackTitle}: ${text}`);
    return false;
  }
  try {
    await navigator.clipboard.writeText(text);
  } catch (error) {
    console.error('Failed to copy to clipboard:', error);
    void showAlert(translate('COPY_FAILED', { text }));
    return false;
  }
  if (showSuccessToast) {
    void showToast({ message: successMessage, icon: 'link', duration: 3000, color: 'dark', position: 'top' });
  }
  return true;
}
