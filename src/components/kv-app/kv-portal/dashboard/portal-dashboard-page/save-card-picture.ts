/*
 * Draws a card as a PNG and hands it over for download or sharing; failures end in a log entry and
 * a toast.
 */
import type { ReportDateRange } from '../../../../../global/date-range/date-range';
import { localDays } from '../../../../../global/member-reports/download-member-report';
import { downloadOrShareImage } from '../../../../../global/share/download-or-share';
import { pictureOfElement } from '../../../../../global/share/element-picture';
import { showErrorToast } from '../../../../../global/toast/toast';

export async function saveCardPicture(card: HTMLElement, title: string, range: ReportDateRange): Promise<void> {
  try {
    // Pictures must be decoded before drawing. `allSettled` lets a broken one pass instead of
    // ending the export.
    await Promise.allSettled([...card.querySelectorAll('img')].map((image) => image.decode()));
    const picture = await pictureOfElement(card);
    if (!picture) throw new Error('the card could not be drawn');
    // "Daily Usage" becomes "daily-usage" between the prefix and the days.
    const name = `kavora_${title.toLowerCase().replace(/\s+/g, '-')}_${localDays(range)}.png`;
    await downloadOrShareImage(picture.toDataURL('image/png'), name);
  } catch (error) {
    console.error('Error exporting card:', error);
    void showErrorToast();
  }
}
