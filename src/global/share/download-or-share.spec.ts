/*
 * Takes a PDF down the phone path with the Capacitor plugins faked: once to the share sheet, then
 * with a sheet that fails, which must end in a link click.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { downloadOrSharePdf } from './download-or-share';

/**
 * Hoisted, because the mock factories are lifted above ordinary declarations. One object plays
 * both plugins, as their methods have different names.
 */
const phone = vi.hoisted(() => ({ share: vi.fn(), writeFile: vi.fn(async ({ path }) => ({ uri: `cache/${path}` })) }));

vi.mock('@capacitor/core', () => ({ Capacitor: { isNativePlatform: () => true } }));
vi.mock('@capacitor/filesystem', () => ({ Directory: {}, Filesystem: phone }));
vi.mock('@capacitor/share', () => ({ Share: phone }));
vi.mock('./embed', () => ({ toDataUrl: async () => 'data:application/pdf;base64,JVBE' }));

afterEach(() => vi.unstubAllGlobals());

it('shares a PDF on the phone under a name without folders, and downloads it when that fails', async () => {
  const link = { click: vi.fn(), download: '' };
  vi.stubGlobal('document', { createElement: () => link });
  await downloadOrSharePdf(new Blob(), 'Anna-8/3/25');
  expect(phone.writeFile).toHaveBeenCalledWith({ path: 'Anna-8_3_25.pdf', data: 'JVBE' });
  expect(phone.share.mock.lastCall?.[0].files).toEqual(['cache/Anna-8_3_25.pdf']);
  expect(link.click).not.toHaveBeenCalled();

  phone.share.mockRejectedValueOnce(new Error('no sheet'));
  // The ending is there already and isn't added twice; the download keeps the slashes.
  await downloadOrSharePdf(new Blob(), 'Anna-8/3/25.pdf');
  expect(link.download).toBe('Anna-8/3/25.pdf');
  expect(link.click).toHaveBeenCalledOnce();
});
