import { afterEach, describe, expect, it, vi } from 'vitest';
import { copyToClipboard } from './copy-to-clipboard';
import { facebookLink, mailLink } from './share-link';

const showToast = vi.hoisted(() => vi.fn());
const showAlert = vi.hoisted(() => vi.fn());
vi.mock('../toast/toast', () => ({ showToast }));
vi.mock('../ui/alert', () => ({ showAlert }));

describe('shared links', () => {
  it('arrive whole, whatever a title or an address holds', () => {
    const options = { shareTitle: 'Push & pull', shareText: 'Try #1?', url: 'https://app.kavora.example/x?a=1&b=2' };
    const mail = new URL(mailLink(options));
    expect(mail.searchParams.get('subject')).toBe('Push & pull');
    expect(mail.searchParams.get('body')).toBe('Try #1? https://app.kavora.example/x?a=1&b=2');
    expect(new URL(facebookLink(options)).searchParams.get('u')).toBe(options.url);
  });
});

describe('copyToClipboard', () => {
  afterEach(() => void vi.restoreAllMocks());
  const copy = (write: () => Promise<void>) => {
    vi.spyOn(navigator.clipboard, 'writeText').mockImplementation(write);
    return copyToClipboard({ text: 'https://app.kavora.example', successMessage: 'Copied' });
  };

  it('says that it copied', async () => {
    expect(await copy(async () => {})).toBe(true);
    expect(showToast).toHaveBeenCalledWith(expect.objectContaining({ message: 'Copied' }));
  });

  it('shows the text when the browser refuses', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    expect(await copy(() => Promise.reject(new Error('refused')))).toBe(false);
    expect(showAlert).toHaveBeenCalledWith('Failed to copy to clipboard: https://app.kavora.example');
  });
});
