/*
 * Checks that a `MemberExport` hands over no figures of a period other than the chosen one,
 * through a late answer, a failed read and a retry. The reads are held open and settled by hand,
 * in the order that the test needs.
 */
import { expect, it, vi } from 'vitest';
import { lastNDaysRange } from '../../../../../global/date-range/date-range';
import { downloadMemberReport } from '../../../../../global/member-reports/download-member-report';
import { emptyMemberStats, type StatsByUser } from '../../../../../global/member-reports/report-figures';
import { getOrgStatsForRange } from '../../../../../global/organizations/org-stats';
import type { LoadedOrganization } from '../../../../../global/organizations/organization';
import { MemberExport } from './member-export';

// The sheet here is a plain object and no component, so Stencil's functions are replaced.
vi.mock('@stencil/core', () => ({ forceUpdate: vi.fn(), getElement: vi.fn(), getRenderingRef: () => null }));
vi.mock('../../../../../global/member-reports/download-member-report', () => ({ downloadMemberReport: vi.fn() }));
vi.mock('../../../../../global/organizations/org-stats', () => ({ getOrgStatsForRange: vi.fn() }));
vi.mock('../../../../../global/ui/modals', () => ({}));

it('saves only the figures of the period that it shows', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // One entry for each call, in order: 0 for the 90 days, 1 for the 7 days, 2 for the retry.
  const reads: { resolve: (stats: StatsByUser) => void; reject: (error: Error) => void }[] = [];
  vi.mocked(getOrgStatsForRange).mockImplementation(
    () => new Promise((resolve, reject) => reads.push({ resolve, reject })),
  );
  const answer = (read: number, activeMinutes: number) =>
    reads[read].resolve({ ann: { ...emptyMemberStats(), activeMinutes } });
  const sheet = new MemberExport({
    org: { id: 'works' } as LoadedOrganization,
    dateRange: lastNDaysRange(30),
    inputData: [{ uid: 'ann', activeMinutes: 30 }],
  });
  async function savedMinutes() {
    // Lets settled promises run their handlers before the save looks at the figures.
    await new Promise((resolve) => setTimeout(resolve));
    // Otherwise a save that does nothing would still show the minutes of the one before.
    vi.mocked(downloadMemberReport).mockClear();
    // The mocked download answers undefined, so the sheet doesn't close and can save again.
    await sheet.save('report');
    return vi.mocked(downloadMemberReport).mock.lastCall?.[1][0].activeMinutes;
  }

  expect(await savedMinutes()).toBe(30);
  sheet.choose(lastNDaysRange(90));
  sheet.choose(lastNDaysRange(7));
  // By now 7 days are chosen, so the answer for 90 must not be saved.
  answer(0, 90);
  expect(await savedMinutes()).toBeUndefined();
  reads[1].reject(new Error('offline'));
  expect(await savedMinutes()).toBeUndefined();
  sheet.reads.retry();
  answer(2, 7);
  expect(await savedMinutes()).toBe(7);
});
